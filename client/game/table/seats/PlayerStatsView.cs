namespace Vostrel.Game;

/// <summary>A player in short: face, name and money.</summary>
public sealed class PlayerStatsView : UIResolver
{
    public SceneObject? ObjAvatar { get; set; }

    public Image? ImgAvatar { get; set; }

    public Image? ImgAvatarFrame { get; set; }

    public Label? TextName { get; set; }

    public Label? TextCoin { get; set; }

    public Button? BtnAddCoin { get; set; }
}
