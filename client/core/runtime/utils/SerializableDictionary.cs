namespace Tolvix.Core;

/// <summary>A table that a template fills: its entries are elements there.</summary>
public class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull;

/// <summary>Named arguments, which a button passes to the screen that it opens.</summary>
public sealed class AnyDictionary : SerializableDictionary<string, AnyObject>;

/// <summary>An argument of any kind; its reader takes the field it expects.</summary>
[Authored]
public sealed class AnyObject
{
    public EngineObject? objArg;
    public string? stringArg;
    public float numberArg;
}
