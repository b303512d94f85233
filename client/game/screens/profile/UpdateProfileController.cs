/*
 * Shows the player's name and status and opens an overlay for each thing that can be changed. The
 * labels are filled at every appearance and again when AccountData reports a change of either
 * text, so an edit made in an overlay shows up underneath.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>Leads to what players can change about how others see them.</summary>
public sealed class UpdateProfileController : UIController
{
    [UIOutlet("@[Text] Display Name")] public Label TextTitle { get; set; } = null!;

    [UIOutlet("@[Text] Emoji Status")] public Label TextEmojiStatus { get; set; } = null!;

    [UIOutlet("@[Button] Avatar")] public Button BtnAvatar { get; set; } = null!;

    [UIOutlet("@[Button] Update Display Name")] public Button BtnUpdateDisplayName { get; set; } = null!;

    [UIOutlet("@[Button] Update Emoji Status")] public Button BtnUpdateEmojiStatus { get; set; } = null!;

    [UIOutlet("@[Button] Update Medals", true)] public Button? BtnUpdateMedals { get; set; }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnUpdateDisplayName.Clicked += static () => UIManager.I?.Show<UpdateDisplayNameController>(UIMode.Overlay);
        BtnAvatar.Clicked += static () => UIManager.I?.Show<UpdateAvatarAndFrameController>(UIMode.Overlay);
        BtnUpdateEmojiStatus.Clicked += static () => UIManager.I?.Show<UpdateEmojiStatusController>(UIMode.Overlay);
        BtnUpdateMedals?.Clicked += static () => UIManager.I?.Show<UpdateAchievementController>(UIMode.Overlay);
        // Lasts until OnDestroyed, not just while the screen is visible, so changes made while an
        // overlay covers it arrive too.
        AccountData.I.PropertyChanged += OnAccountChanged;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        Refresh();
    }

    protected override void OnDestroyed()
    {
        // Without this the account's event would keep hold of the destroyed screen and go on
        // calling Refresh on it.
        AccountData.I.PropertyChanged -= OnAccountChanged;
        base.OnDestroyed();
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        // These names match the two labels; a further label needs its property added here.
        if (change.PropertyName is "EmojiStatus" or "DisplayName") Refresh();
    }

    void Refresh()
    {
        TextTitle.Text = AccountData.I.DisplayName;
        TextEmojiStatus.Text = AccountData.I.StatusOrQuestion;
    }
}
