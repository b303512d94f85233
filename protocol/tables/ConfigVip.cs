namespace Tolvix.Protocol;

/// <summary>The VIP tiers, the lowest first.</summary>
public sealed class ConfigVip() : CsvConfigBase<ConfigVipRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true)
{
    public ConfigMap<int, ConfigVip, ConfigVipRecord> Map => field ??= new(this, static record => record.Id);

    protected override void DropLookups() => Map.Drop();
}

public sealed class ConfigVipRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public long FromScore;
    [Column(2)] public long ToScore;
    [Column(3)] public float ShopGoldPackageMul;
    [Column(4)] public bool TextEffect;
    [Column(5)] public bool ShopVip;

    /// <summary>How much gold its members find in what is sold with so much.</summary>
    public long GoldSold(long gold) => (long)Math.Round(gold * (double)ShopGoldPackageMul);
}
