namespace Tolvix.Protocol;

/// <summary>A medal that the user owns.</summary>
public interface IMedal
{
    int GetItemId();

    /// <summary>The id by which a medal slot refers to this medal.</summary>
    string GetEquipName();

    bool IsEmpty();
}
