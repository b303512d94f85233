namespace Vostrel.Game;

/// <summary>The lobby, where everything else begins.</summary>
public sealed class LobbyController : UIResolver
{
    [UIOutlet("@[Text] Name")] Label textName = null!;
    [UIOutlet("@[Text] Gold")] Label textGold = null!;

    /// <summary>There while the lobby is open.</summary>
    public static LobbyController? I { get; private set; }

    protected override void OnCreated() => I = this;

    protected override void OnStarted()
    {
        textName.Text = AccountData.I.DisplayName;
        textGold.Text = $"{(long)AccountData.I.Gold:N0}";
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }
}
