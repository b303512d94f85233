using System.Globalization;

namespace Tolvix.Core;

/// <summary>Times as the server writes them, and the device's clock.</summary>
public static class TimeConverter
{
    static readonly string[] formats =
    [
        "yyyy-MM-ddTHH:mm:ss.fffZ",
        "yyyy-MM-ddTHH:mm:ss.ffZ",
        "yyyy-MM-ddTHH:mm:ss.fZ",
        "yyyy-MM-ddTHH:mm:ssZ",
        "yyyy-MM-dd'T'HH:mm:ss.fffK",
        "yyyy-MM-dd'T'HH:mm:ss.ffK",
        "yyyy-MM-dd'T'HH:mm:ss.fK",
        "yyyy-MM-dd'T'HH:mm:sszzz",
        "yyyy-MM-dd",
    ];

    public static readonly DateTime Epoch = DateTime.UnixEpoch;

    public static double TimestampSeconds => TimestampMiliseconds * 0.001;

    public static double TimestampMiliseconds => DateTimeToTimestamp(DeviceNow);

    static DateTime DeviceNow => World.HasCurrent ? World.Current.Time.UtcNow : DateTime.UtcNow;

    /// <summary>Milliseconds since 1970. The digits are taken as UTC, whatever the value's kind.</summary>
    public static double DateTimeToTimestamp(DateTime time) => (time - Epoch).TotalMilliseconds;

    public static DateTime TimestampToDateTime(double milliseconds) => Epoch.AddMilliseconds(milliseconds);

    /// <summary>"1m 30s ", "2d 4m ": every unit is followed by a blank, and from a day on there are no seconds. In Vietnamese as <see cref="Utils.FormatTimeSpan(TimeSpan, bool)"/>.</summary>
    public static string ConvertTimeSpanToString(TimeSpan span)
    {
        if (Utils.WritesTimeInWords) return Utils.FormatTimeSpan(span) + " ";
        var length = span.Duration();
        var days = length.Days > 0 ? $"{span.Days}d " : "";
        var hours = length.Hours > 0 ? $"{span.Hours}h " : "";
        var seconds = length.Days > 0 ? "" : $"{span.Seconds}s ";
        return $"{days}{hours}{span.Minutes}m {seconds}";
    }

    /// <summary>An unreadable text is logged and counts as now.</summary>
    /// <param name="adjustToUniversal">Whether a text with a time zone is turned to UTC rather than to the device's zone.</param>
    public static DateTime FullDateTimeStringToDateTime(string? text, bool adjustToUniversal = false)
    {
        var styles = adjustToUniversal ? DateTimeStyles.AdjustToUniversal : DateTimeStyles.None;
        foreach (var format in formats)
            if (DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, styles, out var time)) return time;
        Log.Error($"This is no time: \"{text}\"");
        return DeviceNow;
    }

    /// <summary>Milliseconds since 1970, right for every time zone that the text may name.</summary>
    public static double FullDateTimeStringToTimestamp(string? text) => DateTimeToTimestamp(FullDateTimeStringToDateTime(text, true));
}
