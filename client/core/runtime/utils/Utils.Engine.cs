using System.Collections;
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Core;

public static partial class Utils
{
    const int MostSavedGames = 100;

    /// <summary>The canvas, in the units of everything on it.</summary>
    public static int ScreenWidth => (int)World.Current.CanvasSize.X;

    /// <inheritdoc cref="ScreenWidth"/>
    public static int ScreenHeight => (int)World.Current.CanvasSize.Y;

    /// <summary>Whether the canvas is nearly as high as wide.</summary>
    public static bool IsIPad() => World.Current.CanvasSize.X / World.Current.CanvasSize.Y < 1.5f;

    /// <summary>Plays an animation in place of the one before, whose end is then told to nobody.</summary>
    /// <returns>The number of the play; -1 without a graphic.</returns>
    public static int PlayAnimControl(SkeletonGraphic? graphic, string animName, bool isLoop, bool clearTracks = false, bool toSetupPose = false) =>
        graphic.Exists() ? graphic.Play(animName, isLoop, clearTracks, toSetupPose) : -1;

    /// <summary>Plays an animation once and then another, unless something else is played meanwhile.</summary>
    /// <inheritdoc cref="PlayAnimControl"/>
    public static int PlayAnimOnceControl(SkeletonGraphic? graphic, string animOnceName, string animRevertName, bool isLoopAnimRevert = true,
        Action? onDone = null, bool clearTracks = false, bool toSetupPose = false) =>
        graphic.Exists() ? graphic.PlayOnce(animOnceName, animRevertName, isLoopAnimRevert, onDone, clearTracks, toSetupPose) : -1;

    /// <summary>Opens an asset pack that came with the program, by its path below the authored files.</summary>
    public static AsyncAction<AssetPack> LoadStreamingAssetBundle(string bundleName)
    {
        return ActionRoutine.Start<AssetPack>(Open);

        IEnumerator Open(AsyncAction<AssetPack> result)
        {
            var path = Assets.PathOf(bundleName);
            GameLogger.I.Log($"Load streaming asset: {path}");
            var load = AssetPack.Load(path);
            yield return load;
            if (load.Pack is { } pack) result.Invoke(true, "OK", pack);
            else result.Invoke(false, "FAILED");
        }
    }

    /// <summary>The scroll position, 0 to 1, that brings a place of the content to the left edge.</summary>
    public static float FindJumpToByPosition(ScrollArea rect, float positionX)
    {
        var hidden = rect.Content!.Rect.Size.X - rect.Rect.Size.X;
        return hidden > 0 ? positionX / hidden : 0;
    }

    /// <param name="fx">The place as a share of the content.</param>
    /// <inheritdoc cref="FindJumpToByPosition"/>
    public static float FindJumpToByRaito(ScrollArea rect, float fx) => FindJumpToByPosition(rect, rect.Content!.Rect.Size.X * fx);

    /// <param name="index">The place as a cell of a list.</param>
    /// <inheritdoc cref="FindJumpToByPosition"/>
    public static float FindJumpToManual(ScrollArea rect, float cellSize, float margin, float spacing, int index) =>
        FindJumpToByPosition(rect, (cellSize + spacing) * index + margin);

    /// <inheritdoc cref="FindJumpToManual(ScrollArea, float, float, float, int)"/>
    public static float FindJumpToManual(UIReusableScrollView rect, int index) =>
        FindJumpToManual(rect.ScrollRect, rect.CellSize, rect.GetMarginLT(), rect.GetSpacing(), index);

    public static void CopyToClipboard(string str) => Device.Clipboard = str;

    public static string CopyFromClipboard() => Device.Clipboard;

    /// <summary>Judged by the device's time zone.</summary>
    public static bool IsGameRunningInVietnam() => TimeZoneInfo.Local.BaseUtcOffset == TimeSpan.FromHours(7);

    /// <summary>Whether the player sits at a table.</summary>
    public static bool IsInGame() => GlobalApp.Resolve<ITableState>() is { IsInGame: true };

    /// <summary>Puts a view in place at once, so that sizes can be read.</summary>
    public static void ForceRebuildLayoutImmediate(SceneObject ga) => Layout.Rebuild(ga);

    /// <summary>A copy to keep when the original, such as a render target, is drawn over.</summary>
    public static Texture2D DeCompress(Texture2D source)
    {
        var pixels = new Color[source.Width * source.Height];
        source.GetData(pixels);
        var copy = new Texture2D(source.GraphicsDevice, source.Width, source.Height);
        copy.SetData(pixels);
        return copy;
    }

    /// <summary>The folder of saved games. When it is full, each call makes room for one by deleting the oldest.</summary>
    public static string GetLocalSaveGamePath() => SaveFolder("00_saved", "*.dat");

    /// <summary>The folder of what is known of saved games.</summary>
    /// <inheritdoc cref="GetLocalSaveGamePath"/>
    public static string GetLocalSaveGameMetaPath() => SaveFolder("00_meta_saved", "*.json");

    /// <summary>White for what is no colour.</summary>
    public static Color ColorFromHex(string code) => Colors.TryParse(code, out var color) ? color : Color.White;

    /// <summary>Turns a vector by so many degrees against the clock, drawn between the two.</summary>
    public static Vector2 RotateVector(Vector2 vector, float minAngle, float maxAngle)
    {
        var (sin, cos) = MathF.SinCos(MathHelper.ToRadians(minAngle + (maxAngle - minAngle) * Random.Shared.NextSingle()));
        return new Vector2(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>Where a view's anchored position lies in another view, from that one's lower left corner.</summary>
    public static Vector2 ConvertAnchoredPosition(RectTransform source, RectTransform targetParent) =>
        targetParent.ToLocal(source.ToWorld(source.AnchoredPosition)) - targetParent.Min;

    public static bool FlipCoin() => Random.Shared.Next(2) == 0;

    /// <summary>1 or -1.</summary>
    public static int FlipCoinInt() => FlipCoin() ? 1 : -1;

    static string SaveFolder(string name, string pattern)
    {
        var folder = Directory.CreateDirectory(Path.Combine(CorePaths.Cache, name));
        var files = folder.GetFiles(pattern);
        if (files.Length > MostSavedGames) files.MinBy(static file => file.LastWriteTimeUtc)!.Delete();
        return folder.FullName;
    }
}
