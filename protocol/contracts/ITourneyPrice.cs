namespace Tolvix.Protocol;

/// <summary>A fee in one currency: Vora when it asks for any, else gold.</summary>
public interface ITourneyPrice
{
    long GetValue();

    /// <summary>The item id of the currency; -1 when it is free.</summary>
    int GetItemId();
}
