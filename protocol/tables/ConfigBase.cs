using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

/// <summary>One table of the remote configuration.</summary>
public abstract class ConfigBase<T> : IConfigBase
{
    public string Name => GetType().Name;

    public bool IsReady { get; private set; }

    public T? Data { get; private set; }

    public abstract bool IsProtected { get; }

    public bool LoadManual(string? data)
    {
        if (data == null) return false;
        IsReady = TryDeserialize(data, out var result);
        Data = IsReady ? result : GetDefaultConfig();
        if (IsReady) DropLookups();
        return IsReady;
    }

    public void Clear() => (IsReady, Data) = (false, GetDefaultConfig());

    /// <summary>Adds the content of another table of this kind.</summary>
    public void Merge(T? other)
    {
        Data = DoMerge(other);
        DropLookups();
    }

    protected abstract T? DoMerge(T? other);

    /// <summary>The table holds other records: whatever was made of the earlier ones goes.</summary>
    protected virtual void DropLookups() { }

    /// <summary>What the table holds when it could not be read.</summary>
    protected virtual T? GetDefaultConfig() => default;

    /// <summary>Logs why a text can't be read; never throws.</summary>
    protected abstract bool TryDeserialize(string data, [MaybeNullWhen(false)] out T result);
}
