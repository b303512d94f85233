namespace Tolvix.Game;

/// <summary>The words that pop up over a seat. Their numbers never change.</summary>
public enum VFXTexts
{
    Locked, Pass, Ready, Waiting, AutoWin, First, Second, Third, Last, ThreePairs, FourPairs, FourSame, PairHeo, ThreeHeo,
    BetWaiting, BetDone, BetAllIn, BetTheoCuoc, BetBoCuoc, BetCuoc, BetRaise, DoubleAces, Blackjack, Charlie, Bust, Win,
    Lost, Draw, XiDach_EndTurn, WinAll, LostAll, BeDealer, DealerTurn, HuongSai, KhongTheBatBai, ChopHeo,
}

/// <summary>The amounts that pop up there: what grew or shrank. Their numbers never change.</summary>
public enum VFXTmpText { GoldInc, GoldDes, GemInc, GemDes, TolvineInc, TolvineDes, EloInc, EloDes, ExpInc, ExpDes }
