/*
 * Backs a list from which a picture or a frame is chosen. The data turns its kind into an
 * identifier or an address through GetAvatar or GetFrame, and the cell hands that to its
 * AvatarPublicController. Refresh remembers what it drew last, so a repeated refresh with equal
 * values leaves the avatar view alone.
 */
using System.Globalization;

namespace Tolvix.Game;

public sealed class UICellAvatarAndFrameData : BaseCellData
{
    public enum Kind { Default, Facebook, Inventory }

    public enum Target { Avatar, Frame }

    public UserInventoryItem? item { get; init; }

    public Kind ItemKind { get; init; } = Kind.Inventory;

    public Target ItemTarget { get; init; }

    /// <summary>What a frame is shown around.</summary>
    public string? Picture { get; set; }

    /// <summary>The picture that Facebook has of the player.</summary>
    public string Url { get; init; } = "";

    public string GetAvatar() => ItemKind switch { Kind.Default => AvatarPicture.Usual(ConstantEnums.DefaultAvatar), Kind.Facebook => Url, _ => Id };

    /// <summary>Facebook has no frames.</summary>
    public string? GetFrame() => ItemKind switch { Kind.Default => AvatarPicture.Usual(ConstantEnums.DefaultAvatarFrame), Kind.Facebook => null, _ => Id };

    /// <summary>
    /// Without an item this is empty rather than null.
    /// </summary>
    string Id => item?.itemId.ToString(CultureInfo.InvariantCulture) ?? "";
}

/// <summary>An avatar or a frame to choose.</summary>
public sealed class UICellAvatarAndFrame : UICell
{
    string? prevId;

    [UIOutlet("@Avatar")] public AvatarPublicController Avatar { get; set; } = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellAvatarAndFrameData data) return;
        var isFrame = data.ItemTarget == UICellAvatarAndFrameData.Target.Frame;
        var id = isFrame ? data.GetFrame() : data.GetAvatar();
        // A frame is drawn around a picture, so a change of either has to redraw; the key "3|12"
        // differs from "3|15" although the frame is the same.
        var shown = isFrame ? $"{id}|{data.Picture}" : id;
        if (shown == prevId) return;
        prevId = shown;
        if (isFrame) Avatar.SetData(data.Picture, id, null);
        else Avatar.SetData(id, null, null);
    }
}
