/*
 * Fills a list of pictures and one of frames, and sends the chosen pair to the account. Each
 * appearance rebuilds both from the inventory with a default entry in front, and selecting a
 * picture redraws the frames around it. Nothing is stored until the button is clicked; OnClickSave
 * then compares the selection with the account's metadata and passes on only what differs.
 */
namespace Tolvix.Game;

/// <summary>Chooses the picture and the frame among those that the player has.</summary>
public sealed class UpdateAvatarAndFrameController : UIController
{
    [UIOutlet("@[Button] Submit")] public Button BtnSave { get; set; } = null!;

    [UIOutlet("@[Pannel] Avatar")] public UICollection Avatars { get; set; } = null!;

    [UIOutlet("@[Pannel] Frame")] public UICollection Frames { get; set; } = null!;

    static string DefaultAvatar => AvatarPicture.Usual(ConstantEnums.DefaultAvatar);

    static string DefaultFrame => AvatarPicture.Usual(ConstantEnums.DefaultAvatarFrame);

    static string CurrentAvatar => (string?)AccountData.I.Me?.metadata.avatar ?? "";

    static string CurrentFrame => (string?)AccountData.I.Me?.metadata.avatarFrame ?? "";

    public void ShowAvatars()
    {
        var cells = new List<UICellAvatarAndFrameData> { new() { ItemKind = UICellAvatarAndFrameData.Kind.Default } };
        if (AccountData.I.Me is { metadata.avatarFacebook: { } url } me && me.providers.Contains(LoginProviderType.Facebook) && Utils.TryCreateUrl(url, out _))
            cells.Add(new() { ItemKind = UICellAvatarAndFrameData.Kind.Facebook, Url = url });
        // An owned item equal to the default is left out, as it would show the first entry a
        // second time.
        cells.AddRange(InventoryData.I.GetAvatars().Select(static item => new UICellAvatarAndFrameData { item = item }).Where(static cell => cell.GetAvatar() != DefaultAvatar));
        foreach (var cell in cells.Skip(1)) cell.IsSelected = cell.GetAvatar() == CurrentAvatar;
        Avatars.SetData(cells);
    }

    public void ShowFrames()
    {
        var cells = new List<UICellAvatarAndFrameData> { new() { ItemKind = UICellAvatarAndFrameData.Kind.Default, ItemTarget = UICellAvatarAndFrameData.Target.Frame } };
        cells.AddRange(InventoryData.I.GetNormalFrames()
            .Select(static item => new UICellAvatarAndFrameData { item = item, ItemTarget = UICellAvatarAndFrameData.Target.Frame }).Where(static cell => cell.GetFrame() != DefaultFrame));
        // Until a picture is selected, the frames surround the one that the account has now.
        foreach (var cell in cells) (cell.IsSelected, cell.Picture) = (cell.GetFrame() == CurrentFrame, CurrentAvatar);
        Frames.SetData(cells);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnSave.Clicked += () => OnClickSave().Forget();
        Avatars.OnCellSelected += (_, chosen) => ShowFramesAround(((UICellAvatarAndFrameData)chosen).GetAvatar());
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        ShowAvatars();
        ShowFrames();
    }

    void ShowFramesAround(string avatar)
    {
        // The data is changed in place instead of being rebuilt; each cell then redraws because
        // the picture is part of the key that it compares.
        foreach (var cell in Frames.GetData().OfType<UICellAvatarAndFrameData>()) cell.Picture = avatar;
        Frames.RefreshAll();
    }

    async Task OnClickSave()
    {
        var avatar = (Avatars.GetSelectedCell() as UICellAvatarAndFrameData)?.GetAvatar();
        var frame = (Frames.GetSelectedCell() as UICellAvatarAndFrameData)?.GetFrame();
        // Null stands for "unchanged": with picture "12" kept and frame "3" replaced by "4", the
        // call gets null and "4". A missing selection is null as well, and two nulls spare the
        // request.
        if (avatar == CurrentAvatar) avatar = null;
        if (frame == CurrentFrame) frame = null;
        if (avatar == null && frame == null) return;
        var isSaved = false;
        // The result leaves the lambda through the captured variable, which stays false unless the
        // update reports success.
        await Busy.While(async () => isSaved = await AccountData.I.UpdateAvatar(avatar, frame, true));
        if (isSaved) UIToast.I?.Show_LOC("UPDATE_INFO_SUCCESS");
    }
}
