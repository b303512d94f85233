namespace Tolvix.Game;

/// <summary>
/// Settings of how things look and feel; the template of the same name holds their values. Until it is loaded, the static
/// accessors give the defaults.
/// </summary>
public sealed class VisualConst : Component
{
    static VisualConst? instance;

    public RarityColors rarityColors { get; set; } = [];
    public GameModeIcon gameModeIcons { get; set; } = [];
    public OverridedItemIcon currencyByRarities { get; set; } = [];

    /// <summary>Without sound there is no vibration either.</summary>
    public bool VibrationWithSoundOnOff { get; set; } = true;

    /// <summary>From this VIP level on a badge shows beside the sender of a chat line.</summary>
    public int MinVipLevelToShow { get; set; } = 5;

    /// <summary>Leaves room for that badge.</summary>
    public string VipSpaces { get; set; } = "      ";

    public ChatVIPNameDict VipNameFormat { get; set; } = [];

    /// <summary>When a user's own can't be had.</summary>
    public Sprite? fallbackAvatar { get; set; }

    public ScreenRecordConfig recordConfig { get; set; } = new();

    /// <summary>No hand can be played that doesn't beat the table's.</summary>
    public bool disablePlayButton { get; set; } = true;

    public int patialRetryTimes { get; set; } = 3;
    public float patialRetryDelaySeconds { get; set; } = 2.5f;
    public float delayCantFollowMe { get; set; } = 0.25f;
    public float delayCantFollowThem { get; set; } = 0.3f;
    public int stamina_Ranked_AdsRewarded { get; set; } = 20;
    public int stamina_SatPhat_AdsRewarded { get; set; } = 20;

    /// <summary>How a character stands that shows one skin; other skins show as pictures.</summary>
    public SkinThumbDefineMap skinThumbDefineMap { get; set; } = [];

    /// <summary>Medals by ranked config id.</summary>
    public Dictionary<int, int> rankedMedals { get; set; } = [];

    /// <summary>Null until the template can be had.</summary>
    public static VisualConst? I
    {
        get
        {
            var newest = AssetPrefabProvider.GetPrefab(nameof(VisualConst))?.Get<VisualConst>();
            if (newest == instance) return instance;
            instance = newest;
            Vibration.IsVibrationOn = IsVibrationOn;
            return instance;
        }
    }

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    /// <summary>Attempts of a call that the server may answer in part.</summary>
    public static int GetPatialRetryTimes() => I?.patialRetryTimes ?? 3;

    public static float GetPatialRetryDelayInSeconds() => I?.patialRetryDelaySeconds ?? 2.5f;

    /// <summary>Seconds until players read that their cards don't follow.</summary>
    public static float GetDelayCantFollowMe() => I?.delayCantFollowMe ?? 0.25f;

    /// <inheritdoc cref="GetDelayCantFollowMe"/>
    public static float GetDelayCantFollowThem() => I?.delayCantFollowThem ?? 0.3f;

    public static int GetStaminaRankedAdsRewarded() => I?.stamina_Ranked_AdsRewarded ?? 20;

    public static int GetStaminaSatPhatAdsRewarded() => I?.stamina_SatPhat_AdsRewarded ?? 20;

    /// <summary>What watching an ad gives of that kind of stamina.</summary>
    public static int GetStaminaAdsRewarded(string staminaType) => staminaType == StaminaData.Ranked ? GetStaminaRankedAdsRewarded() : GetStaminaSatPhatAdsRewarded();

    /// <summary>False, with the default medal, for a rank that has none of its own.</summary>
    public static bool TryGetRankedMedal(int configRankId, out int medal)
    {
        if (I?.rankedMedals.TryGetValue(configRankId, out medal) == true) return true;
        medal = InventoryConst.RankedDefaultMedal;
        return false;
    }

    public static bool IsVibrationOn() =>
        instance.Exists() && GlobalApp.Resolve<ILocalBaseStore>() is { VibrateOn.Value: true } store && (!instance.VibrationWithSoundOnOff || store.SoundOn.Value);

    public Color GetRarityColor(ItemRarity rarity) => rarityColors.GetValueOrDefault(rarity, Color.White);

    public Sprite? GetModeIcon(GameMode mode) => gameModeIcons.GetValueOrDefault(mode);

    /// <summary>Some kinds of tables always play one mode.</summary>
    public Sprite? GetModeIconByCategory(string category, GameMode mode) => GetModeIcon(category switch
    {
        "casual" => mode,
        "demla" or "ranked" => GameMode.CardCount,
        "nhatantat" => GameMode.NhatAnTat,
        "satphat" => GameMode.Annihilation,
        _ => GameMode.Basic,
    });

    public ItemRarity GetItemRarity(int itemId, long quantity) => itemId switch
    {
        ItemIds.Gold => (ItemRarity)Config.ConfigConstants.GetGachaGoldRarity(quantity),
        ItemIds.Vora => (ItemRarity)Config.ConfigConstants.GetGachaVoraRarity(quantity),
        >= 1000000 and <= 1999999 when Config.ConfigSkin.Map.TryGet(itemId, out var skin) => skin.Rarity,
        _ => ItemRarity.Gray,
    };

    public Sprite? GetCurrencyIconByRarity(int itemId, ItemRarity rarity) =>
        currencyByRarities.TryGetValue(itemId, out var icons) ? Array.Find(icons.List, icon => icon.Rarity == rarity)?.Sprite : null;

    public Sprite? GetCurrencyIconByRarity(int itemId, long quantity, ItemRarity? overridedRarity = null) =>
        GetCurrencyIconByRarity(itemId, overridedRarity ?? (itemId is ItemIds.Gold or ItemIds.Vora ? GetItemRarity(itemId, quantity) : ItemRarity.Gray));

    /// <summary>How a chat line names a sender of that VIP level.</summary>
    public string FormatVipNameByLevel(int configVipId, string chatOwner) =>
        VipNameFormat.TryGetValue(configVipId, out var format) ? string.Format(format, chatOwner) : chatOwner;
}

public static class SkinRarity
{
    /// <summary>White for an unknown skin.</summary>
    public static Color GetSkinRarityColor(this ConfigSkin skins, int skinId) =>
        skins.Map.TryGet(skinId, out var skin) && VisualConst.I is { } visuals ? visuals.GetRarityColor(skin.Rarity) : Color.White;
}

public sealed class RarityColors : SerializableDictionary<ItemRarity, Color>;

public sealed class GameModeIcon : SerializableDictionary<GameMode, Sprite>;

public sealed class OverridedItemIcon : SerializableDictionary<int, SpriteByRaries>;

/// <summary>Format texts by VIP config id; {0} is the name.</summary>
public sealed class ChatVIPNameDict : SerializableDictionary<int, string>;

[Authored]
public sealed class SpriteByRaries
{
    public SpriteByRarity[] List = [];
}

[Authored]
public sealed class SpriteByRarity
{
    public ItemRarity Rarity;
    public Sprite? Sprite;
}
