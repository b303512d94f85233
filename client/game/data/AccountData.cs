using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// The signed-in user: who it is, the wallet, and a counter that tells screens of changes. It holds no copy of its own:
/// everything is read from and written to the sign-in session, and without one all is empty.
/// </summary>
public sealed partial class AccountData : FeatureData
{
    bool dirtyMe;

    /// <summary>Something has changed since the running fetch asked the server.</summary>
    bool isOutdated;

    public AccountData() => I = this;

    public static AccountData I { get; private set; } = null!;

    /// <summary>Grows with every change.</summary>
    public long Counter { get; private set; }

    public bool IsValid => Authentication is { IsLogin: true, Session: not null };

    public ILoginSession? Session => Authentication.Session;

    public SecureMe? Me => Session?.Me;

    public SecureUserWallet? Wallet => Me?.wallet;

    public string UserId => IsValid ? Me!.id.Value ?? "" : "";

    public string DisplayName => IsValid ? Me!.displayName.Value ?? "" : "";

    public SecureLong Gold => IsValid ? Wallet!.gold : 0;

    public SecureLong Vora => IsValid ? Wallet!.vora : 0;

    public SecureLong Silver => IsValid ? Wallet!.silver : 0;

    public int TotalReactions => IsValid ? Me!.metadata.source.totalReactions : 0;

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    public void IncCounter() => Counter++;

    /// <summary>Tells those who watch the account about something that another feature changed.</summary>
    public void ManualRaise(string key) => RaiseChange(key);

    /// <summary>Fetches the user's record and all that the user owns.</summary>
    public AsyncAction RefreshInventory()
    {
        (dirtyMe, isOutdated) = (true, true);
        var load = Load(true);
        EggData.I?.MarkDirty();
        return load;
    }

    public void SetTotalReactions(int total)
    {
        if (!IsValid) return;
        Me!.metadata.source.totalReactions = total;
        RaiseChange("TotalReactions");
        RaiseFeatureDataChanged();
    }

    /// <summary>When this user last reacted to another's profile; 0 for never.</summary>
    public long GetLastReactionAt(string? targetUserId) =>
        !string.IsNullOrEmpty(targetUserId) && IsValid && Me!.metadata.source.lastReactions is { } reactions
            ? reactions.GetValueOrDefault(targetUserId)
            : 0;

    /// <summary>Whether the account hangs on more than this device.</summary>
    public bool IsHardLinked() => IsValid && Me!.providers.Any(LoginProviderType.HardLinkProviders.Contains);

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        Counter++;
        if (!Authentication.IsLogin)
        {
            callback.Invoke(false, "Not login.");
            yield break;
        }
        do
        {
            isOutdated = false;
            if (dirtyMe)
            {
                var getMe = Authentication.GetMe();
                yield return getMe;
                if (!getMe.IsSuccess)
                {
                    callback.Invoke(getMe);
                    yield break;
                }
            }
            var inventory = InventoryData.I.Load(true);
            yield return inventory;
            if (!inventory.IsSuccess)
            {
                callback.Invoke(inventory);
                yield break;
            }
        }
        while (isOutdated);
        callback.Invoke(true, "OK");
        RaiseChange("ALL_PROPERTIES");
        PublicProfileCache.UpdateMyCache();
    }

    protected override void DoReset()
    {
        AccountCounters.Reset();
        PublicProfileCache.Clear();
    }
}
