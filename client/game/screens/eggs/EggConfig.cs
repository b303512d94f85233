namespace Tolvix.Game;

/// <summary>What the eggs of one screen play, and when. Times are seconds.</summary>
public sealed class EggConfig : Component
{
    public string Anim_APPEAR { get; set; } = "appear";
    public string Anim_DISAPPEAR { get; set; } = "dissapear";
    public string Anim_HOLD { get; set; } = "hold";
    public string Anim_OPEN { get; set; } = "open";
    public string Anim_SELECT { get; set; } = "select";
    public string Anim_SLEEP { get; set; } = "sleep";
    public string Anim_FOOTER { get; set; } = "footer";
    public string anim_FOOTER_APPEAR { get; set; } = "footer_appear";
    public string Footer_Gray { get; set; } = "Foot/FootGray";
    public string Footer_Green { get; set; } = "Foot/FootGreen";
    public string Footer_Blue { get; set; } = "Foot/FootBlue";
    public string Footer_Purple { get; set; } = "Foot/FootPurple";
    public string Footer_Orange { get; set; } = "Foot/Footspecial";

    /// <summary>From a slot's opening to its prize.</summary>
    public float timeDelayShowItem { get; set; } = 0.5f;

    /// <summary>How long a prize shows that nobody got.</summary>
    public float timeShowMissingItem { get; set; } = 1;

    /// <summary>From the beginning of the effect to the opening.</summary>
    public float timeDelayBreakVFX { get; set; } = 0.5f;

    public float timeDelayShowRaycast { get; set; } = 0.3f;

    /// <summary>From the opening to the prize; the sounds count from there, too.</summary>
    public float timeDelayAppearVFX { get; set; } = 0.5f;

    public float timeDelayBreakSound { get; set; } = 1;
    public float timeDelayAppearItemSound { get; set; } = 2.5f;

    /// <summary>How long a prize shows that isn't claimed by a press.</summary>
    public float timeDelayNextBreak { get; set; } = 1;

    public SoundNames SoundGray { get; set; } = SoundNames.EggItemRarityGray;
    public SoundNames SoundGreen { get; set; } = SoundNames.EggItemRarityGreen;
    public SoundNames SoundBlue { get; set; } = SoundNames.EggItemRarityBlue;
    public SoundNames SoundPurple { get; set; } = SoundNames.EggItemRarityPurple;
    public SoundNames SoundOrgange { get; set; } = SoundNames.EggItemRarityOrange;

    /// <summary>The light below a prize.</summary>
    public string GetFooterSkin(EggRewardItem prize) => RarityOf(prize) switch
    {
        ItemRarity.Green => Footer_Green,
        ItemRarity.Blue => Footer_Blue,
        ItemRarity.Purple => Footer_Purple,
        ItemRarity.Orange => Footer_Orange,
        _ => Footer_Gray,
    };

    public SoundNames GetSoundByRarity(EggRewardItem prize) => RarityOf(prize) switch
    {
        ItemRarity.Green => SoundGreen,
        ItemRarity.Blue => SoundBlue,
        ItemRarity.Purple => SoundPurple,
        ItemRarity.Orange => SoundOrgange,
        _ => SoundGray,
    };

    static ItemRarity RarityOf(EggRewardItem prize) =>
        prize.GetItemRarity() ?? VisualConst.I?.GetItemRarity(prize.id, prize.quantity) ?? ItemRarity.Gray;
}
