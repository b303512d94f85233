/*
 * A table of avatar frames, each with its type and whether it is free; fields are bound by column
 * number, not by name.
 */
namespace Tolvix.Protocol;

public sealed class ConfigAvatarFrame() : CsvConfigBase<ConfigAvatarFrameRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true);

public sealed class ConfigAvatarFrameRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string Name = "";
    [Column(2)] public AvatarFrameType Type;
    [Column(3)] public bool IsFree;
}
