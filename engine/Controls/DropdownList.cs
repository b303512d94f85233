/*
 * Shows a copy of a drop-down's hidden list on a cover at the root of the tree. Open copies the
 * list, makes one item per option, places the list and takes the keyboard focus. Clicks and keys
 * choose through the drop-down's Value, which raises Changed when the value differs. Closing goes
 * through Dropdown.Close, which destroys the cover together with the list and takes the focus
 * back.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>The open list of a drop-down, with the cover that closes it on a click beside.</summary>
sealed class DropdownList : Component, IPressTarget, IFocusTarget
{
    readonly List<SceneObject> marks = [];
    Dropdown dropdown = null!;

    public void Open(Dropdown dropdown)
    {
        this.dropdown = dropdown;
        var list = dropdown.List!.Clone(dropdown.List.Parent);
        var item = list.Find(dropdown.Item!.Name) ?? throw new InvalidOperationException($"{dropdown.Host.Path}: the item must be in the list");
        for (var i = 0; i < dropdown.Options.Count; i++) Fill(item.Clone(item.Parent), i);
        item.SetActive(false);
        ShowChosen();
        // Read before the list gets its new parent and centred anchors, then put back.
        var (rect, size, position) = (list.Rect, list.Rect.Size, list.Rect.Position);
        list.SetParent(Host);
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f);
        (rect.Size, rect.Position) = (size, position);
        list.SetActive(true);
        Layout.Rebuild(list);
        KeepOnCanvas(list.Rect);
        // Position 1 is the top. With five options and index 1 this gives 1 - 1/4 = 0.75, and -1
        // counts as 0. A single option would divide by zero.
        if (list.GetInChildren<ScrollArea>() is { } area && dropdown.Options.Count > 1)
            area.Position = new Vector2(0, 1 - Math.Max(0, dropdown.Value) / (float)(dropdown.Options.Count - 1));
        World.Current.Keyboard.Focus(this);
    }

    public void OnPointerClick(PointerMove pointer) => dropdown.Close();

    public bool OnKey(KeyPress key)
    {
        switch (key.Key)
        {
            // The arrows change the value at once, so Escape keeps it just as Enter does.
            case Keys.Escape or Keys.Enter or Keys.Space or Keys.Tab: dropdown.Close(); break;
            case Keys.Up: Choose(Math.Max(0, dropdown.Value - 1)); break;
            case Keys.Down: Choose(Math.Min(dropdown.Options.Count - 1, dropdown.Value + 1)); break;
        }
        return true;
    }

    void Fill(SceneObject item, int index)
    {
        var option = dropdown.Options[index];
        item.SetActive(true);
        if (item.GetInChildren<Label>(true) is { } label) label.Text = option.Text;
        if (item.Find("Image")?.Get<Image>() is { } image)
        {
            image.Sprite = option.Sprite;
            image.Host.SetActive(option.Sprite != null);
        }
        if (item.Find("Mark") is { } mark) marks.Add(mark);
        if (item.Get<Button>() is not { } button) return;
        button.Clicked += () =>
        {
            // Closed first, so whoever hears Changed finds the list shut.
            dropdown.Close();
            dropdown.Value = index;
        };
    }

    void Choose(int index)
    {
        dropdown.Value = index;
        ShowChosen();
    }

    void ShowChosen()
    {
        for (var i = 0; i < marks.Count; i++) marks[i].SetActive(i == dropdown.Value);
    }

    static void KeepOnCanvas(RectTransform list)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        list.GetWorldCorners(corners);
        // A lower edge at -30 raises the list by 30.
        if (corners[0].Y < 0) list.Position -= new Vector2(0, corners[0].Y);
    }
}
