/*
 * Writes the three balances into the session's wallet and announces each change. The setters and
 * adders all end in SetBalance, which does the clamping, the write and the events. SetWallet sends
 * a whole wallet through them, and FetchWallet gets such a wallet from the server for
 * RefreshMeWallet.
 */
using System.Collections;

namespace Tolvix.Game;

public sealed partial class AccountData
{
    /// <summary>
    /// Returns the field by reference, so that SetBalance can assign to whichever balance the
    /// lambda picks.
    /// </summary>
    delegate ref SecureLong Currency(SecureUserWallet wallet);

    // No balance goes below 0. updateCache: whether the user's profile as others see it follows at once.

    public void SetGold(long value, bool updateCache) => SetBalance(static wallet => ref wallet.gold, value, updateCache, nameof(Gold));

    public void SetVora(long value, bool updateCache) => SetBalance(static wallet => ref wallet.vora, value, updateCache, nameof(Vora));

    public void SetSilver(long value, bool updateCache) => SetBalance(static wallet => ref wallet.silver, value, updateCache, nameof(Silver));

    public void AddGold(long delta, bool updateCache) => SetGold(Gold + delta, updateCache);

    public void AddVora(long delta, bool updateCache) => SetVora(Vora + delta, updateCache);

    public void AddSilver(long delta, bool updateCache) => SetSilver(Silver + delta, updateCache);

    public void SetWallet(UserWallet? wallet)
    {
        if (!IsValid || wallet == null) return;
        // The profile cache waits until all three balances are in and is then updated once;
        // listeners still hear of each balance.
        SetGold(wallet.gold, false);
        SetVora(wallet.vora, false);
        SetSilver(wallet.silver, false);
        PublicProfileCache.UpdateMyCache();
    }

    /// <summary>Asks the server for the balances. Tells only whether it worked.</summary>
    public AsyncAction RefreshMeWallet() => ActionRoutine.Start(FetchWallet);

    IEnumerator FetchWallet(AsyncAction result)
    {
        var userId = UserId;
        if (IsValid)
        {
            var call = Api.MeWalletRequest(new());
            yield return call;
            // An answer for somebody who has left is nobody's wallet.
            if (call.IsApiSuccess(out var me, out _, out _) && me?.wallet != null && IsValid && UserId == userId)
            {
                SetWallet(me.wallet);
                EggData.I?.MarkDirty();
                result.Invoke(true);
                yield break;
            }
        }
        result.Invoke(false);
    }

    void SetBalance(Currency currency, long value, bool updateCache, string property)
    {
        if (!IsValid) return;
        // With 30 gold, AddGold(-50) asks for -20 and 0 is stored.
        currency(Wallet!) = Math.Max(0, value);
        if (updateCache) PublicProfileCache.UpdateMyCache();
        // Raised after the write but before the events, so that a listener finds both the new
        // balance and the new count.
        Counter++;
        RaiseChange(property);
        RaiseFeatureDataChanged();
    }
}
