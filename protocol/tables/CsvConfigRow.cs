using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Tolvix.Protocol;

/// <summary>
/// The column of a table that a record's field is read from. An empty or unreadable cell leaves an enumeration as it was,
/// and makes everything else empty.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ColumnAttribute(int index) : Attribute
{
    public int Index => index;
}

/// <summary>A record of a CSV table: one row, or several that belong together. Cells are read as they are, never trimmed.</summary>
public abstract class CsvConfigRow
{
    static readonly ConcurrentDictionary<Type, (int Index, FieldInfo Field)[]> columns = [];

    string?[][] composedRows = [];

    /// <summary>False for a record made from another table that does not belong into this one.</summary>
    public bool IsValidConverted { get; init; } = true;

    public IReadOnlyDictionary<int, string> IndexToNames => ColumnsOf(GetType()).ToDictionary(static column => column.Index, static column => column.Field.Name);

    public IReadOnlyDictionary<string, int> NameToIndexs => ColumnsOf(GetType()).ToDictionary(static column => column.Field.Name, static column => column.Index);

    protected int RowCount => composedRows.Length;

    /// <summary>Fills the fields from the rows, the record's first row first.</summary>
    public virtual void Read(string?[][] rows)
    {
        composedRows = rows;
        foreach (var (index, field) in ColumnsOf(GetType())) field.SetValue(this, Read(field, index));
    }

    public string? GetString(int rIndex, int index) => composedRows.ElementAtOrDefault(rIndex)?.ElementAtOrDefault(index);

    /// <summary>Commas part the thousands: 12,500 is 12500. What is no number is 0.</summary>
    public int GetInt(int rIndex, int index) =>
        int.TryParse(Number(rIndex, index), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <inheritdoc cref="GetInt"/>
    public long GetLong(int rIndex, int index) =>
        long.TryParse(Number(rIndex, index), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <inheritdoc cref="GetInt"/>
    public float GetFloat(int rIndex, int index) =>
        float.TryParse(Number(rIndex, index), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>Only "true", in any letter case, is true.</summary>
    public bool GetBool(int rIndex, int index) => bool.TryParse(GetString(rIndex, index), out var value) && value;

    /// <summary>A member by its exact name or its number.</summary>
    public E GetEnumStr<E>(int rIndex, int index, E defaultVal) where E : struct, Enum => (E)GetEnum(typeof(E), rIndex, index, defaultVal);

    static (int Index, FieldInfo Field)[] ColumnsOf(Type type) => columns.GetOrAdd(type, static type =>
        [.. type.GetFields().Select(static field => (field.GetCustomAttribute<ColumnAttribute>()?.Index ?? -1, field))
            .Where(static column => column.Item1 >= 0).OrderBy(static column => column.Item1)]);

    object? Read(FieldInfo field, int index) => field.FieldType switch
    {
        { IsEnum: true } type => GetEnum(type, 0, index, field.GetValue(this)!),
        var type when type == typeof(string) => GetString(0, index) ?? "",
        var type when type == typeof(int) => GetInt(0, index),
        var type when type == typeof(long) => GetLong(0, index),
        var type when type == typeof(float) => GetFloat(0, index),
        var type when type == typeof(bool) => GetBool(0, index),
        var type => throw new NotSupportedException($"No cell can hold a {type.Name}, as {GetType().Name}.{field.Name} wants"),
    };

    object GetEnum(Type type, int rIndex, int index, object defaultVal)
    {
        var cell = GetString(rIndex, index);
        if (string.IsNullOrEmpty(cell)) return defaultVal;
        if (Enum.TryParse(type, cell, out var value)) return value;
        GameLogger.I.LogError($"Failed to parse enum: {cell} to {type.FullName}");
        return defaultVal;
    }

    string? Number(int rIndex, int index) => GetString(rIndex, index)?.Replace(",", "");
}
