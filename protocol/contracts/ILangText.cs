namespace Tolvix.Protocol;

/// <summary>A text that comes in several languages.</summary>
public interface ILangText
{
    /// <summary>In one of them.</summary>
    string? Get(Language language);
}
