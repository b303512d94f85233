/*
 * Keeps, as JSON in the device's store, a count and a last showing for each pair of controller
 * name and suffix. Load hands back the stored list only if its last showing falls on the current
 * date, so the counts start anew each day without a reset step. MarkAsShow is what writes to the
 * store.
 */
using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>How often each screen has opened by itself today. Kept on the device; a day is one of UTC.</summary>
public sealed class AutoPopupSavedList
{
    public long lasShowedTime;
    public List<AutoPopupSaved> saved = [];

    public static AutoPopupSavedList Load(ILocalStore store, ITime time)
    {
        try
        {
            var list = JsonConvert.DeserializeObject<AutoPopupSavedList>(store.AutoPopupState.Value);
            if (list != null && TimeConverter.TimestampToDateTime(list.lasShowedTime).Date == time.Now.Date) return list;
        }
        catch (JsonException)
        {
            // Nobody misses it.
        }
        return new AutoPopupSavedList();
    }

    public AutoPopupSaved Get(string controllerName, string suffix)
    {
        // A missing entry is added to the list in memory only; it reaches the store with the next
        // MarkAsShow.
        var found = saved.Find(entry => entry.controllerName == controllerName && entry.suffix == suffix);
        if (found == null) saved.Add(found = new AutoPopupSaved { controllerName = controllerName, suffix = suffix });
        return found;
    }

    public void MarkAsShow(ILocalStore store, ITime time, string controllerName, string suffix)
    {
        var entry = Get(controllerName, suffix);
        // The list's own stamp moves with the entry's, because Load judges the day by it.
        entry.lastShowAt = lasShowedTime = time.Timestamp;
        entry.countToday++;
        store.AutoPopupState.Value = JsonConvert.SerializeObject(this);
    }
}

public sealed class AutoPopupSaved
{
    public string controllerName = "";
    public string suffix = "";
    public long lastShowAt;
    public long countToday;
}
