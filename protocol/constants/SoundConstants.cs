/*
 * Names the game's sounds as an enum and the phases at which they are loaded as strings. The two
 * are independent here: nothing in these types ties a sound to a phase, so a new member in one
 * needs no counterpart in the other to compile.
 */
namespace Tolvix.Protocol;

/// <summary>
/// Values are implicit and count up from None = 0, so MusicLobby is 1 and MusicGame is 2. A member
/// put in the middle or removed shifts the number of each one after it, which matters wherever a
/// number is stored; a new one at the end moves nothing.
/// </summary>
public enum SoundNames
{
    /// <summary>
    /// None is 0, so it is what an unset SoundNames field holds.
    /// </summary>
    None, MusicLobby, MusicGame, MusicOpenEgg, ShuffleCards, ChoseCard, DealCards, Winning, Losing, ButtonClick,
    Countdown, ClaimAchievement, TakeScreenshot, HitKnifeswoosh, HitSplatsquirt, HitBoom, HitKiss, HitBongBong, PopSFX,
    CollectingCoins, WrongMove, HitVoTay, BeginTurn, RankUp, RankDown, WinImmediatly, HitTrash, PairOfHEO, TrippleOfHEO,
    EggDrop, ChangeEgg, OpenEggToCoin, OpenEggReceiveItems, SetFourSame, SetThreePairs, SetFourPairs, PlayerIngoreTurn,
    CardsHitTable, HurryUp, Impatient, Kiss_1, Sad, SmileLOL, SmileSinister, Surprise, TauntClaps, Victory, HitSlipper,
    Hitpop, HitFlower, HitEgg, HitBall, HitCorn, IgnoreTurn, RankBgMusic, EggAppear, EggSelect, EggBreak, EggItemAppear,
    EggDisspear, EggItemRarityGray, EggItemRarityGreen, EggItemRarityBlue, EggItemRarityPurple, EggItemRarityOrange,
    ClaimAnyGift, LuckyWheelBg, LuckyWheelSpin, LuckyWheelWin, LuckyWheelAppear, SummerPackAppear, SoundDynamic1,
    SoundDynamic2, SoundDynamic3, SoundDynamic4, SoundDynamic5, SoundClockAppear, SoundClockNormal, SoundClockRush,
    SoundClickEnd, SoundSoloBg, SoundBetPassive, SoundBetActiveToPool, SoundBetActiveInc, SoundBetAllIn, SoundSoloVs,
    SoundWinGiveUp, SoundBetGiveUp, SoundBetMeStarting, SoundSliderCheckPoint, LevelUp, DealOneCard, CoinCollecting,
    XiDachWinSpecial, XiDachWinNormal, XiDachLost, XiDachBust, XiDachIgnoreTurn, XiDachBeginTurn, XiDachSeeHand,
    XiDachDraw, XiDachMusic, XiDachRotateBottle, XiDachStopBottle, XiDachCharlie, XiDachBlackjack, XiDachDoubleAces,
    XiDachSoundBet, ButtonClick_2, TLOnePig, TLShortChain, TLLongChain, TLXaoBai, TLDrop1, TLDrop2, TLDrop3, TLPlay1,
    TLPlay2, TLPlay3, TLPlay4, ShuffleCardsVFX,
}

/// <summary>When a sound is loaded.</summary>
public static class SoundPhase
{
    /// <summary>
    /// With nameof the value equals the identifier, so renaming a constant also changes the string
    /// that lookups compare.
    /// </summary>
    public const string Default = nameof(Default);
    public const string TLMN = nameof(TLMN);
    public const string XiDach = nameof(XiDach);
    public const string Background = nameof(Background);
    public const string GameScene = nameof(GameScene);
    public const string LuckyWheel = nameof(LuckyWheel);
    public const string Gacha = nameof(Gacha);
}
