namespace Tolvix.Core;

/// <summary>The commands of an alert, and the answers it gives.</summary>
public enum AlertButton
{
    Yes,
    No,
    Ok,
    Cancel,
    PositiveCustom,
    NegativeCustom,

    /// <summary>It was closed without an answer.</summary>
    Unknown = 1000,
}
