namespace Tolvix.Game;

/// <summary>The root of the scene in which a recorded match is shown.</summary>
public sealed class TLMN2GameSceneComponents_Replay : TLMN2GameSceneComponents
{
    public override bool CanThrowItems => false;

    public override ITLMN2Data GetTLMN2Data() => TLMN2ReplayData.I;
}
