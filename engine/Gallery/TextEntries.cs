/*
 * Shows labels with different faces, sizes, scripts, markup, overflow and alignment on one
 * coloured ground. Each sample comes from Add, which lays a label over a box of the given size, so
 * that one sees how the text sits in its bounds. Add returns the label for changes that follow.
 */
namespace Tolvix.Engine;

static class TextEntries
{
    static readonly Color cream = Colors.Parse("#FFF4DC");

    [GalleryEntry("text")]
    static void Show(SceneObject stage)
    {
        Area(stage, Vector2.Zero, new Vector2(2368, 1080), "#3A1650");
        Add(stage, -860, 440, 560, 80, "Chợ đêm", label => (label.Face, label.FontSize, label.OutlineWidth, label.Color) = (TextFace.Black, 52, 5, Color.White));
        Add(stage, -860, 370, 560, 50, "Đèn lồng · 4 màu", label => label.FontSize = 28);
        Add(stage, -860, 290, 560, 80, "Bóng đổ xuống", label => (label.Face, label.FontSize, label.ShadowOffset) = (TextFace.Black, 52, new Vector2(4, -5)));
        Add(stage, -860, 200, 560, 60, "AVATAR Töpfe Đường Ưu Ỷ ạ ậ ữ ợ ỗ", label => label.FontSize = 30);
        Add(stage, -860, 140, 560, 60, "Кто играет? 谁在玩? 😀 العربية", label => label.FontSize = 30);
        Add(stage, -860, 60, 560, 70, "Đỏ <color=#FF6B62>đỏ</color> <b>đậm</b> <size=52>to</size>", label => label.IsRich = true);
        // Has tags too, but IsRich is left at its default, unlike in the line above.
        Add(stage, -860, 0, 560, 60, "Người dùng gõ <b>thẻ</b>");
        // This text and the next are too long for 560: one may end in an ellipsis, the other may
        // shrink down to size 12.
        Add(stage, -860, -80, 560, 50, "Một cái tên dài quá không thể vừa khung chữ này", label => label.Overflow = TextOverflow.Ellipsis);
        Add(stage, -860, -150, 560, 50, "Một câu dài tự co nhỏ lại cho vừa khung chữ này", label => label.SmallestFontSize = 12);
        Add(stage, -860, -330, 560, 260, "Trời vừa tối là đèn lồng được thắp lên khắp các con phố. Người bán chè đẩy xe ra góc quen; trẻ con chạy theo đoàn múa lân cho đến khi trống im hẳn.", label => label.Wraps = true);
        for (var i = 0; i < 9; i++)
        {
            // Relies on the values 0 to 8 of Alignment; a number without a name would not throw
            // but show as a number. Value 4 lands in the middle, at 60, 290.
            var align = (Alignment)i;
            Add(stage, -250 + i % 3 * 310, 440 - i / 3 * 150, 300, 140, align + "\nhai dòng", label => (label.Align, label.FontSize) = (align, 28));
        }
        // Font sizes 14 to 49 in steps of 5, each written at the start of its own line. Steps of
        // 58 leave 2 between boxes 56 high.
        for (var i = 0; i < 8; i++)
            Add(stage, 60, -20 - i * 58, 920, 56, $"{14 + i * 5}: Chào bạn! Đi dạo một vòng nhé? 1,25 86.400", label => (label.FontSize, label.Align) = (14 + i * 5, Alignment.Left));
        // Turns the label alone; the box is its parent and stays level. The same goes for the
        // scale below.
        Add(stage, 850, 260, 400, 80, "Xoay vòng", label => (label.Face, label.FontSize, label.OutlineWidth) = (TextFace.Black, 60, 6)).Rect.Rotation = new Vector3(0, 0, -14);
        Add(stage, 850, 60, 400, 80, "Phóng to", label => label.Face = TextFace.Black).Rect.Scale = new Vector2(2);
    }

    static Label Add(SceneObject stage, float x, float y, float width, float height, string text, Action<Label>? change = null)
    {
        var area = Area(stage, new Vector2(x, y), new Vector2(width, height), "#1C0C3360");
        var label = new SceneObject("text", area).Add<Label>();
        label.Rect.Stretch();
        (label.Text, label.Color) = (text, cream);
        // Comes last, so a sample can replace the defaults, as the first one does with white for
        // cream.
        change?.Invoke(label);
        return label;
    }

    static SceneObject Area(SceneObject parent, Vector2 position, Vector2 size, string color)
    {
        var area = new SceneObject("area", parent) { Rect = { AnchoredPosition = position, SizeDelta = size } };
        area.Add<Image>().Color = Colors.Parse(color);
        return area;
    }
}
