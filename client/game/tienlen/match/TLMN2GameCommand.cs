namespace Tolvix.Game;

public interface ITLMN2GameCommand : ITableCommand;

/// <summary>The envelope of everything that the Tien Len server says.</summary>
public sealed class TLMN2GameCommand : TableCommand, ITLMN2GameCommand
{
    public override bool IsSuccess => string.IsNullOrEmpty(code) || code == Success;
}
