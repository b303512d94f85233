/*
 * Copies the server's MeResponse into fields of masked types, with the wallet and the metadata in
 * classes of their own. SecureUserMetadata also keeps the plain record as its source and serves
 * the remaining values from there. Building a SecureMe fails without metadata, while a missing
 * wallet or provider list is filled in.
 */
namespace Tolvix.Core;

/// <summary>The signed-in user as the server described them, with what matters masked in memory.</summary>
public sealed class SecureMe
{
    public SecureString id, shortId, displayName, createTime, status;
    public readonly SecureUserMetadata metadata;
    public readonly SecureUserWallet wallet;

    /// <summary>The linked ways to sign in: <see cref="LoginProviderType"/>.</summary>
    public string[] providers;

    /// <summary>The record must have its metadata.</summary>
    public SecureMe(MeResponse me)
    {
        id = me.id;
        shortId = me.shortId;
        displayName = me.displayName;
        createTime = me.createTime;
        status = me.status;
        metadata = new SecureUserMetadata(me.metadata ?? throw new ArgumentException("The user's record has no metadata"));
        wallet = new SecureUserWallet(me.wallet);
        // A record without a provider list counts as signed in by device only.
        providers = me.providers?.ToArray() ?? [LoginProviderType.Device];
    }
}

public sealed class SecureUserWallet
{
    public SecureLong gold, vora, silver;

    public SecureUserWallet(UserWallet? wallet)
    {
        // Without a wallet the balances keep their default values.
        if (wallet == null) return;
        gold = wallet.gold;
        vora = wallet.vora;
        silver = wallet.silver;
    }
}

/// <summary>
/// The fields are copied once, when this is built; the properties read and write source, so later
/// changes to source show only in those.
/// </summary>
public sealed class SecureUserMetadata
{
    /// <summary>The plain record. Its bans, preferences and medals are never null.</summary>
    public readonly UserMetadata source;
    public SecureInt vipConfigId;
    public SecureString avatarFrame, avatar;
    public PriceType updateDisplayNameCurrency;

    public SecureUserMetadata(UserMetadata source)
    {
        this.source = source;
        vipConfigId = source.vipConfigId;
        avatarFrame = source.avatarFrame;
        avatar = source.avatar;
        // TryParse also accepts numbers as text, such as "999", so IsDefined is needed to reject
        // values the enum lacks. Anything unusable becomes VND.
        updateDisplayNameCurrency = Enum.TryParse<PriceType>(source.updateDisplayNameCurrency, out var currency) && Enum.IsDefined(currency)
            ? currency
            : PriceType.VND;
        // Fills gaps in the given record itself; the properties below rely on it when they return
        // playerPrefs and banInfo as not null.
        source.banInfo ??= [];
        source.playerPrefs ??= [];
        source.medalInfo ??= new();
        source.medalInfo.medal2Ids ??= [];
    }

    public string? emojiStatus { get => source.emojiStatus; set => source.emojiStatus = value; }

    public string? avatarFacebook => source.avatarFacebook;

    public Dictionary<string, object?> playerPrefs => source.playerPrefs!;

    /// <summary>Below 1 the next change of the name is free.</summary>
    public long updateDisplayNameCurrencyPrice => source.updateDisplayNameCurrencyPrice;

    public UserGameMetadata? gameMetadata => source.gameMetadata;

    public Dictionary<string, int>? adTicket => source.adTicket;

    public Dictionary<string, UserBan> banInfo => source.banInfo!;

    public int[]? skinIds { get => source.skinIds; set => source.skinIds = value; }

    public int totalSkins { get => source.totalSkins; set => source.totalSkins = value; }
}
