using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

public static partial class Utils
{
    /// <inheritdoc cref="SkinIds.TryRead"/>
    public static bool ExtractSkinId(int skinId, out SkinType sType, out int sVariant) => SkinIds.TryRead(skinId, out sType, out sVariant);

    /// <summary>Moves an index round a ring of so many places.</summary>
    public static int ShiftIndex(int currentIndex, int delta, int count) => count < 1 ? 0 : (currentIndex + count + delta % count) % count;

    /// <summary>
    /// Reads between the values of an array. Every value has an equal share of 0 to 1, so the last one holds for the
    /// whole of its share.
    /// </summary>
    public static float LerpArray(float[]? array, float ratio)
    {
        if (array is not { Length: > 0 }) return 0;
        var (index, part) = PlaceIn(array.Length, ratio);
        return index + 1 >= array.Length ? array[^1] : MathHelper.Lerp(array[index], array[index + 1], part);
    }

    /// <inheritdoc cref="LerpArray(float[], float)"/>
    public static Vector3 LerpArray(Vector3[]? array, float ratio)
    {
        if (array is not { Length: > 0 }) return Vector3.Zero;
        var (index, part) = PlaceIn(array.Length, ratio);
        return index + 1 >= array.Length ? array[^1] : Vector3.Lerp(array[index], array[index + 1], part);
    }

    public static float DecibelToLinear(float dB) => MathF.Pow(10, dB / 20);

    public static float LinearToDecibel(float linear) => linear == 0 ? -144 : 20 * MathF.Log10(linear);

    /// <summary>Turns a value into a T by way of JSON, unless it is one and no copy is wanted. What can't be read gives the default.</summary>
    public static T? DeserializeObject<T>(object? target, bool clone = false)
    {
        if (!clone && target is T ready) return ready;
        try
        {
            return WireJson.Read<T>(WireJson.Write(target));
        }
        catch (Exception)
        {
            return default;
        }
    }

    /// <summary>The first argument of a socket event, whose text form is the JSON array of its arguments.</summary>
    public static T? DeserializeFromSocketIO<T>(object res)
    {
        try
        {
            return WireJson.Read<T>(JsonConvert.SerializeObject(WireJson.Read<JArray>(res.ToString()!)![0]));
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            return default;
        }
    }

    public static T? GetArg<T>(object?[]? args, int index, T? defaultVal = default) =>
        args != null && index >= 0 && index < args.Length && args[index] is T value ? value : defaultVal;

    static (int Index, float Part) PlaceIn(int length, float ratio)
    {
        var place = Math.Clamp(ratio, 0, 1) * length;
        var index = (int)place;
        return (index, place - index);
    }
}
