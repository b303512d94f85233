namespace Tolvix.Game;

public interface IXDGameCommand : ITableCommand
{
    long Order { get; }
}

/// <summary>The envelope of everything that the Xi Dach server says.</summary>
public sealed class XDGameCommand : TableCommand, IXDGameCommand
{
    public long Order => 0;

    /// <summary>Means something for answers only.</summary>
    public override bool IsSuccess => code == Success;
}
