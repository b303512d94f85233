using Newtonsoft.Json;

namespace Tolvix.Core;

public sealed partial class LoadingManager
{
    const int LongestHistory = 6;

    /// <summary>How many seconds the last loads of that name took, newest first.</summary>
    public static List<float> GetPrevLoadingTimeArr(string lName)
    {
        try
        {
            return JsonConvert.DeserializeObject<List<float>>(Preferences.GetString(HistoryKey(lName))) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    public static float GetLoadingTimeAvg(string lName) => GetPrevLoadingTimeArr(lName).DefaultIfEmpty().Average();

    /// <summary>Takes a load time into the history, unless it is far above the usual.</summary>
    public static void SaveLoadingTime(string lName, float time)
    {
        var times = GetPrevLoadingTimeArr(lName);
        var isUsual = times.Count == 0 || time <= 1.5f * times.Average();
        GameLogger.I.Log($"LoadingView, {lName}, loadingTime: {time}, {(isUsual ? "accepted" : "ignored")}");
        if (!isUsual) return;
        times.Insert(0, time);
        Preferences.SetString(HistoryKey(lName), JsonConvert.SerializeObject(times.Take(LongestHistory)));
        Preferences.Save();
    }

    static string HistoryKey(string lName) => $"LOADING_TIME_{lName}";
}
