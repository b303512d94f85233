namespace Tolvix.Game;

/// <summary>Buttons of the style "price" say what a press costs, in either or both of the game's currencies.</summary>
static class PriceButton
{
    const string STATE_GOLD = "@[State] GoldPrice";
    const string STATE_VORA = "@[State] VoraPrice";
    const string STATE_USE = "@[State] Use";
    const string STATE_OWNED = "@[State] Owned";

    /// <summary>A press begins a purchase. Until it has ended others do nothing: the second half of a double click on a question reaches what lay below it.</summary>
    public static void Buys(this UIButton button, Func<Task> purchase)
    {
        var running = Task.CompletedTask;
        button.OnClick += () =>
        {
            if (!running.IsCompleted) return;
            running = purchase();
            running.Forget();
        };
    }

    /// <summary>In a shop, while nothing is chosen.</summary>
    public static void ShowNothingToBuy(this UIButton button)
    {
        button.FindSubView("@[Text] Buy")?.SetActive(true);
        button.EnableStates();
        button.Interactable = false;
        Utils.ForceRebuildLayoutImmediate(button.Host);
    }

    /// <param name="warns">Asks for the last time: shows in red what the user can't pay. In the shop itself, what costs nothing is the user's already.</param>
    /// <param name="canBeFree">What costs nothing can be used; otherwise it reads as 0.</param>
    public static void ShowPrice(this UIButton button, IItemPrice? price, bool warns = false, bool canBeFree = false)
    {
        var (vora, gold) = (price?.GetVora() ?? 0, price?.GetGold() ?? 0);
        Show("@[Text] Vora", Utils.FormatNumber(vora), warns && AccountData.I.Vora < vora);
        Show("@[Text] Gold", Utils.FormatMoneyBKM(gold), warns && AccountData.I.Gold < gold);
        var isOwned = !warns && vora == 0 && gold == 0;
        button.FindSubView("@[Text] Buy")?.SetActive(!isOwned);
        if (isOwned) button.EnableStates(STATE_OWNED);
        else if (vora == 0 && gold == 0) button.EnableStates(canBeFree ? STATE_USE : STATE_VORA);
        else if (vora != 0 && gold != 0) button.EnableStates(STATE_GOLD, STATE_VORA);
        else button.EnableStates(gold > 0 ? STATE_GOLD : STATE_VORA);
        // In a shop there is nothing to press when nothing new is chosen.
        button.Interactable = !isOwned;
        Utils.ForceRebuildLayoutImmediate(button.Host);

        void Show(string name, string amount, bool isTooMuch)
        {
            if (button.FindSubView<Label>(name) is not { } label) return;
            label.Text = amount;
            if (warns) label.Color = isTooMuch ? new Color(0xB0, 0x0F, 0x2A) : new Color(0x5A, 0x24, 0x10);
        }
    }
}
