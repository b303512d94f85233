namespace Vostrel.Core;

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

    /// <summary>Takes the saved copy when it still has the checksum, else downloads the table.</summary>
    AsyncAction Load(string url, string? checksum, Action<float>? onProgress);
}
