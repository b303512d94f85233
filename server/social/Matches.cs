namespace Tolvix.Server;

/// <summary>Recorded matches. Until tables are played here, nobody has any.</summary>
static class Matches
{
    public static MatchHighlightConfigItem[] Places(Work work, MatchHighlightConfigRequest _) =>
    [
        new() { vip_level = 0, limit = 2 }, new() { vip_level = 2, limit = 3 },
        new() { vip_level = 4, limit = 4 }, new() { vip_level = 6, limit = 6 },
    ];

    public static MatchHistoryResponse[] History(Work work, MatchHistoryRequest _) => [];

    public static Dictionary<string, MatchHighlightResponse> Highlights(Work work, MatchHighlightRequest _) => [];
}
