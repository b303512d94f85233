namespace Vostrel.Game;

/// <summary>What travels over the Tien Len socket. Seats count from 1.</summary>
public static class TLMN2Modals
{
    public sealed class PlayerData
    {
        public string? id;

        /// <summary>"guest", "waiting" or "playing".</summary>
        public string? status;
    }

    public sealed class RoundData
    {
        public string? lastPlayerId;
    }

    public sealed class TableData
    {
        public string? id;

        /// <summary>"initial", "waiting_to_start", "starting", "playing" or "ended".</summary>
        public string? state;

        /// <summary>By seat.</summary>
        public Dictionary<int, PlayerData>? players;

        public RoundData? round;
    }

    public class TableInfo : ITLMN2TableInfo
    {
        public TableData? table;

        public bool CanResume() =>
            table is { state: "playing", round: not null, players: { } players }
            && players.Values.FirstOrDefault(static player => player.id == AccountData.I.UserId) is { status: "playing" };
    }
}
