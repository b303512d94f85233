/*
 * Builds a clipped list at the left and a place for the chosen entry, then turns input into
 * choices on each update. Every choice goes through Choose to Show, which destroys the old stage,
 * opens the new one and has ShowList refresh the rows. The fields entry, state and firstRow carry
 * the selection between these steps. Entries must be filled before the component is added, as
 * OnCreated already shows the first one.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>
/// The gallery's window: the entries at the left, the chosen one beside them. Arrow keys, clicks and the wheel choose, Tab goes
/// through the states, F2 hides the list.
/// </summary>
public sealed class GalleryBrowser : Component
{
    const float ListWidth = 400;
    const float RowHeight = 46;

    static readonly Color plain = Colors.Parse("#B9A5D6");
    static readonly Color chosen = Colors.Parse("#FFE07A");

    readonly List<Label> rows = [];
    SceneObject list = null!;
    SceneObject place = null!;
    SceneObject? stage;
    int entry;
    int state;
    int firstRow;
    bool wasDown;

    public List<GalleryEntry> Entries { get; set; } = [];

    public static void Open(List<GalleryEntry> entries, string? first = null)
    {
        var browser = new SceneObject("gallery");
        browser.Rect.Stretch();
        // An unknown or missing name gives -1, which becomes the first entry.
        browser.Add(new GalleryBrowser { Entries = entries, entry = Math.Max(0, entries.FindIndex(entry => entry.Name == first)) });
    }

    protected override void OnCreated()
    {
        Host.Add<Image>().Color = Colors.Parse("#24124A");
        // The pivot is the top right corner, so scaling the place down frees room at the left,
        // where the list is.
        place = new SceneObject("place", Host) { Rect = { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, Pivot = Vector2.One, SizeDelta = Vector2.Zero } };
        place.Add<ClipArea>();
        list = new SceneObject("list", Host) { Rect = { AnchorMin = Vector2.Zero, AnchorMax = new Vector2(0, 1), Pivot = Vector2.Zero, SizeDelta = new Vector2(ListWidth, 0) } };
        list.Add<Image>().Color = Colors.Parse("#1C0C33");
        list.Add<ClipArea>();
        Show();
    }

    protected override void OnUpdate()
    {
        var input = World.Current.Input;
        foreach (var press in input.KeyPresses)
        {
            switch (press.Key)
            {
                // The guards stop at both ends of the list, and a new entry starts at its first
                // state.
                case Keys.Down or Keys.PageDown when entry + 1 < Entries.Count: Choose(entry + 1, 0); break;
                case Keys.Up or Keys.PageUp when entry > 0: Choose(entry - 1, 0); break;
                case Keys.Tab when Entries[entry].States.Count > 0: Choose(entry, (state + 1) % Entries[entry].States.Count); break;
                // Builds the same entry and state afresh.
                case Keys.F5: Choose(entry, state); break;
                case Keys.F2:
                    list.SetActive(!list.ActiveSelf);
                    break;
            }
        }
        var isDown = (input.Buttons & PointerButtons.Left) != 0;
        // Only the update in which the button goes down counts, or a held button would rebuild the
        // entry each time.
        if (isDown && !wasDown && list.ActiveSelf)
            for (var i = 0; i < rows.Count; i++)
                if (rows[i].Rect.Contains(input.Pointer)) Choose(i, 0);
        wasDown = isDown;
        // Three rows for an update with wheel movement, however large it is.
        if (input.Wheel.Y != 0 && list.Rect.Contains(input.Pointer)) ShowList(firstRow - Math.Sign(input.Wheel.Y) * 3);
        // With a width of 1600 the list leaves 1 - 400 / 1600 = 0.75. Worked out on each update,
        // so it follows the window and F2.
        var shrunk = list.ActiveSelf ? 1 - ListWidth / Rect.Size.X : 1;
        place.Rect.Scale = new Vector2(shrunk);
    }

    void Choose(int newEntry, int newState)
    {
        (entry, state) = (newEntry, newState);
        Show();
    }

    void Show()
    {
        stage?.Destroy();
        if (Entries.Count == 0) return;
        var states = Entries[entry].States;
        // An entry that throws is logged, and the browser goes on so that another can be chosen.
        try
        {
            stage = Entries[entry].Open(place, states.Count > 0 ? states[state] : null);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"The entry {Entries[entry].Name}");
        }
        // The chosen one stays in sight, with what comes next.
        ShowList(entry < firstRow || entry >= firstRow + VisibleRows ? entry - VisibleRows / 2 : firstRow);
    }

    /// <summary>
    /// One row less than fits: a canvas 1080 high holds 23, so 22 count as visible.
    /// </summary>
    static int VisibleRows => (int)(World.Current.CanvasSize.Y / RowHeight) - 1;

    void ShowList(int first)
    {
        // With 30 entries and 22 visible the first row runs from 0 to 8. The inner Max keeps the
        // upper bound from going below zero when all entries fit.
        firstRow = Math.Clamp(first, 0, Math.Max(0, Entries.Count - VisibleRows));
        // Rows are made once and reused by later calls.
        for (var i = rows.Count; i < Entries.Count; i++)
        {
            var row = new SceneObject("row", list) { Rect = { AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One, Pivot = new Vector2(0.5f, 1) } }.Add<Label>();
            (row.Align, row.FontSize, row.Overflow) = (Alignment.Left, 28, TextOverflow.Ellipsis);
            rows.Add(row);
        }
        for (var i = 0; i < rows.Count; i++)
        {
            var isChosen = i == entry;
            var states = Entries[i].States;
            rows[i].Text = isChosen && states.Count > 0 ? $"{Entries[i].Name}: {states[state]}" : Entries[i].Name;
            rows[i].Color = isChosen ? chosen : plain;
            rows[i].Rect.SizeDelta = new Vector2(-40, RowHeight);
            // The first visible row sits 12 below the top; earlier ones land above the edge, where
            // the clip area cuts them off.
            rows[i].Rect.AnchoredPosition = new Vector2(0, -(i - firstRow) * RowHeight - 12);
        }
    }
}
