namespace Tolvix.Protocol;

/// <summary>The tuning values by name, and the small rules that rest on nothing else.</summary>
public sealed class ConfigConstants() : CsvConfigBase<ConfigConstantsRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true)
{
    long[]? gachaGoldRefs, gachaVoraRefs, goldToSilverRanges, friendModeSilverRanges;
    int[]? blockSpamTimeoutInSec;
    HashSet<string>? implementedAds;
    HashSet<int>? boxesIds;

    ConfigMap<ConstantEnums, ConfigConstants, ConfigConstantsRecord> Map => field ??= new(this, static record => record.EnumName);

    public ConfigConstantsRecord? GetConstant(ConstantEnums key) => Map.TryGet(key, out var record) ? record : null;

    public string? GetString(ConstantEnums key, string? defaultVal = null) => GetConstant(key) is { } record ? record.StringVal : defaultVal;

    public float GetFloat(ConstantEnums key, float defaultValue = 0) => GetConstant(key)?.FloatVal ?? defaultValue;

    /// <summary>Rounded down.</summary>
    public int GetInt(ConstantEnums key, int defaultValue = 0) => GetConstant(key) is { } record ? (int)MathF.Floor(record.FloatVal) : defaultValue;

    /// <summary>Rounded to the nearest, halves to the even one.</summary>
    public long GetLong(ConstantEnums key, long defaultValue = 0) => GetConstant(key) is { } record ? (long)Math.Round((double)record.FloatVal) : defaultValue;

    /// <summary>The <see cref="ItemRarity"/> that an amount of gold counts as.</summary>
    public int GetGachaGoldRarity(long gold) => Math.Max(0, Array.IndexOf(gachaGoldRefs ??= List<long>(ConstantEnums.GachaGoldReferences), gold));

    /// <inheritdoc cref="GetGachaGoldRarity"/>
    public int GetGachaVoraRarity(long vora) => Math.Max(0, Array.IndexOf(gachaVoraRefs ??= List<long>(ConstantEnums.GachaVoraReferences), vora));

    /// <summary>Whether the money is enough to sit down at a table, or to open one, and how much that takes.</summary>
    public bool CheckGoldJoinMatch(GameMode mode, long currentGold, long betGold, out long minVal)
    {
        minVal = betGold * GetInt(mode switch
        {
            GameMode.Basic or GameMode.NhatAnTat => ConstantEnums.MIN_USER_GOLD_MUL_NORMAL,
            GameMode.CardCount => ConstantEnums.MIN_USER_GOLD_MUL_CARDCOUNT,
            _ => ConstantEnums.MIN_USER_GOLD_MUL_SOLO,
        });
        return currentGold >= minVal;
    }

    /// <summary>Whether a category of Tien Len tables is open.</summary>
    public bool CheckTLMN2Impl(string? category) => category switch
    {
        "casual" => IsOn(ConstantEnums.TLMN2_Casual_Impl),
        "nhatantat" => IsOn(ConstantEnums.TLMN2_NhatAnTat_Impl),
        "demla" => IsOn(ConstantEnums.TLMN2_DemLa_Impl),
        "satphat" => IsOn(ConstantEnums.TLMN2_SatPhat_Impl),
        "ranked" => IsOn(ConstantEnums.TLMN2_Ranked_Impl),
        _ => false,
    };

    /// <summary>The amounts of gold that can be changed into silver.</summary>
    public long[] GetRangeToSilverRanges() => goldToSilverRanges ??= List<long>(ConstantEnums.GoldToSilverRanges);

    /// <summary>The bets at tables among friends.</summary>
    public long[] GetFriendModeSilverRanges() => friendModeSilverRanges ??= List<long>(ConstantEnums.FriendModeSilverRanges);

    /// <summary>How long people who leave matches wait for the next one: milliseconds, longer each time.</summary>
    public int[] GetBlockSpamTimeoutInSec() =>
        blockSpamTimeoutInSec ??= [.. List<int>(ConstantEnums.BlockSpamTimeoutInSec).Select(static seconds => seconds * 1000)];

    /// <param name="key">An <see cref="AdTicketType"/>.</param>
    public bool IsAdsImplemented(string? key) =>
        !string.IsNullOrEmpty(key) && (implementedAds ??= [.. GetString(ConstantEnums.ImplementedAds).SplitTexts()]).Contains(key);

    /// <summary>Whether an item is a box that only holds others.</summary>
    public bool IsBoxItemId(int id) => (boxesIds ??= [.. List<int>(ConstantEnums.BoxIds)]).Contains(id);

    T[] List<T>(ConstantEnums key) where T : struct, System.Numerics.INumber<T> => GetString(key).SplitNumbers<T>();

    internal bool IsOn(ConstantEnums key) => GetInt(key) == 1;

    protected override void DropLookups()
    {
        Map.Drop();
        gachaGoldRefs = gachaVoraRefs = goldToSilverRanges = friendModeSilverRanges = null;
        blockSpamTimeoutInSec = null;
        implementedAds = null;
        boxesIds = null;
    }
}

public sealed class ConfigConstantsRecord : CsvConfigRow
{
    /// <summary><see cref="ConstantEnums.Empty"/> for a name that this version does not know.</summary>
    [Column(0)] public ConstantEnums EnumName;
    [Column(1)] public float FloatVal;
    [Column(2)] public string StringVal = "";
}
