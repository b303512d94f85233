namespace Tolvix.Game;

/// <summary>An invitation to a friends' table, as it travels in a direct message. It lets the guest in, so it carries the password.</summary>
public sealed class FriendGameInvitation
{
    public string? senderName;
    public CompetitiveType competitive;
    public string? gameplay;
    public GameMode mode;
    public SmBetCurrency? bet;
    public float rate;
    public string? tournamentId;
    public string? matchId;
    public string? password;

    public static FriendGameInvitation To(ITLMN2TableData table) => new()
    {
        senderName = AccountData.I.DisplayName,
        gameplay = "tlmn2",
        mode = TLMN2Utils.ToLegacy_GameMode(table.Settings.Mode),
        bet = new() { silver = table.Settings.BetAmount.GetQuantity() },
        rate = 1,
        tournamentId = "n/a",
        matchId = table.Id,
        password = table.Settings.Password,
    };
}
