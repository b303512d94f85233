using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Vostrel.Core;

/// <summary>An account at a sign-in provider. Its secret is the proof that somebody owns it.</summary>
public sealed record ProviderAccount(string Id, string Name, string Secret);

/// <summary>Asks people which of their accounts to use. Null when they would rather not.</summary>
public interface IProviderDialog
{
    Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames);
}

/// <summary>
/// Stands in for an outside sign-in provider on machines that have none: the accounts live in this device's preferences,
/// and a name that is new makes a new one.
/// </summary>
public sealed class LocalProvider(string provider)
{
    string Key => $"PROVIDER_ACCOUNTS_{provider}";

    /// <summary>Who is signed in at the provider.</summary>
    public ProviderAccount? Current { get; private set; }

    public async Task<ProviderAccount?> SignIn()
    {
        var accounts = Load();
        var dialog = GlobalApp.Resolve<IProviderDialog>();
        var name = dialog == null ? null : await dialog.AskForName(provider, [.. accounts.Select(static account => account.Name)]);
        if (string.IsNullOrWhiteSpace(name)) return Current = null;
        Current = accounts.Find(account => account.Name == name.Trim());
        if (Current != null) return Current;
        Current = new ProviderAccount(Guid.NewGuid().ToString("N"), name.Trim(), RandomNumberGenerator.GetHexString(48, true));
        Preferences.SetString(Key, JsonConvert.SerializeObject((ProviderAccount[])[.. accounts, Current]));
        Preferences.Save();
        return Current;
    }

    public void SignOut() => Current = null;

    List<ProviderAccount> Load()
    {
        try
        {
            return JsonConvert.DeserializeObject<List<ProviderAccount>>(Preferences.GetString(Key)) ?? [];
        }
        catch (JsonException exception)
        {
            Log.Exception(exception);
            return [];
        }
    }
}
