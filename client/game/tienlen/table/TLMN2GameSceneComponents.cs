namespace Tolvix.Game;

/// <summary>The root of a Tien Len table's scene, which leads its views to the match client that feeds them.</summary>
public class TLMN2GameSceneComponents : TableSceneComponents
{
    /// <summary>The table that is open now.</summary>
    public static TLMN2GameSceneComponents? I { get; internal set; }

    /// <summary>The match client of the open table; null when there is none.</summary>
    public static ITLMN2Data? TLMN2 => I.Exists() ? I.GetTLMN2Data() : null;

    /// <summary>The table that is seen. After a lost connection that is the old one until the new one has come.</summary>
    public static ITLMN2TableData? Shown => TLMN2?.Data ?? TLMN2?.PrevData;

    [UIOutlet("Table")] public TLMN2Table Table { get; set; } = null!;

    [UIOutlet("DropItem")] public DropItemVFX DropItemVFX { get; set; } = null!;

    [UIOutlet("Me")] public TLMN2MyPlayerView MyPlayerView { get; set; } = null!;

    [UIOutlet("StartCountdown")] public VFXStartGameCountdown VFXStartGameCountdown { get; set; } = null!;

    public TLMN2TableView TableView => Table.View;

    public override bool CanPlayEmoji => GetTLMN2Data().Data is { Settings.IsReplay: false } && CanThrowItems;

    public override bool CanThrowItems => GetTLMN2Data().Data?.MainPlayer is { IsGuest: false, IsWaiting: false };

    public virtual ITLMN2Data GetTLMN2Data() => TLMN2Data.I;

    public override void SendChat(string chatType, string content)
    {
        if (CanPlayEmoji) GetTLMN2Data().SendChat(chatType, content);
    }
}
