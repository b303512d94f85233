using System.Collections;
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>
/// What people have already seen on this device. Values are kept among the preferences, which are saved every half a
/// minute, when the program loses the focus and at its end.
/// </summary>
public class DeviceViewStatus : Component
{
    static DeviceViewStatus? global;
    bool isDirty;

    public static DeviceViewStatus Global => global.Exists() ? global : global = CreateHost<DeviceViewStatus>();

    public virtual bool HasKey(string key) => Preferences.HasKey(key);

    /// <summary>A missing or unreadable value gives the default.</summary>
    public virtual T? Get<T>(string key, T? defaultValue = default)
    {
        try
        {
            var stored = JsonConvert.DeserializeObject<ViewStatusData<T>>(Preferences.GetString(key));
            return stored == null ? defaultValue : stored.data;
        }
        catch (JsonException)
        {
            return defaultValue;
        }
    }

    /// <returns>Whether there was somebody to keep the value for.</returns>
    public virtual bool Set<T>(string key, T data)
    {
        Preferences.SetString(key, JsonConvert.SerializeObject(new ViewStatusData<T> { data = data }));
        isDirty = true;
        return true;
    }

    /// <summary>Brings what was set to the disk now.</summary>
    public void Save()
    {
        if (!isDirty) return;
        isDirty = false;
        Preferences.Save();
    }

    protected static T CreateHost<T>() where T : DeviceViewStatus, new()
    {
        var host = new SceneObject($"${typeof(T).Name}");
        World.Current.Scenes.Persist(host);
        return host.Add<T>();
    }

    protected override void OnStarted() => StartRoutine(SaveRegularly());

    protected override void OnPause(bool isPaused)
    {
        if (isPaused) Save();
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (!hasFocus) Save();
    }

    protected override void OnQuit() => Save();

    IEnumerator SaveRegularly()
    {
        while (true)
        {
            yield return Wait.RealSeconds(30);
            Save();
        }
    }

    sealed class ViewStatusData<T>
    {
        public T? data;
    }
}
