namespace Vostrel.Core;

/// <summary>A text that comes in several languages.</summary>
public interface ILangText
{
    /// <summary>In the current language.</summary>
    string? Get();
}
