using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>An account at a sign-in provider. Its secret is the proof that somebody owns it.</summary>
public sealed record ProviderAccount(string Id, string Name, string Secret);

/// <summary>What an outside provider would ask people.</summary>
public interface IProviderDialog
{
    /// <summary>Which of their accounts to use, or the name of a new one. Null when they would rather not.</summary>
    Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames);

    Task<bool> AskToShare(string provider, string link, string title);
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

    public async Task<bool> Share(string link, string title) =>
        GlobalApp.Resolve<IProviderDialog>() is { } dialog && await dialog.AskToShare(provider, link, title);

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
