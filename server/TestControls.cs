namespace Tolvix.Server;

/// <summary>What tests may do to a server that was started for them.</summary>
public sealed class TestControls
{
    readonly ServerClock clock;
    readonly Ledger ledger;

    internal Ledger Ledger => ledger;

    internal TestControls(ServerClock clock, Ledger ledger, Faults faults)
    {
        this.clock = clock;
        this.ledger = ledger;
        Faults = faults;
    }

    public Faults Faults { get; }

    /// <summary>For what is allowed so often in so much time: a slow machine needs more of it. <see cref="MoveClock"/> still works.</summary>
    public void StopClock() => clock.Stop();

    public DateTimeOffset Now => clock.UtcNow;

    public void MoveClock(TimeSpan by) => clock.Move(by);

    /// <summary>Cuts a player's lobby connection as a lost network would.</summary>
    public void DropLobby(string player) => ledger.Do(work => work.Lines.Of(player)?.Link.Drop());

    public void Give(string player, int item, long quantity) => ledger.Do(work => Items.Give(work, player, item, quantity));

    public void AddExp(string player, long exp) => ledger.Do(work => Levels.AddExp(work, player, exp));

    /// <summary>As if a ranked match had ended.</summary>
    public void PlayRanked(string player, int points) => ledger.Do(work => Ranked.Played(work, player, points));

    /// <summary>As if matches of Tien Len had ended.</summary>
    public void PlayMatches(string player, int victories, int losses = 0) => ledger.Do(work =>
    {
        for (var i = 0; i < victories + losses; i++)
        {
            if (i < victories) Deeds.Count(work, player, Deed.Win);
            Deeds.Played(work, player, i < victories);
        }
    });

    /// <param name="type">A <see cref="UserBanCode"/>.</param>
    public void Ban(string player, string type, TimeSpan length, string reason = "") =>
        ledger.Do(work => Bans.Set(work, player, new UserBan { type = type, reason = reason, toTime = work.Now + (long)length.TotalMilliseconds }));

    public void MakeStaff(string player) => ledger.Do(work => work.Db.Run($"update player set staff = 1 where id = {player}"));
}
