/*
 * Covers the tools reserved for staff: choosing the cards that are dealt, for both games, and
 * silencing a player. Staff are named to the server by short id, which needs a restart, or made so
 * while it runs by MakeStaff. The chosen cards are read back from the preferences by Chosen and
 * compared with what the table has dealt. The first test tries the same screen as an ordinary
 * guest beforehand and must get no table.
 */
namespace Tolvix.Tests;

/// <summary>Somebody who chooses the cards before playing.</summary>
public sealed class StaffToolsTests : TableVisitTest
{
    [Fact]
    public void Only_staff_play_the_hands_that_they_have_chosen()
    {
        Launch();
        EnterAsGuest();
        UIManager.I!.Show<CheatController>();
        Drag("415", "BL");
        Drag("103", "BL");
        Click("103");
        Drag("414", "BR");
        Click("Random");
        Do("Play");
        Do("Ok");
        Assert.Null(TLMN2Data.I.Data);
        Do("@[Button] Close");
        Do("@[Button] Setting");
        Live(() => Sees("@[Button] Logout"));
        Assert.False(Sees("StaffTools"));

        var player = AccountData.I.Me!.shortId.Value;
        // The program ends before the server restarts with its new list of staff; ReturnToLobby
        // then comes back to the same account.
        EndProgram();
        Server.Staff = [player!];
        Run(Server.Restart);
        Launch();
        ReturnToLobby();
        Do("@[Button] Setting");
        Do("StaffTools");
        Do("Console");
        Do("@[Button] Close");
        Do("StaffTools");
        Do("Sheets");
        Do("Play");
        Live(() => TLMN2Data.I.Data?.GetPlayers().Count() == 4);
        Do("@[Button] Start");
        Hurry(static () => TLMN2Data.I.Data!.GetPlayerById(AccountData.I.UserId) is { Cards.Length: 13 });
        var mine = Chosen("PLAYER_CHEAT_CARDS");
        // Card 415 was the first one dropped on this seat and must still lead the sheet after
        // Random.
        Assert.Equal(415, mine[0]);
        // Sorted on both sides, because the hand may be arranged differently from the sheet.
        Assert.Equal(mine.Order(), TLMN2Data.I.Data!.GetPlayerById(AccountData.I.UserId)!.Cards.Select(static card => card.LegacyId).Order());
    }

    [Fact]
    public void A_xi_dach_sheet_is_dealt_too()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.MakeStaff(AccountData.I.UserId);
        UIManager.I!.Show<XDCheatController>();
        Do("Random");
        Do("Play");
        Hurry(static () => XDData.I!.Data?.GetMainPlayer() is { Cards.Count: >= 2 });
        // Only the first two are compared, as the wait above also accepts a hand that has already
        // grown.
        Assert.Equal(Chosen("PLAYER_CHEAT_CARDS_XD").Take(2), XDData.I!.Data!.GetMainPlayer()!.Cards!.Take(2).Select(static card => card.Identify));
    }

    [Fact]
    public void Who_is_rude_is_silenced_from_the_profile_and_may_talk_again()
    {
        // Signed in on the program's device id, so EnterAsGuest later opens this account with its
        // staff rights.
        var staff = Run(() => TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId));
        Server.Staff = [Run(() => staff.Ask(new MeRequest())).shortId!];
        Run(Server.Restart);
        var rude = Run(Server.Guest);
        Launch();
        EnterAsGuest();
        PublicProfileController.ShowPublicProfile(new(rude.Id));
        Do("@[Button] Admin");
        Await("No bans.");
        Fill("Reason", "Rude");
        Do("@[Button] Apply");
        Live(() => !Read().Contains("No bans."));
        Assert.Equal("Rude", Bans()[UserBanCode.SEND_CHAT].reason);
        // Picks the second action without telling the listeners; Apply then lifts the ban.
        See("Action").Get<Dropdown>()!.SetWithoutNotify(1);
        Do("@[Button] Apply");
        Await("No bans.");
        Assert.Empty(Bans());

        // Asked of the server as the silenced player each time, so it shows the ban as it reaches
        // that player.
        Dictionary<string, UserBan> Bans() => Run(() => rude.Ask(new MeRequest())).metadata!.banInfo!;
    }

    /// <summary>What the first seat gets.</summary>
    static int[] Chosen(string key) => [.. WireJson.Read<CheatData>(Preferences.GetString(key))!.tables[0][0].Select(static card => Card.GetCardId(card[0], card[1]))];

    /// <summary>
    /// Every stage gets its own frame: button down on the card, pointer moved with the button held,
    /// release over the seat. Changed all within one step, these would never be seen as a drag.
    /// </summary>
    void Drag(string card, string seat)
    {
        Play(0.5);
        World.Input.Pointer = See(card).Rect.Position;
        World.Input.Buttons = PointerButtons.Left;
        World.Step();
        World.Input.Pointer = See(seat).Rect.ToWorld(Vector2.Zero);
        World.Step();
        World.Step();
        World.Input.Buttons = PointerButtons.None;
        World.Step();
    }
}
