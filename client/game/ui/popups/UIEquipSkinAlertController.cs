namespace Tolvix.Game;

/// <summary>Asks whether to put on what was just bought.</summary>
public sealed class UIEquipSkinAlertController : UIController
{
    bool isDone;

    [UIOutlet("@[Button] Accept")] UIButton btnAccept = null!;
    [UIOutlet("@[Button] Cancel")] UIButton btnCancel = null!;

    [UIOutlet("Items")] RewardRow itemList = null!;

    /// <summary>The last answer.</summary>
    [NotAuthored]
    public bool Accepted { get; set; }

    /// <summary>Ends with an answer. Closing the popup is a no.</summary>
    public async Task WaitConfirm(params IItem[] bought)
    {
        itemList.Show(bought);
        isDone = Accepted = false;
        while (!isDone && this.Exists()) await World.Current.NextFrame();
        if (this.Exists()) HideThis();
    }

    public override void OnClosed() => isDone = true;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnAccept.OnClick += () => Accepted = isDone = true;
        btnCancel.OnClick += () => (isDone, Accepted) = (true, false);
    }
}
