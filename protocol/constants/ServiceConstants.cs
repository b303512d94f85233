/*
 * Gathers the strings and numbers shared with outside services: result codes, ban and stats keys,
 * ad tickets, sign-in providers, link data, analytics names and time-outs. Nearly all of it is
 * constants without logic, and the strings have to match the other side character by character.
 * HardLinkProviders is the exception, a set built from the provider ids above it. Constants are
 * copied into the assemblies that use them, so those must be rebuilt after a value changes.
 */
namespace Tolvix.Protocol;

/// <summary>Result codes of the REST services.</summary>
public static class ApiCode
{
    public const string Maintain = "api.maintained";
    public const string Success = "api.success";
    public const string Failed = "api.error";
    public const string ClientError = "api.client.error";
    public const string ServerError = "api.server.error";
    /// <summary>
    /// The same string as ClientError: a received code cannot tell the two apart, and one switch
    /// cannot have a case for both.
    /// </summary>
    public const string SHOP_Invalid = "api.client.error";
    public const string SHOP_InvalidPayload = "api.transaction.payload.invalid";
    public const string SHOP_InvalidPayloadUsed = "api.transaction.payload.used";
    public const string SHOP_ProductLimited = "api.transaction.product.limited";
    public const string SHOP_NotFound = "api.transaction.product.not_found";
    public const string SHOP_Processing = "api.transaction.processing";
    public const string SHOP_TransactionNotFound = "api.transaction.not_found";
    public const string SHOP_ConfigOutdate = "api.user_shop.outdated";
    public const string SHOP_ConfigPersonalOutdate = "api.app_version.config.shop.outdated";
    /// <summary>
    /// Differs from UserInventoryNotFound: this one concerns the quantity of an item, the other a
    /// missing entry.
    /// </summary>
    public const string UserInventoryQuantityInsufficient = "api.user_inventory.quantity.insufficient";
    public const string UserInventoryNotFound = "api.user_inventory.not_found";
    public const string GameUserNotFound = "api.game_user.not_found";
    /// <summary>
    /// Each wallet has a code of its own, so the caller can tell from the code alone which balance
    /// fell short.
    /// </summary>
    public const string SHOP_InsufficientElo = "api.wallet.elo.insufficient";
    public const string SHOP_InsufficientTolvix = "api.wallet.tolvix.insufficient";
    public const string SHOP_InsufficientGold = "api.wallet.gold.insufficient";
    public const string SHOP_InsufficientVora = "api.wallet.vora.insufficient";

    /// <summary>The player has the money, but plays for it at a table.</summary>
    public const string MoneyInPlay = "error.money_in_play";

    public const string SKIN_SetTypeLimited = "skin.set.type.limited";
    public const string SKIN_SetTypeMissing = "skin.set.type.missing";
    public const string SKIN_SetInvalid = "skin.set.invalid";
    public const string SKIN_NotOwned = "skin.not_owned";
    /// <summary>
    /// Belongs to the sign-in rather than the request, unlike the shop and skin codes around it.
    /// </summary>
    public const string TokenExpired = "api.auth.token.expired";
}

/// <summary>Keys of a user's ban map: what the user is banned from.</summary>
public static class UserBanCode
{
    /// <summary>
    /// A key like the others: looking up BAN_CHAT, for instance, does not find a ban stored under
    /// this one.
    /// </summary>
    public const string BAN_ALL = nameof(BAN_ALL);
    public const string BAN_CHAT = nameof(BAN_CHAT);
    /// <summary>
    /// The value is not the member's name but "BAN_CHAT_SEND", a different key from BAN_CHAT; using
    /// nameof here would change it.
    /// </summary>
    public const string SEND_CHAT = "BAN_CHAT_SEND";
    public const string BAN_RANK_JOIN = nameof(BAN_RANK_JOIN);
    public const string BAN_RANK_RESET = nameof(BAN_RANK_RESET);
    public const string BAN_DISPLAY_NAME = nameof(BAN_DISPLAY_NAME);
    public const string BAN_EMOJI_STATUS = nameof(BAN_EMOJI_STATUS);
    public const string BAN_MATCH_CREATE = nameof(BAN_MATCH_CREATE);
    public const string BAN_MATCH_JOIN = nameof(BAN_MATCH_JOIN);
    public const string BAN_MATCH_LIST = nameof(BAN_MATCH_LIST);
    public const string BAN_EVENT = nameof(BAN_EVENT);
    public const string BAN_LEADERBOARD = nameof(BAN_LEADERBOARD);
    public const string BAN_MAIL = nameof(BAN_MAIL);
}

