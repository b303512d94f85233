using System.Globalization;

namespace Tolvix.Core;

/// <summary>Small helpers that everybody uses: amounts, times, texts, numbers, and what the engine can do at once.</summary>
public static partial class Utils
{
    static readonly NumberFormatInfo vietnameseNumbers = new() { NumberGroupSeparator = ".", NumberDecimalSeparator = "," };

    /// <summary>How the player's language writes numbers.</summary>
    public static NumberFormatInfo Numbers =>
        LocalizationManager.I?.CurrentLanguage == Language.Vietnamese ? vietnameseNumbers : NumberFormatInfo.InvariantInfo;

    /// <summary>
    /// "999", "1.5K", "2B": from each threshold on the amount is written in thousands, millions or billions, with two
    /// decimals at most. It is rounded after that choice, so 999,999 reads "1000K".
    /// </summary>
    public static string FormatMoneyBKM(double value, long beginCollapseK = 1_000, long beginCollapseM = 1_000_000, long beginCollapseB = 1_000_000_000)
    {
        var amount = Math.Abs(value);
        var (number, unit) = amount < beginCollapseK ? (amount, "")
            : amount < beginCollapseM ? (amount / 1e3, "K")
            : amount < beginCollapseB ? (amount / 1e6, "M")
            : (amount / 1e9, "B");
        return string.Create(Numbers, $"{(value < 0 ? "-" : "")}{number:0.##}{unit}");
    }

    public static string FormatMoneyBKM(SmBetCurrency curr, long beginCollapseK = 1_000, long beginCollapseM = 1_000_000, long beginCollapseB = 1_000_000_000) =>
        FormatMoneyBKM(curr.GetDefault(), beginCollapseK, beginCollapseM, beginCollapseB);

    /// <summary>Collapses amounts of one more digit than usual; _xx and _xxx of two and three more.</summary>
    public static string FormatMoneyBKM_x(double value) => FormatMoneyBKM(value, 10_000, 10_000_000, 10_000_000_000);

    public static string FormatMoneyBKM_x(SmBetCurrency curr) => FormatMoneyBKM_x(curr.GetDefault());

    public static string FormatMoneyBKM_xx(double value) => FormatMoneyBKM(value, 100_000, 100_000_000, 100_000_000_000);

    public static string FormatMoneyBKM_xx(SmBetCurrency curr) => FormatMoneyBKM_xx(curr.GetDefault());

    public static string FormatMoneyBKM_xxx(double value) => FormatMoneyBKM(value, 1_000_000, 1_000_000_000, 1_000_000_000_000);

    public static string FormatMoneyBKM_xxx(SmBetCurrency curr) => FormatMoneyBKM_xxx(curr.GetDefault());

    /// <summary>A whole number with its thousands apart.</summary>
    public static string FormatNumber(double doubleVal) => doubleVal.ToString("n0", Numbers);

    public static string FormatNumber(SmBetCurrency curr) => FormatNumber(curr.GetDefault());

    /// <summary>Money short, all other items in full.</summary>
    public static string FormatItemQuantity(int itemId, double doubleValue, string prefix = "") =>
        prefix + (itemId is ItemIds.Gold or ItemIds.Silver ? FormatMoneyBKM(doubleValue) : FormatNumber(doubleValue));

    public static string RoundToDecimals(double doubleVal) => doubleVal.ToString("N2", Numbers);

    /// <summary>Rounds down to about half of the digits, as bets are offered: 123,456 becomes 123,000.</summary>
    public static long SmartRoundMoney(long money)
    {
        if (money <= 0) return money;
        // Single precision on purpose: right below a power of ten it counts one digit more, and the offered bets depend on it.
        var digits = (int)MathF.Floor(MathF.Log10(money) + 1);
        if (digits == 1) return money;
        var step = (long)MathF.Pow(10, digits / 2);
        return money / step * step;
    }
}
