namespace Tolvix.Game;

/// <summary>
/// What the signed-in user may do at a table beside playing. The component at the root of a table's scene says so for
/// everything below it.
/// </summary>
public interface ITableTalk
{
    /// <summary>Never for who only watches, nor when a match is only watched again.</summary>
    bool CanPlayEmoji { get; }

    bool CanThrowItems { get; }
}
