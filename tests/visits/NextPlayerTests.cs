/*
 * Checks what is left of one account when another signs in on the same computer, after a logout or
 * after being pushed out by a second session. That second session is a TestPlayer with the same
 * device id, so for a guest it is the same account. The first test gathers the texts of all labels
 * and inputs, closed screens included, after LookAround has opened the screens once for each
 * account. The other two answer the dialog that follows the second connection and then sign in
 * another way.
 */
namespace Tolvix.Tests;

/// <summary>Two people who share a computer.</summary>
public sealed class NextPlayerTests : ProgramTest
{
    const string Feeling = "vui như Tết";

    [Fact]
    public void Whoever_signs_in_next_finds_nothing_of_the_one_before()
    {
        Launch();
        EnterWithGoogle("Lan");
        var first = AccountData.I.Me!.shortId.Value!;
        Wait(AccountData.I.UpdateEmojiAsync(Feeling));
        LookAround();
        // These two checks give the last one its worth: they prove that the screens visited do
        // show the id and the mood, so their absence later means that they were cleared.
        Assert.Contains(Texts(), text => text.Contains(first));
        Assert.Contains(Texts(), text => text.Contains(Feeling));

        Do("@[Button] Setting");
        Do("@[Button] Logout");
        Do("Yes");
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Google");
        Write("NewName", "Minh");
        ReturnToLobby();
        LookAround();
        Assert.Contains(Texts(), static text => text.Contains(AccountData.I.Me!.shortId.Value!));
        Assert.DoesNotContain(Texts(), text => text.Contains(first) || text.Contains(Feeling));
    }

    [Theory]
    [InlineData("TienLen")]
    [InlineData("XiDach")]
    public void Who_is_signed_in_elsewhere_leaves_the_table_and_the_computer_to_the_next_one(string game)
    {
        Launch();
        EnterAsGuest();
        var player = AccountData.I.UserId;
        Do(game);
        Do("@[Button] Play");
        Live(() => Utils.IsInGame() && Sees("@[Button] Exit"));
        var elsewhere = Run(() => TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId));
        // The device id alone leads to the same guest, so the connection below competes with the
        // program's own.
        Assert.Equal(player, elsewhere.Id);
        Run(() => elsewhere.Connect());
        Do("NegativeCustom");

        Do("@[Button] Google");
        Write("NewName", "Minh");
        ReturnToLobby();
        Assert.NotEqual(player, AccountData.I.UserId);
        // Two seconds in which a late return to the old table would show itself.
        Play(2);
        Assert.False(Utils.IsInGame());
        Do("@[Button] QuickPlay");
        Live(() => Utils.IsInGame() && Sees("@[Button] Exit"));
    }

    [Fact]
    public void Who_goes_on_elsewhere_with_a_linked_account_leaves_no_way_into_it()
    {
        Launch();
        EnterWithGoogle("Lan");
        var player = AccountData.I.UserId;
        // The same device id as the program's, used while it is signed in with Google. The device
        // sign-in below must nevertheless open another account.
        var elsewhere = Run(() => TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId));
        Run(() => elsewhere.Connect());
        Do("NegativeCustom");
        Do("@[Button] Device");
        ReturnToLobby();
        Assert.NotEqual(player, AccountData.I.UserId);
    }

    /// <summary>
    /// A failed or cancelled task also counts as completed, so success shows only in what is
    /// checked afterwards.
    /// </summary>
    void Wait(Task work) => Live(() => work.IsCompleted);

    /// <summary>Opens every screen that a player can open from the lobby.</summary>
    void LookAround()
    {
        // Show finds a screen by its type name. A screen may open others above itself, so
        // everything on top is hidden before the next one is shown.
        foreach (var screen in (string[])[nameof(ProfileController), nameof(UpdateProfileController), nameof(UpdateDisplayNameController), nameof(UpdateEmojiStatusController), nameof(ReferralRewardController), nameof(MailController), nameof(RankController), nameof(ProfileMatchHistory), nameof(QuestController)])
        {
            UIManager.I!.Show(screen);
            Rest();
            Play(0.5);
            Rest();
            while (UIManager.I.GetTopController() is { } top) UIManager.I.Hide(top);
        }
    }

    /// <summary>Closed screens included.</summary>
    IEnumerable<string> Texts() => World.Roots.SelectMany(static root => root.GetAllInChildren<Label>(true)).Select(static label => label.Text)
        .Concat(World.Roots.SelectMany(static root => root.GetAllInChildren<TextInput>(true)).Select(static input => input.Text));
}
