using System.Globalization;

namespace Tolvix.Server;

static class Times
{
    public const long Second = 1000;
    public const long Minute = 60 * Second;
    public const long Hour = 60 * Minute;
    public const long Day = 24 * Hour;

    /// <summary>The latest time that can be written as a date.</summary>
    public static readonly long Never = DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();

    /// <summary>A time stamp in the text form that clients read.</summary>
    public static string Text(long time) =>
        DateTimeOffset.FromUnixTimeMilliseconds(time).ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture);

    /// <summary>The number of the service's day, which turns at midnight in Vietnam.</summary>
    public static long DayOf(long time) => (time + 7 * Hour) / Day;

    public static long StartOfDay(long day) => day * Day - 7 * Hour;

    /// <summary>The calendar month in Vietnam, from its first moment up to the next one's.</summary>
    public static (long Number, long Start, long End) MonthOf(long time)
    {
        var date = DateTime.UnixEpoch.AddDays(DayOf(time));
        var first = DayOf(time) - date.Day + 1;
        return (date.Year * 12 + date.Month - 1, StartOfDay(first), StartOfDay(first + DateTime.DaysInMonth(date.Year, date.Month)));
    }
}
