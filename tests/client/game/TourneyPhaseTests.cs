/*
 * Checks which offer the tournament button makes for a moment and a participation, and whether it
 * can be pressed. The cases stand on either side of the phase limits, since a limit belongs to the
 * phase it opens. An active player may play until the end at 300, past both door times, and is
 * offered nothing before 200 or from 300 on.
 */
namespace Tolvix.Tests;

public sealed class TourneyPhaseTests
{
    /// <summary>Seconds: registration from 100, play from 200, doors until 220, back until 250, end at 300. Each phase begins with its time.</summary>
    [Theory]
    [InlineData(99.999, "not_joined", "WaitRegister", false)]
    [InlineData(100, "not_joined", "Register", true)]
    [InlineData(199.999, "registered", "Registered", false)]
    [InlineData(199.999, "active", null, false)]
    [InlineData(200, "not_joined", "NotRegisterPlayingTime", false)]
    [InlineData(219.999, "registered", "PlayGame", true)]
    [InlineData(220, "registered", "NotCheckInPlayingTime", false)]
    [InlineData(299.999, "active", "PlayGame", true)]
    [InlineData(249.999, "eliminated", "Rejoin", true)]
    [InlineData(250, "eliminated", "Eliminated", false)]
    [InlineData(300, "active", null, false)]
    public void The_button_offers_what_the_server_accepts(double second, string participation, string? offer, bool canPress)
    {
        var tourney = new Tourney(new()
        {
            participation = participation, register_timestamp = 100, start_timestamp = 200, prevent_join_timestamp = 220, prevent_rejoin_timestamp = 250, end_timestamp = 300,
        });
        // The tourney holds seconds but the offer takes milliseconds: 200 becomes 200000, and
        // 199.999 falls just short of it.
        Assert.Equal((offer, canPress), TournamentDetailsController.Offer(tourney, (long)(second * 1000)));
    }
}
