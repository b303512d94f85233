using System.Globalization;

namespace Tolvix.Extras;

/// <summary>A row of a <see cref="TextTable{T}"/>. What can't be read as a number or a switch reads as 0 or false.</summary>
public abstract class TextRecord
{
    public string[] Columns { get; private set; } = [];

    /// <summary>Reads the row's own fields from its cells.</summary>
    protected abstract void Initialize();

    public void SetData(string[] columns)
    {
        Columns = columns;
        Initialize();
    }

    public string GetString(int index) => Columns[index];

    public int GetInt(int index) => int.TryParse(Columns[index], NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public float GetFloat(int index) =>
        float.TryParse(Columns[index], NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public bool GetBool(int index) => bool.TryParse(Columns[index], out var value) && value;
}
