using System.ComponentModel;

namespace Vostrel.Game;

/// <summary>Who plays, how far the next level is, and what is in the purse.</summary>
public sealed class LobbyHeader : UIResolver
{
    [UIOutlet("@[Image] Avatar")] Image avatar = null!;
    [UIOutlet("@[Image] Frame")] Image frame = null!;
    [UIOutlet("@[Text] Name")] Label displayName = null!;
    [UIOutlet("@[Slider] Level")] Slider level = null!;
    [UIOutlet("@[Button] Gold")] SceneObject gold = null!;
    [UIOutlet("@[Button] Silver")] SceneObject silver = null!;
    [UIOutlet("@[Button] Vora")] SceneObject vora = null!;

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnCreated()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
        ShowAccount();
        ShowLevel();
    }

    protected override void OnDestroyed()
    {
        AccountData.I.PropertyChanged -= OnAccountChanged;
        DataManager.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change) => ShowAccount();

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is LevelData) ShowLevel();
    }

    void ShowAccount()
    {
        var account = AccountData.I;
        displayName.Text = account.DisplayName;
        Show(gold, Utils.FormatMoneyBKM(account.Gold));
        Show(silver, Utils.FormatMoneyBKM(account.Silver));
        Show(vora, Utils.FormatNumber(account.Vora));
        avatar.Sprite = Picture(account.Me?.metadata.avatar) ?? AssetItems.I?.GetDefaultAvatar();
        frame.Sprite = Picture(account.Me?.metadata.avatarFrame) ?? AssetItems.I?.GetDefaultAvatarFrame();
    }

    void ShowLevel()
    {
        var (from, to) = LevelData.I.GetExpOfLevel();
        level.SetWithoutNotify(to > from ? (LevelData.I.GetCurrentExp - from) / (float)(to - from) : 1);
    }

    static void Show(SceneObject purse, string amount) => purse.GetInChildren<Label>()!.Text = amount;

    static Sprite? Picture(SecureString? itemId) => int.TryParse(itemId?.Value, out var id) ? AssetItems.I?.GetItem(id) : null;
}
