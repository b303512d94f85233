namespace Vostrel.Core;

public static partial class Utils
{
    /// <param name="timespan">Milliseconds.</param>
    /// <inheritdoc cref="FormatTimeSpan(TimeSpan, bool)"/>
    public static string FormatTimeSpan(long timespan, bool reduceZero = false) => FormatTimeSpan(TimeSpan.FromMilliseconds(timespan), reduceZero);

    /// <summary>The three largest units from the first that counts: "2d 3h 4m", "3h 4m 5s", "4m 5s", "5s".</summary>
    /// <param name="reduceZero">Leaves out zeros at the end.</param>
    public static string FormatTimeSpan(TimeSpan time, bool reduceZero = false)
    {
        if (time.Days >= 1) return Units(reduceZero, (time.Days, 'd'), (time.Hours, 'h'), (time.Minutes, 'm'));
        if (time.Hours >= 1) return Units(reduceZero, (time.Hours, 'h'), (time.Minutes, 'm'), (time.Seconds, 's'));
        if (time.Minutes >= 1) return Units(reduceZero, (time.Minutes, 'm'), (time.Seconds, 's'));
        return $"{time.Seconds}s";
    }

    /// <param name="timespan">Milliseconds.</param>
    /// <inheritdoc cref="FormatTimeSpanSimple(TimeSpan)"/>
    public static string FormatTimeSpanSimple(long timespan) => FormatTimeSpanSimple(TimeSpan.FromMilliseconds(timespan));

    /// <summary>"2d 3h", "3h 4m", and below an hour only how little is left.</summary>
    public static string FormatTimeSpanSimple(TimeSpan time)
    {
        if (time.Days >= 1) return $"{time.Days}d {time.Hours}h";
        if (time.Hours >= 1) return $"{time.Hours}h {time.Minutes}m";
        return time.Minutes >= 1 ? "<1h" : "<1m";
    }

    static string Units(bool reduceZero, params ReadOnlySpan<(int Value, char Unit)> units)
    {
        var count = units.Length;
        while (reduceZero && units[count - 1].Value == 0) count--;
        var text = "";
        foreach (var (value, unit) in units[..count]) text += $"{value}{unit} ";
        return text.TrimEnd();
    }
}
