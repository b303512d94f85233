namespace Tolvix.Protocol;

/// <summary>The clothes that newcomers choose from, as a constant lists them.</summary>
public sealed class StarterInventoryItems
{
    public StarterInventoryItem[]? items;

    /// <summary>None when the constant is missing or can't be understood.</summary>
    public static StarterInventoryItem[] Read(ConfigConstants constants)
    {
        try
        {
            return WireJson.Read<StarterInventoryItems>(constants.GetString(ConstantEnums.TUTORIAL_STARTER_ITEMS) ?? "")?.items ?? [];
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "The clothes for newcomers");
            return [];
        }
    }
}

public sealed class StarterInventoryItem
{
    public int id, quantity;
}
