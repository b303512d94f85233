/*
 * Fills the list, grid and grouped list with made-up players and pictures, for viewing and for
 * measuring. Each entry opens its template through Open and hands it data computed from the index
 * alone, so repeated runs look the same. ScrollsAlone keeps one list moving without input.
 */
namespace Tolvix.Game;

static class ListsEntries
{
    static readonly string[] families = ["Nguyễn", "Trần", "Lê", "Phạm", "Hoàng", "Võ", "Đặng", "Bùi"];
    static readonly string[] names = ["Minh Anh", "Quỳnh", "Bảo Ngọc", "Tuấn", "Thảo Vy", "Phúc", "Hương", "Sơn", "Lan", "Gia Bảo", "Khánh Linh"];
    /// <summary>
    /// Must not be empty: Players takes a remainder by its length.
    /// </summary>
    static readonly string[] avatars = [.. Pictures("avatars")];

    [GalleryEntry("list", "top", "middle", "empty")]
    static void ShowList(SceneObject stage, string state)
    {
        var list = Open<UICollection>(stage, "SampleList");
        list.SetData(state == "empty" ? [] : Players(10_000));
        if (state == "middle") list.ScrollView.JumpTo(0.5f);
    }

    /// <summary>To be measured beside the list at rest.</summary>
    [GalleryEntry("list-scrolling")]
    static void ScrollList(SceneObject stage)
    {
        var list = Open<UICollection>(stage, "SampleList");
        list.SetData(Players(10_000));
        list.Host.Add<ScrollsAlone>();
    }

    [GalleryEntry("grid", "several", "one")]
    static void ShowGrid(SceneObject stage, string state)
    {
        var grid = Open<UICollection>(stage, "SampleGrid");
        grid.Mode = state == "one" ? SelectionMode.Single : SelectionMode.Multi;
        string[] pictures = [.. avatars, .. Pictures("emoji"), .. Pictures("frames")];
        grid.SetData(pictures.Select(static (picture, i) => new SampleData { UniqueId = i, Picture = picture, IsSelected = i is 1 or 4 or 9 }));
    }

    [GalleryEntry("grouped-list")]
    static void ShowGroups(SceneObject stage)
    {
        var list = Open<UIGroupScrollView>(stage, "SampleGroups");
        var players = Players(1000);
        // Thirteen neighbours share a group: 0 to 12 get 1, 13 to 25 get 2. After group 8, player
        // 104 starts again at 1, so a group's members are scattered through the data.
        foreach (var player in players) player.GroupId = 1 + player.UniqueId / 13 % 8;
        list.DataContext.Set(players);
    }

    /// <summary>
    /// The template has to contain a T, as callers use the result unchecked.
    /// </summary>
    static T Open<T>(SceneObject stage, string template) where T : Component
    {
        SampleApp.Open();
        Templates.Instantiate("NightScene", stage);
        return Templates.Instantiate(template, stage).GetInChildren<T>()!;
    }

    /// <summary>
    /// The steps 7 and 5 share no factor with 8 and 11, so 88 players pass before a full name
    /// repeats; player 1 is "Bùi Phúc". Gold falls with rank and is still 1,199,731 for the last of
    /// 10,000, but would turn negative past some 10,100.
    /// </summary>
    static SampleData[] Players(int count) =>
    [
        .. Enumerable.Range(0, count).Select(static i => new SampleData
        {
            UniqueId = i,
            Rank = $"{i + 1}",
            Name = $"{families[i * 7 % 8]} {names[i * 5 % 11]}",
            Gold = Utils.FormatNumber(98_500_000 - i * 9_731L),
            Picture = avatars[i % avatars.Length],
        }),
    ];

    /// <summary>
    /// The file system promises no order, so sorting keeps each index on the same picture.
    /// </summary>
    static IEnumerable<string> Pictures(string folder) =>
        Directory.EnumerateFiles(Assets.PathOf($"art/{folder}"), "*.svg").Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}").Order();

    /// <summary>Some two rows a frame, back and forth.</summary>
    sealed class ScrollsAlone : Component
    {
        /// <summary>
        /// Units a second; the sign is the direction. At 60 frames a second this makes 200 a frame.
        /// </summary>
        float speed = 12_000;

        protected override void OnUpdate()
        {
            var area = Get<ScrollArea>()!;
            var content = area.Content!.Rect;
            // The furthest offset. The content must be at least as tall as the view, since
            // Math.Clamp throws when end is below 0.
            var end = content.Size.Y - Rect.Size.Y;
            var place = content.AnchoredPosition.Y + speed * World.Current.Time.Delta;
            // The clamp below puts the content exactly on the edge, so the next frame moves inward
            // and doesn't turn again at once.
            if (place < 0 || place > end) speed = -speed;
            content.AnchoredPosition = new Vector2(0, Math.Clamp(place, 0, end));
        }
    }
}
