namespace Tolvix.Protocol;

/// <summary>A configuration table as its holder sees it.</summary>
public interface IConfigBase
{
    /// <summary>Names the table to the server, its saved copy and its file.</summary>
    string Name { get; }

    /// <summary>Whether a text was read successfully.</summary>
    bool IsReady { get; }

    /// <summary>Whether the table travels scrambled.</summary>
    bool IsProtected { get; }

    /// <summary>Reads the table from a text and keeps it.</summary>
    bool LoadManual(string? data);

    /// <summary>Leaves what the table holds without a text.</summary>
    void Clear();
}
