using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Engine;

/// <summary>What scene objects and components share: an end.</summary>
public abstract class EngineObject
{
    /// <summary>Becomes true at the end of the frame in which the object was destroyed.</summary>
    public bool IsDestroyed { get; internal set; }
}

public static class EngineObjectExtensions
{
    /// <summary>
    /// Whether the object is there: neither null nor destroyed. References to destroyed objects stay around in
    /// fields and captured variables, so this is the question to ask, never "is null" or "?.".
    /// </summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? value) => value is { IsDestroyed: false };
}
