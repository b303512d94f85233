/*
 * Draws a text input's selection as one bar for each line, then its caret, both in the label's
 * coordinates. TextInput adds it to the label's object and sets Input; Draw reads caret and
 * selection afresh, so nothing needs to be announced.
 */
namespace Tolvix.Engine;

/// <summary>Draws the caret and the selection of a text input over its text.</summary>
sealed class TextInputMarks : Graphic
{
    const float CaretWidth = 3;

    static readonly Color selectionColor = new(255, 190, 60, 90);

    public TextInputMarks() => CatchesPointer = false;

    public TextInput? Input { get; set; }

    protected internal override void Draw(DrawBatch batch)
    {
        if (!Input.Exists() || !Input.HasFocus || !Input.Label.Exists()) return;
        var label = Input.Label;
        var (from, to) = Input.Selection;
        for (var start = from; start < to;)
        {
            var (low, height) = label.GetCaret(start);
            var end = start;
            var right = low;
            // To the end of the line or of the selection.
            while (end < to && label.GetCaret(end + 1).Position is var next && next.Y == low.Y)
            {
                right = next;
                end++;
            }
            // At least 6 wide, so that a selected empty line still shows.
            batch.Draw(Sprites.White, Rect.Matrix, low, new Vector2(MathF.Max(right.X - low.X, 6), height), selectionColor);
            // If the next position is already on another line, end hasn't moved; the extra step
            // then keeps the loop from running forever.
            start = Math.Max(end, start + 1);
        }
        if (!Input.IsCaretVisible) return;
        var (caret, caretHeight) = label.GetCaret(Input.Caret);
        batch.Draw(Sprites.White, Rect.Matrix, caret - new Vector2(CaretWidth / 2, 0), new Vector2(CaretWidth, caretHeight), label.Color);
    }
}
