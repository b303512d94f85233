namespace Tolvix.Game;

/// <summary>
/// Shows a player: a picture, the frame around it, and the name if there is room for one. The picture is an avatar's item
/// id or an address on the web, the frame an item id.
/// </summary>
public class AvatarBaseController : UIResolver
{
    const string STATE_SPRITE = "@[State] Sprite";
    const string STATE_URL = "@[State] Url";
    const string STATE_SPINE = "@[State] Spine";
    const string STATE_FRAME_IMAGE = "@[State] Image";
    const string STATE_FRAME_SPINE = "@[State] Spine";
    const string FrameAnimation = "animation";
    const float FrozenSpeed = 0.001f;

    int counter;

    [UIOutlet("Picture", true)] public Image? ImgAvatar { get; set; }

    [UIOutlet("Figure", true)] public SkeletonGraphic? SkeletonAvatar { get; set; }

    [UIOutlet("WebPicture", true)] public UIWebImage? WebImage { get; set; }

    [UIOutlet("@[Text] Name", true)] public Label? TextDisplayName { get; set; }

    [UIOutlet("@[Button] Avatar", true)] public Button? BtnAvatar { get; set; }

    /// <summary>Shows a still frame or a moving one.</summary>
    [UIOutlet("Frame", true)] public UIResolver? FrameState { get; set; }

    [UIOutlet("FramePicture", true)] public Image? Frame { get; set; }

    [UIOutlet("FrameFigure", true)] public SkeletonGraphic? SkeletonFrame { get; set; }

    /// <summary>Whether the avatar takes part in what the character does.</summary>
    public bool PlayAvatarByCharacterAnim { get; set; }

    /// <summary>For long lists: moving pictures stand still.</summary>
    public bool FreezeSpineAnim { get; set; }

    /// <summary>What the skeletons do all the time.</summary>
    protected static string IdleRc => Animations?.GetAnim(CharacterAnimType.Idle) ?? "";

    static ConfigCharacterAnim? Animations => GlobalApp.Resolve<IConfigAll>()?.ConfigCharacterAnim;

    /// <param name="avatarStr">The usual avatar when empty.</param>
    /// <param name="frameStr">The usual frame when empty.</param>
    /// <param name="nameStr">Null leaves the name that is there.</param>
    public void SetData(string? avatarStr, string? frameStr, string? nameStr)
    {
        if (string.IsNullOrEmpty(avatarStr)) avatarStr = AvatarPicture.Usual(ConstantEnums.DefaultAvatar);
        if (string.IsNullOrEmpty(frameStr)) frameStr = AvatarPicture.Usual(ConstantEnums.DefaultAvatarFrame);
        if (nameStr != null) TextDisplayName?.Text = nameStr;
        // Pictures may arrive later and in any order; the last call counts.
        var request = ++counter;
        if (WebImage.Exists() && UIWebImage.CheckURLValid(avatarStr))
        {
            State = STATE_URL;
            WebImage.ImageUrl = avatarStr;
        }
        else
        {
            AvatarPicture.OfAvatar(avatarStr, picture =>
            {
                if (this.Exists() && request == counter) State = Show(picture, ImgAvatar, SkeletonAvatar, IdleRc) ? STATE_SPINE : STATE_SPRITE;
            });
        }
        AvatarPicture.OfFrame(frameStr, picture =>
        {
            if (!this.Exists() || request != counter) return;
            var isMoving = Show(picture, Frame, SkeletonFrame, FrameAnimation);
            FrameState?.State = isMoving ? STATE_FRAME_SPINE : STATE_FRAME_IMAGE;
        });
    }

    /// <summary>Plays it once, if the avatar can.</summary>
    public void PlayAnim(CharacterAnimType type)
    {
        if (!PlayAvatarByCharacterAnim || SkeletonAvatar is not { IsValid: true, Host.ActiveInTree: true } avatar) return;
        var animation = Animations?.GetAnim(type) ?? "";
        if (avatar.DurationOf(animation) >= 0) avatar.PlayOnce(animation, IdleRc, clear: true, toSetupPose: true);
    }

    protected override void OnCreated() => WebImage?.IsAvatar = true;

    /// <summary>Whether it shows as a moving picture.</summary>
    bool Show(AvatarPicture picture, Image? image, SkeletonGraphic? graphic, string animation)
    {
        if (picture.Skeleton == null || !graphic.Exists())
        {
            image?.Sprite = picture.Sprite;
            return false;
        }
        graphic.Data = picture.Skeleton;
        (graphic.InitialSkin, graphic.StartingAnimation) = (picture.Skin, animation);
        graphic.TimeScale = FreezeSpineAnim ? FrozenSpeed : 1;
        graphic.Initialize(true);
        return true;
    }
}
