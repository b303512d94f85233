/*
 * Keeps seen-status values per account by putting the account id before the key and leaving the
 * storing to the base class. OnLogin must name an account before Set takes anything. The names in
 * use are stored as a list of their own, from which DeleteAll learns what to remove.
 */
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>What the signed-in account has already seen on this device.</summary>
public sealed class AuthDeviceViewStatus : DeviceViewStatus
{
    static AuthDeviceViewStatus? local;

    readonly List<string> keys = [];
    string? authId;

    public static AuthDeviceViewStatus Local => local.Exists() ? local : local = CreateHost<AuthDeviceViewStatus>();

    string ListKey => $"{authId}-local-player-keys";

    public override bool HasKey(string key) => base.HasKey(KeyOf(key));

    /// <summary>Without an account this is the type's own default.</summary>
    public override T? Get<T>(string key, T? defaultValue = default) where T : default =>
        string.IsNullOrEmpty(authId) ? default : base.Get(KeyOf(key), defaultValue);

    public override bool Set<T>(string key, T data)
    {
        if (string.IsNullOrEmpty(authId)) return false;
        if (!keys.Contains(key)) keys.Add(key);
        // Written along with the value, so that DeleteAll still finds the names after a restart.
        Preferences.SetString(ListKey, JsonConvert.SerializeObject(keys));
        return base.Set(KeyOf(key), data);
    }

    public void OnLogin(string? authId)
    {
        // Drops the former account first, so its names don't mix into the new list.
        if (!string.IsNullOrEmpty(this.authId)) OnLogout();
        if (string.IsNullOrEmpty(authId)) return;
        // Must be set before the read below, as ListKey is built from it.
        this.authId = authId;
        try
        {
            keys.AddRange((JsonConvert.DeserializeObject<string[]>(Preferences.GetString(ListKey)) ?? []).Distinct());
        }
        catch (JsonException)
        {
            Preferences.DeleteKey(ListKey);
        }
    }

    public void OnLogout()
    {
        Save();
        authId = null;
        keys.Clear();
    }

    /// <summary>Forgets all that the account has seen.</summary>
    public void DeleteAll()
    {
        foreach (var key in keys) Preferences.DeleteKey(KeyOf(key));
        Preferences.DeleteKey(ListKey);
        keys.Clear();
    }

    /// <summary>
    /// For account 7 the key shop is kept as 7-shop.
    /// </summary>
    string KeyOf(string key) => $"{authId}-{key}";
}
