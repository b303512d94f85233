/*
 * Keeps up to three balance labels in step with AccountData. Creation builds a RunningNumber for
 * each label that the template has, subscribes to account changes and fills the labels once. Each
 * relevant change then shows all three balances again, until destruction ends the subscription.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>What the user has of each money that the template shows. What costs real money to get opens the shop.</summary>
public sealed class CurrencyController : UIResolver
{
    [UIOutlet("@[Text] Gold", true)] Label? textGold = null;
    [UIOutlet("@[Text] Vora", true)] Label? textVora = null;
    [UIOutlet("@[Text] Silver", true)] Label? textSilver = null;

    /// <summary>
    /// Null where the template lacks the label, and the refresh then skips that balance.
    /// </summary>
    RunningNumber? gold, vora, silver;

    [UIOutlet("@[Button] Gold", true)] public Button? BtnGold { get; set; }

    [UIOutlet("@[Button] Vora", true)] public Button? BtnVora { get; set; }

    /// <summary>The shop, where it sells money.</summary>
    public static void OpenShop() => ShopController.OpenShopWithTab(ShopController.TabMoney);

    public void RefreshWalletTexts()
    {
        var account = AccountData.I;
        gold?.Show(account.Gold);
        vora?.Show(account.Vora);
        silver?.Show(account.Silver);
    }

    protected override void OnCreated()
    {
        gold = textGold == null ? null : new(textGold, static amount => Utils.FormatMoneyBKM(amount));
        vora = textVora == null ? null : new(textVora, static amount => Utils.FormatNumber(amount));
        silver = textSilver == null ? null : new(textSilver, static amount => Utils.FormatMoneyBKM(amount));
        AccountData.I.PropertyChanged += OnAccountChanged;
        BtnGold?.Clicked += OpenShop;
        BtnVora?.Clicked += OpenShop;
        RefreshWalletTexts();
    }

    /// <summary>
    /// Otherwise the account would keep a reference to this object and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => AccountData.I?.PropertyChanged -= OnAccountChanged;

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        // A full reload counts as well, since it need not name the single balances.
        if (change.PropertyName is FeatureData.ALL_PROPERTIES_RELOADED or "Gold" or "Vora" or "Silver") RefreshWalletTexts();
    }
}
