namespace Tolvix.Protocol;

/// <summary>Which recording a sound is, and when it is loaded.</summary>
public sealed class ConfigAudio() : CsvConfigBase<ConfigAudioRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true);

public sealed class ConfigAudioRecord : CsvConfigRow
{
    [Column(0)] public SoundNames Id;
    [Column(1)] public string Name = "";
    [Column(2)] public string Description = "";
    /// <summary>A <see cref="SoundPhase"/>; empty for the default one.</summary>
    [Column(3)] public string LoadingPhase = "";
}
