/*
 * Reads a table's whole text as one JSON value. Empty text, a JSON null and malformed JSON count
 * as not read, and merging two tables is refused.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>A table written as one JSON document. It always travels in the clear.</summary>
public abstract class JsonConfigBase<T> : ConfigBase<T>
{
    public override bool IsProtected => false;

    protected override T DoMerge(T? other) => throw new NotSupportedException($"{Name} can't be merged");

    protected override bool TryDeserialize(string data, [MaybeNullWhen(false)] out T result)
    {
        result = default;
        if (data == "") return false;
        try
        {
            result = WireJson.Read<T>(data);
            return result != null;
        }
        catch (JsonException exception)
        {
            // Only JSON errors end here, as a logged false; other exceptions reach the caller.
            GameLogger.I.LogException(exception);
            return false;
        }
    }
}
