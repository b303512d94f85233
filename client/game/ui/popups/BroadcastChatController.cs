/*
 * Limits the message to maxLenght characters and shows a running count, such as 12/150. Each
 * appearance starts with an empty message, and both buttons only show a toast.
 */
namespace Tolvix.Game;

/// <summary>Writes a message that everybody will read. There is no way to send it yet.</summary>
public sealed class BroadcastChatController : UIController
{
    [UIOutlet("@[Input] Message")] TextInput fieldMessage = null!;
    [UIOutlet("@[Button] OK")] Button btnOK = null!;
    [UIOutlet("@[Button] Buy")] Button btnBuy = null!;
    [UIOutlet("@[Text] Count")] Label characterCount = null!;

    public int maxLenght { get; set; } = 150;

    protected override void OnCreated()
    {
        // The field takes the limit once, here, while the count reads maxLenght each time, so a
        // later change would make them disagree.
        fieldMessage.MaxLength = maxLenght;
        fieldMessage.Changed += text => characterCount.Text = $"{text.Length}/{maxLenght}";
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnOK.Clicked += TellLater;
        btnBuy.Clicked += TellLater;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        fieldMessage.Text = "";
        // Does not rely on the assignment above to raise Changed.
        characterCount.Text = $"0/{maxLenght}";
    }

    static void TellLater() => UIToast.I?.Show_LOC(LangCode.code_feature_under_development);
}
