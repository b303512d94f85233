/*
 * Puts the account's picture into a web image on its own object if the account is valid and the
 * avatar is a web address, and clears that image otherwise. Account changes run Apply again, while
 * the logout event clears the picture directly.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The signed-in user's own picture from the web, without a frame.</summary>
public sealed class UIUserAvatar : UIResolver
{
    UIWebImage webImage = null!;

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    protected override void OnStarted()
    {
        // Must come before the subscriptions, because both handlers use the image.
        webImage = Host.GetOrAdd<UIWebImage>();
        (webImage.IsAvatar, webImage.FallbackSprite) = (true, AssetItems.I?.GetDefaultAvatar());
        Authentication.OnPreLogout += ShowDefault;
        AccountData.I.PropertyChanged += OnAccountChanged;
        Apply();
    }

    protected override void OnDestroyed()
    {
        Authentication.OnPreLogout -= ShowDefault;
        AccountData.I?.PropertyChanged -= OnAccountChanged;
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change) => Apply();

    void Apply()
    {
        string? avatar = AccountData.I.Me?.metadata.avatar;
        // An avatar given as an item id is no web address, so it ends in the default too.
        if (AccountData.I.IsValid && UIWebImage.CheckURLValid(avatar)) webImage.ImageUrl = avatar!;
        else ShowDefault();
    }

    void ShowDefault() => webImage.Clear();
}