/// <summary>Keys of a user's stats.</summary>
public static class UserStatsType
{
    /// <summary>
    /// These keys come from nameof, so renaming a member makes it miss the stats stored under the
    /// old name.
    /// </summary>
    public const string NoAds = nameof(NoAds);
    public const string X2DailyLogin = nameof(X2DailyLogin);
    public const string RoomSPrefix = nameof(RoomSPrefix);
    public const string VoraLogin = nameof(VoraLogin);
    public const string Vip = nameof(Vip);
    public const string AutoCompleteDailyQuests = nameof(AutoCompleteDailyQuests);
    public const string StaminaRecover = nameof(StaminaRecover);
}

/// <summary>What a rewarded video is watched for; each kind has its own daily allowance.</summary>
public static class AdTicketType
{
    public const string DailyReward = "daily_reward";
    public const string DailyQuest = "daily_quest";
    public const string DailyPersonalShop = "daily_personal_shop";
    public const string DailyKit = "daily_kit";
    public const string DailyStamina = "daily_stamina";
    public const string DailyLuckyWheel = "daily_lucky_wheel";
    public const string DailyStamina2 = "daily_stamina2";
    /// <summary>
    /// Counts apart from DailyStamina2, since the two strings differ and each kind has its own
    /// allowance.
    /// </summary>
    public const string DailyStamina2Bonus = "daily_stamina2_bonus";
    public const string DailyBattlePass = "daily_battle_pass";
    /// <summary>
    /// The value does not follow the member's name, so search for "daily_ads_grind" when tracing it
    /// in data.
    /// </summary>
    public const string DailyAdsReward = "daily_ads_grind";
}

public static class RemoteDataKeys
{
    public const string PlayerPrefs = "playerprefs";
    public const string Tutorial = "_tutorial";
}

/// <summary>Ids of the ways to sign in; <see cref="Vostrel"/> are the service's own accounts.</summary>
public static class LoginProviderType
{
    /// <summary>
    /// Not in HardLinkProviders, so an account with only this provider does not count as tied to a
    /// person.
    /// </summary>
    public const string Device = "device";
    public const string Facebook = "facebook";
    public const string Apple = "apple";
    public const string Google = "google";
    public const string Vostrel = "vostrel";
    /// <summary>
    /// Separate from "facebook", so both need their own entry in HardLinkProviders; the set
    /// compares case-sensitively.
    /// </summary>
    public const string FacebookInstant = "facebook_instant";

    /// <summary>The providers that tie an account to a person, not just to a device.</summary>
    public static IReadOnlySet<string> HardLinkProviders { get; } =
        new HashSet<string> { Facebook, Apple, Google, Vostrel, FacebookInstant };
}

/// <summary>Keys of the data that the deep-link service attaches to a link.</summary>
public static class DeeplinkMetaKeys
{
    /// <summary>
    /// The leading "+", "~" or "$" is part of the key. No C# identifier can hold it, so these keys
    /// are literals while the unprefixed ones use nameof.
    /// </summary>
    public const string click_timestamp = "+click_timestamp";
    public const string referrer_short_id = nameof(referrer_short_id);
    public const string referrer_id = nameof(referrer_id);
    public const string clicked_branch_link = "+clicked_branch_link";
    public const string referral_link_slug = nameof(referral_link_slug);
    public const string referring_link = "~referring_link";
    public const string referrer_display_name = nameof(referrer_display_name);
    public const string marketing_title = "$marketing_title";
    public const string id = "~id";
    public const string campaign = "~campaign";
}

public static class AnalyticsLogName
{
    public const string UserCreatedTime = "user_created_time";
    public const string GamePlayed = "game_played";
    /// <summary>
    /// Names a parameter, whereas GamePlayed names the event.
    /// </summary>
    public const string GamePlayedParamResult = "result";
    public const string InteractionsInGame = "interactions_in_game";
    public const string InteractionsInGameEmote = "emote";
    public const string InteractionsInGameThrow = "throw";
}

/// <summary>Time-outs in seconds.</summary>
public static class TimeoutConsts
{
    public const int OpenJsSocket = 10;
    /// <summary>
    /// One second longer than OpenJsSocket, so if both waits start together, that one runs out
    /// first.
    /// </summary>
    public const int OpenSockets = 11;
    public const int SendJsSocket = 10;
    public const int ReconectChats = 5;
}
