namespace Tolvix.Core;

public static partial class Utils
{
    /// <param name="timespan">Milliseconds.</param>
    /// <inheritdoc cref="FormatTimeSpan(TimeSpan, bool)"/>
    public static string FormatTimeSpan(long timespan, bool reduceZero = false) => FormatTimeSpan(TimeSpan.FromMilliseconds(timespan), reduceZero);

    /// <summary>
    /// The three largest units from the first that counts: "2d 3h 4m", "3h 4m 5s", "4m 5s", "5s".
    /// Where they are words, two are enough: "2 ngày 3 giờ".
    /// </summary>
    /// <param name="reduceZero">Leaves out zeros at the end.</param>
    public static string FormatTimeSpan(TimeSpan time, bool reduceZero = false)
    {
        if (time.Days >= 1) return Units(reduceZero, (time.Days, 'd'), (time.Hours, 'h'), (time.Minutes, 'm'));
        if (time.Hours >= 1) return Units(reduceZero, (time.Hours, 'h'), (time.Minutes, 'm'), (time.Seconds, 's'));
        if (time.Minutes >= 1) return Units(reduceZero, (time.Minutes, 'm'), (time.Seconds, 's'));
        return TimeUnit(time.Seconds, 's');
    }

    /// <param name="timespan">Milliseconds.</param>
    /// <inheritdoc cref="FormatTimeSpanSimple(TimeSpan)"/>
    public static string FormatTimeSpanSimple(long timespan) => FormatTimeSpanSimple(TimeSpan.FromMilliseconds(timespan));

    /// <summary>"2d 3h", "3h 4m", and below an hour only how little is left.</summary>
    public static string FormatTimeSpanSimple(TimeSpan time)
    {
        if (time.Days >= 1) return $"{TimeUnit(time.Days, 'd')} {TimeUnit(time.Hours, 'h')}";
        if (time.Hours >= 1) return $"{TimeUnit(time.Hours, 'h')} {TimeUnit(time.Minutes, 'm')}";
        return $"<{TimeUnit(1, time.Minutes >= 1 ? 'h' : 'm')}";
    }

    /// <summary>"5d", or "5 ngày" in Vietnamese.</summary>
    internal static string TimeUnit(int value, char unit) => !WritesTimeInWords ? $"{value}{unit}" : $"{value} " + unit switch
    {
        'd' => "ngày",
        'h' => "giờ",
        'm' => "phút",
        _ => "giây",
    };

    internal static bool WritesTimeInWords => LocalizationManager.I?.CurrentLanguage == Language.Vietnamese;

    static string Units(bool reduceZero, params ReadOnlySpan<(int Value, char Unit)> units)
    {
        var count = WritesTimeInWords ? Math.Min(units.Length, 2) : units.Length;
        while (reduceZero && units[count - 1].Value == 0) count--;
        var text = "";
        foreach (var (value, unit) in units[..count]) text += $"{TimeUnit(value, unit)} ";
        return text.TrimEnd();
    }
}
