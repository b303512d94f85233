namespace Tolvix.Engine;

/// <summary>Nothing to be seen, but the pointer does not get through.</summary>
public sealed class Blocker : Graphic
{
    protected internal override void Draw(DrawBatch batch) { }
}
