namespace Tolvix.Core;

/// <summary>
/// The note that somebody is signed in on this device. The device signs in by its id, so the token itself, which would be
/// as good as a password, is not written down.
/// </summary>
public sealed class SavedLogin
{
    const string Marker = "saved";

    public LoginMode Mode;
    public string? AccessToken;

    public static void Save(ILocalBaseStore store, LoginMode mode) =>
        store.LastLogin.Value = WireJson.Write(new SavedLogin { Mode = mode, AccessToken = Marker });
}
