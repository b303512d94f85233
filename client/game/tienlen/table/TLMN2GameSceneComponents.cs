using System.Collections;
namespace Vostrel.Game;

/// <summary>
/// The root of a table's scene. It holds what the scene's views share, and leads them to the match client that feeds them.
/// </summary>
public class TLMN2GameSceneComponents : UIResolver, ITableTalk
{
    /// <summary>The table that is open now.</summary>
    public static TLMN2GameSceneComponents? I { get; internal set; }

    /// <summary>The match client of the open table; null when there is none.</summary>
    public static ITLMN2Data? TLMN2 => I.Exists() ? I.GetTLMN2Data() : null;

    [UIOutlet("Table")] public TLMN2Table Table { get; set; } = null!;

    [UIOutlet("DropItem")] public DropItemVFX DropItemVFX { get; set; } = null!;

    [UIOutlet("Pool")] public GamePool GamePool { get; set; } = null!;

    [UIOutlet("Flights")] public InGameItemFlyVFXConfig InGameItemFlyVFXConfig { get; set; } = null!;

    [UIOutlet("Me")] public TLMN2MyPlayerView MyPlayerView { get; set; } = null!;

    [UIOutlet("StartCountdown")] public VFXStartGameCountdown VFXStartGameCountdown { get; set; } = null!;

    public TLMN2TableView TableView => Table.View;

    public bool CanPlayEmoji => GetTLMN2Data().Data is { Settings.IsReplay: false } && CanThrowItems;

    public bool CanThrowItems => GetTLMN2Data().Data?.MainPlayer is { IsGuest: false, IsWaiting: false };

    public virtual ITLMN2Data GetTLMN2Data() => TLMN2Data.I;

    /// <summary>Prepares the pools and effects of this scene, all at the same time.</summary>
    public IEnumerator Load()
    {
        var steps = Host.GetAllInChildren<LoadingStepComponent>(true).ConvertAll(static step => ActionRoutine.Start(step.Run));
        foreach (var step in steps)
        {
            yield return step;
            if (!step.IsSuccess) Log.Error($"A part of the table was not loaded: {step.Message}");
        }
    }
}
