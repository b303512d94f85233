/*
 * Drives a test server through its API the way players' devices do, from first sign-in and linked
 * accounts to names, money, bans and maintenance. Each test starts its own server and takes
 * visitors or signed-in guests from it; Ask expects an answer, while Refused returns the code of a
 * rejection. A name given as second argument to Ask is reused when the same request is sent again,
 * which is how repeats are tested. Tests that read the files on disk dispose server.Local first,
 * and Code may be called only after a request that sends a mail.
 */
using System.Text.RegularExpressions;
using Tolvix.Server;

namespace Tolvix.Tests;

public sealed class AccountTests
{
    [Fact]
    public async Task A_new_guest_is_dressed_has_money_and_a_letter_and_is_known_again_after_a_restart()
    {
        await using var server = await TestServer.Start();
        var guest = server.Visitor();
        // With create false an unknown device is turned away instead of getting an account, so the
        // sign-in below is what makes the guest.
        Assert.Equal("api.auth.device.unknown", await guest.Refused(new LoginDeviceRequest { deviceId = guest.Device, create = false }));

        await guest.SignIn(new LoginDeviceRequest { deviceId = guest.Device });
        var me = await guest.Ask(new MeRequest());
        Assert.Equal(7, me.metadata!.skinIds!.Length);
        Assert.True(me.wallet!.gold > 0 && me.wallet.silver > 0);
        Assert.Single((await guest.Ask(new MailsGetRequest { limit = 10, sort = "createTime:desc" })).items!);

        await server.Restart();
        // Asked before signing in again, so the token from before the restart has to hold.
        Assert.Equal(guest.Id, (await guest.Ask(new MeRequest())).id);
        await guest.SignIn(new LoginDeviceRequest { deviceId = guest.Device, create = false });
        Assert.Equal(me.id, guest.Id);

        await using var chat = await guest.Connect();
        await using var table = await guest.Connect("/tienlen");
        // Logging out closes both sockets, ends the token and also forgets the device, which gets
        // the same code at the end as before its first sign-in.
        await guest.Ask(new LogoutRequest { deviceId = guest.Device }, "out");
        await Task.WhenAll(chat.Closed, table.Closed);
        Assert.Equal(ApiCode.TokenExpired, await guest.Refused(new MeRequest()));
        Assert.Equal("api.auth.device.unknown", await guest.Refused(new LoginDeviceRequest { deviceId = guest.Device, create = false }));
    }

    [Fact]
    public async Task An_own_account_is_linked_with_a_code_and_opened_from_another_device_even_after_a_new_password()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var request = new VostrelLinkRequest { username = "linh", password = "secret1", email = "linh@example.org" };
        var link = await guest.Ask(request);
        // One wrong code doesn't spend the link: the same id is confirmed with the mailed code
        // right after.
        Assert.Equal("api.auth.vostrel.otp.wrong", await guest.Refused(new VostrelLinkOTPConfirmationRequest { id = link.id, token = "x" }));
        await guest.Ask(new VostrelLinkOTPConfirmationRequest { id = link.id, token = Code(server) });
        Assert.Equal(["device", "vostrel"], (await guest.Ask(new MeRequest())).providers!);
        Assert.Equal("api.auth.vostrel.username.taken", await (await server.Guest()).Refused(request));

        var elsewhere = server.Visitor();
        // Sent twice: secret2 is wrong here, but becomes the password further down, and then the
        // same request signs in.
        var wrong = new LoginVostrelRequest { username = "linh", password = "secret2", deviceId = elsewhere.Device };
        Assert.Equal("api.auth.vostrel.password.wrong", await elsewhere.Refused(wrong));

        var reset = await elsewhere.Ask(new VostrelForgotPasswordRequest { email = "linh@example.org" });
        // Five wrong guesses use the reset up, so the mailed code is refused after them. A guess
        // of three digits can't match by chance, as Code looks for six.
        for (var guess = 0; guess < 5; guess++) await elsewhere.Refused(new VostrelResetOTPConfirmationRequest { id = reset.id, token = "000" });
        Assert.Equal("api.auth.vostrel.otp.expired", await elsewhere.Refused(new VostrelResetOTPConfirmationRequest { id = reset.id, token = Code(server) }));

        // New codes bring no new tries, but another day does.
        while (await elsewhere.Send(new VostrelForgotPasswordRequest { email = "LINH@example.org" }) is var code && (string?)code["code"] == ApiCode.Success)
            for (var guess = 0; guess < 5; guess++) await elsewhere.Refused(new VostrelResetOTPConfirmationRequest { id = (string)code["data"]!["id"]!, token = "000" });
        // The loop above ends with the first request for a code that is refused, having spent each
        // granted code on five wrong guesses. The address in capitals counts as the same one.
        // Without such a limit the loop would not end.
        server.Tests.MoveClock(TimeSpan.FromDays(1));

        await using var thief = await guest.Connect();
        reset = await elsewhere.Ask(new VostrelForgotPasswordRequest { email = "linh@example.org" });
        // Confirming doesn't use the code up, as the update sends the same id and the same code
        // once more.
        await elsewhere.Ask(new VostrelResetOTPConfirmationRequest { id = reset.id, token = Code(server) });
        await elsewhere.Ask(new VostrelUpdatePasswordRequest { id = reset.id, token = Code(server), password = "secret2" });
        // The new password closes the open socket, ends the guest's token and unlinks the old
        // device, so that neither a kept connection nor a known device leads back in.
        await thief.Closed;
        Assert.Equal(ApiCode.TokenExpired, await guest.Refused(new MeRequest()));
        Assert.Equal("api.auth.device.unknown", await guest.Refused(new LoginDeviceRequest { deviceId = guest.Device, create = false }));
        await elsewhere.SignIn(wrong);
        Assert.Equal(guest.Id, elsewhere.Id);

        // From now on this device alone opens the account.
        await elsewhere.SignIn(new LoginDeviceRequest { deviceId = elsewhere.Device, create = false });
        Assert.Equal(guest.Id, elsewhere.Id);
    }

    [Fact]
    public async Task The_file_and_the_kept_answers_sign_nobody_in()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var again = new LoginDeviceRequest { deviceId = guest.Device };
        // Both requests carry the name "one", yet the tokens have to differ: the answer to a
        // sign-in is not repeated from a kept copy as other answers are.
        var tokens = new[] { await guest.Ask(again, "one"), await guest.Ask(again, "one") }.Select(answer => answer.accessToken!).ToArray();
        Assert.NotEqual(tokens[0], tokens[1]);
        await server.Local.DisposeAsync();
        foreach (var file in Directory.GetFiles(server.Folder))
        {
            // Latin-1 turns each byte into one character, so plain ASCII secrets can be searched
            // for in binary files too.
            var text = System.Text.Encoding.Latin1.GetString(await File.ReadAllBytesAsync(file));
            Assert.All([guest.Device, guest.Token!, .. tokens], secret => Assert.DoesNotContain(secret, text));
        }
    }

    [Fact]
    public async Task Deleting_an_account_takes_its_words_along_and_succeeds_even_when_the_answer_was_lost()
    {
        await using var server = await TestServer.Start();
        var (guest, other) = (await server.Guest(), await server.Guest());
        await using var socket = await guest.Connect();
        await using var reader = await other.Connect();
        var room = new { type = "room", targetId = "GLOBAL_test" };
        await socket.Ask("chat.join", room);
        await reader.Ask("chat.join", room);
        await socket.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "still here" } });

        // Five others write to the guest directly. Their words are in channels shared with him,
        // and the count at the end demands that these go as well.
        for (var i = 0; i < 5; i++)
        {
            var friend = await server.Guest();
            await using var line = await friend.Connect();
            var channel = (string)(await line.Ask("chat.join", new { type = "direct", targetId = guest.Id }))["data"]!["channelId"]!;
            await line.Ask("chat.send", new { channelId = channel, content = new { Message = "hi", Type = ChatModel.TYPE_GLOBAL } });
        }

        // The server does the work but the client sees a failed request. The repeat under the name
        // "gone" must succeed although the account no longer exists, while a request without that
        // name is refused.
        server.Tests.Faults.LoseAnswer("api/me/delete-account");
        await Assert.ThrowsAsync<HttpRequestException>(() => guest.Ask(new DeleteAccountRequest(), "gone"));
        await guest.Ask(new DeleteAccountRequest(), "gone");
        await socket.Closed;
        Assert.Equal(ApiCode.TokenExpired, await guest.Refused(new DeleteAccountRequest()));
        Assert.Empty((await reader.Ask("chat.list", new { channelId = "GLOBAL_test" }))["data"]!);
        await server.Local.DisposeAsync();
        using var file = Database.Open(Path.Combine(server.Folder, "server.db"));
        // Zero rows covers the room's message and the five direct ones.
        Assert.Equal(0, file.Value<long>($"select count(*) from chat"));
    }

    [Fact]
    public async Task Names_show_all_their_letters_belong_to_one_player_and_a_banned_one_is_taken_away()
    {
        await using var server = await TestServer.Start();
        var (guest, other) = (await server.Guest(), await server.Guest());
        // Refused are invisible characters (zero-width space, soft hyphen, Hangul filler), a
        // switch of writing direction, a no-break space, markup, a Cyrillic letter among Latin
        // ones, a full-width letter, piled-up accents, and names that consist of nothing visible.
        foreach (var name in (string[])["An\u200bBinh", "\u202enahT", "An\u00adBinh", "An\u3164Binh", "An\u00a0Binh", "<b>An", "\u200b\u200b\u200b",
            "Đ\u0430o", "\uff21nh Đào", "An\u0301\u0302\u0303\u0301\u0302", "\u0301\u0301\u0301"])
            Assert.Equal("api.display_name.invalid", await guest.Refused(new UpdateUserMetadata { displayName = name }));
        // A plain space in front and an accent written as a character of its own are no reason to
        // refuse: the name is trimmed and its letters composed.
        await guest.Ask(new UpdateUserMetadata { displayName = " A\u0301nh \u0110ào ❤\ufe0f" });
        Assert.Equal("Ánh Đào ❤", (await guest.Ask(new MeRequest())).displayName);
        // The search ignores case and accents and is content with part of the name, so "ANH DAO"
        // finds "Ánh Đào ❤".
        foreach (var word in (string[])["ánh đào", "ANH DAO"]) Assert.Equal(guest.Id, Assert.Single(await other.Ask(new FriendSearchRequest { keyword = word })).id);
        // Capitals and a doubled space don't make a name a different one.
        Assert.Equal("api.display_name.taken", await other.Refused(new UpdateUserMetadata { displayName = "ÁNH  ĐÀO ❤" }));

        // What else others read of a player stays in its line.
        await guest.Ask(new UpdateUserMetadata { metadata = new UserMetadataUpdate { emojiStatus = "Chơi không?\n\n\u202e 👨‍👩‍👧 A\u0301\u0301\u0301\u0301" } });
        // A status is tidied up where a name would be refused. The line breaks and the direction
        // mark leave one space beside the one already there, the pile of accents goes, and the
        // joined family emoji stays whole.
        Assert.Equal("Chơi không?  👨‍👩‍👧 A", (await guest.Ask(new MeRequest())).metadata!.emojiStatus);

        // The ban puts a name beginning with "Player" in place of the old one and refuses the old
        // one even in small letters, while any other valid name, such as the last one here, is
        // still accepted during the ban.
        server.Tests.Ban(guest.Id, UserBanCode.BAN_DISPLAY_NAME, TimeSpan.FromDays(1));
        Assert.StartsWith("Player", (await guest.Ask(new MeRequest())).displayName);
        Assert.Equal("api.display_name.invalid", await guest.Refused(new UpdateUserMetadata { displayName = "ánh đào ❤" }));
        await guest.Ask(new UpdateUserMetadata { displayName = "Hoa Mai" });
    }

    [Fact]
    public async Task A_provider_opens_the_account_that_it_was_linked_to()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        const string token = "a secret of the provider's account";
        await guest.Ask(new LinkGoogleRequest { token = token, deviceId = guest.Device });
        Assert.Equal("api.auth.link.used", await (await server.Guest()).Refused(new LinkGoogleRequest { token = token }));

        var elsewhere = server.Visitor();
        await elsewhere.SignIn(new LoginGoogleRequest { token = token, deviceId = elsewhere.Device });
        Assert.Equal(guest.Id, elsewhere.Id);
        // The same text as a Facebook token opens a different account, so a token counts only
        // together with its provider.
        await elsewhere.SignIn(new LoginFacebookRequest { token = token, deviceId = elsewhere.Device });
        Assert.NotEqual(guest.Id, elsewhere.Id);
    }

    [Fact]
    public async Task A_new_password_throws_out_who_has_linked_an_account_of_his_own_and_nobody_else()
    {
        await using var server = await TestServer.Start();
        var owner = server.Visitor();
        var (first, thiefs, later) = (new string('f', 20), new string('t', 20), new string('l', 20));
        await owner.SignIn(new LoginGoogleRequest { token = first, deviceId = owner.Device });
        var link = await owner.Ask(new VostrelLinkRequest { username = "linh", password = "secret1", email = "linh@example.org" });
        await owner.Ask(new VostrelLinkOTPConfirmationRequest { id = link.id, token = Code(server) });
        await owner.Ask(new LinkAppleRequest { token = later });
        await owner.Ask(new LinkFacebookRequest { token = thiefs });

        // What was linked after the password account goes with the new password: thiefs, but also
        // the owner's own later. The Google link stays because it is older than the password
        // account.
        var reset = await owner.Ask(new VostrelForgotPasswordRequest { email = "linh@example.org" });
        await owner.Ask(new VostrelUpdatePasswordRequest { id = reset.id, token = Code(server), password = "secret2" });
        // The dropped link answers with a refusal and doesn't open a new account for the visitor.
        Assert.Equal("api.auth.link.locked", await server.Visitor().Refused(new LoginFacebookRequest { token = thiefs, deviceId = "x" }));
        await owner.SignIn(new LoginVostrelRequest { username = "linh", password = "secret2", deviceId = owner.Device });
        Assert.Equal(["device", "google", "vostrel"], (await owner.Ask(new MeRequest())).providers!);
        // Once signed in with the new password, the owner can link the dropped Apple account
        // again, and a different Facebook account in place of the locked one.
        await owner.Ask(new LinkAppleRequest { token = later });
        await owner.Ask(new LinkFacebookRequest { token = first });
        foreach (var way in (IApiRequest<LoginResponse>[])[new LoginGoogleRequest { token = first, deviceId = "x" }, new LoginAppleRequest { token = later, deviceId = "x" }, new LoginFacebookRequest { token = first, deviceId = "x" }])
        {
            var elsewhere = server.Visitor();
            await elsewhere.SignIn(way);
            Assert.Equal(owner.Id, elsewhere.Id);
        }
    }

    [Fact]
    public async Task Money_is_paid_once_however_often_the_request_comes()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var before = (await guest.Ask(new MeWalletRequest())).wallet!;
        var mail = (await guest.Ask(new MailsGetRequest { limit = 10 })).items![0];
        // The ten claims run at the same time. Each must report success, yet the gold may rise by
        // one quantity only.
        var claims = await Task.WhenAll(Enumerable.Range(0, 10).Select(_ => guest.Ask(new MailClaimRequest { id = mail.id })));
        Assert.All(claims, claim => Assert.Equal("claimed", claim.status));
        Assert.Equal(before.gold + mail.items![0].quantity, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        // The first answer is lost, and the client asks again.
        server.Tests.Faults.LoseAnswer("api/me/exchange-gold-for-silver");
        await Assert.ThrowsAsync<HttpRequestException>(() => guest.Ask(new GoldToSilverRequest { gold = 1000 }, "one"));
        // The exchange was carried out although its answer got lost. Sent again as "one" it
        // returns the wallet with 1000 silver more, not 2000. The sum starts from the silver
        // before the claim, so it also relies on the letter bringing no silver.
        var wallet = await guest.Ask(new GoldToSilverRequest { gold = 1000 }, "one");
        Assert.Equal(before.silver + 1000, wallet.silver);
        // The largest possible amount has to end as too little gold, and the line below checks
        // that the silver stayed as it was.
        Assert.Equal(ApiCode.SHOP_InsufficientGold, await guest.Refused(new GoldToSilverRequest { gold = long.MaxValue }));
        Assert.Equal(before.silver + 1000, (await guest.Ask(new MeWalletRequest())).wallet!.silver);
    }

    [Fact]
    public async Task Profiles_change_only_where_asked_and_preferences_merge()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await guest.Ask(new UpdateUserMetadata { displayName = "Bình Minh", metadata = new UserMetadataUpdate() });
        // Each of the two updates leaves out what the other one sets; the read by another guest at
        // the end finds both values.
        await guest.Ask(new UpdateUserMetadata { metadata = new UserMetadataUpdate { emojiStatus = "5" } });
        Assert.Equal(ApiCode.UserInventoryNotFound, await guest.Refused(new UpdateUserMetadata { metadata = new UserMetadataUpdate { avatar = "9004" } }));
        Assert.Equal(ApiCode.SKIN_SetTypeMissing, await guest.Refused(new EquipSkinRequest { itemsId = [1000000] }));

        await guest.Ask(new RemoteDataWrite { key = "playerprefs", value = new() { ["a"] = true, ["b"] = "x" } });
        // Writes merge key by key: a stays from the first write, b is overwritten with null but
        // keeps its key, and c is added.
        await guest.Ask(new RemoteDataWrite { key = "playerprefs", value = new() { ["b"] = null, ["c"] = 5L } });
        var kept = await guest.Ask(new RemoteDataRead { key = "playerprefs" });
        Assert.Equal(new Dictionary<string, object?> { ["a"] = true, ["b"] = null, ["c"] = 5L }, kept.value!);

        var seen = await (await server.Guest()).Ask(new FindUserSingle { user_id = guest.Id });
        Assert.Equal(("Bình Minh", "5"), (seen.display_name, seen.metadata!.emojiStatus));
    }

    [Fact]
    public async Task Every_listed_table_downloads_with_its_checksum()
    {
        await using var server = await TestServer.Start();
        using var http = new HttpClient();
        foreach (var table in (await server.Visitor().Ask(new BootstrapRequest())).assets!)
        {
            var bytes = await http.GetByteArrayAsync(table.url);
            // The checksum is the MD5 of the bytes as downloaded, in lower-case hex; upper case
            // would fail the comparison.
            Assert.Equal(table.checksum, Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(bytes)));
        }
    }

    [Fact]
    public async Task Maintenance_bans_and_the_account_page_reach_the_player()
    {
        await using var server = await TestServer.Start();
        var (guest, staff) = (await server.Guest(), await server.Guest());
        var ban = new InternalUserBanRequest { id = guest.Id, type = UserBanCode.SEND_CHAT, expireTime = long.MaxValue, reason = "Spam", shouldPublicAnnounce = true };
        Assert.Equal("api.auth.forbidden", await staff.Refused(ban));
        // The same request was just refused for lack of rights. The list is set before the
        // restart, so that the server comes up with it, and the socket is opened only afterwards.
        server.Staff = [(await staff.Ask(new MeRequest())).shortId!];
        await server.Restart();
        await using var socket = await guest.Connect();
        await socket.Ask("chat.join", new { type = "room", targetId = "GLOBAL_test" });
        await staff.Ask(ban);
        // The ban shows in two places: the player is notified with the reason, and the room gets a
        // chat message ending in it, as shouldPublicAnnounce is set.
        Assert.Equal("Spam", (string)(await socket.Next("notification"))["payload"]!["BAN_CHAT_SEND"]!["reason"]!);
        Assert.EndsWith("Spam", (string)(await socket.Next("chat.send"))["data"]!["content"]!["Message"]!);
        Assert.Equal("api.user.banned", (string)(await socket.Ask("chat.send", new { channelId = "GLOBAL_test", content = "?" }))["code"]!);

        // Staff also see what is over, other than the player.
        await staff.Ask(new InternalUserBanRequest { id = guest.Id, type = UserBanCode.SEND_CHAT, expireTime = server.Tests.Now.AddHours(1).ToUnixTimeMilliseconds(), reason = "Spam" });
        // The second ban runs for one hour and takes the place of the endless one, so two hours
        // later nothing is in force: the player's list is empty, while staff still read the
        // reason.
        server.Tests.MoveClock(TimeSpan.FromHours(2));
        Assert.Equal("Spam", (await staff.Ask(new InternalUserRequest { id = guest.Id })).metadata!.banInfo![UserBanCode.SEND_CHAT].reason);
        Assert.Empty((await guest.Ask(new MeRequest())).metadata!.banInfo!);

        using var http = new HttpClient();
        var page = (await guest.Ask(new VostrelTokenRequest())).redirectUrl;
        Assert.Contains((await guest.Ask(new MeRequest())).shortId!, await http.GetStringAsync(page));
        // The address of the account page works once; fetching it again finds nothing.
        Assert.Equal(System.Net.HttpStatusCode.NotFound, (await http.GetAsync(page)).StatusCode);

        var notice = Path.Combine(server.Folder, "notice.json");
        // The server picks the notice up while running, without a restart. An older version is
        // forced to update, the named version itself is not.
        await File.WriteAllTextAsync(notice, """{ "isForcedUpdate": true, "newVersion": "2.0.0.1" }""", TestContext.Current.CancellationToken);
        Assert.True((await guest.Ask(new BootstrapRequest { version = "1.0.0.1" })).isForcedUpdate);
        Assert.False((await guest.Ask(new BootstrapRequest { version = "2.0.0.1" })).isForcedUpdate);
        await File.WriteAllTextAsync(notice, """{ "isMaintained": true }""", TestContext.Current.CancellationToken);
        Assert.True((await guest.Ask(new BootstrapRequest())).isMaintained);
        // During maintenance the bootstrap request still answers, so that clients learn of it,
        // while other requests like this one are refused.
        Assert.Equal(ApiCode.Maintain, await guest.Refused(new MeRequest()));
    }

    [Fact]
    public async Task A_row_that_stands_twice_in_a_hosts_table_keeps_nobody_out()
    {
        await using var server = await TestServer.Start();
        // Each table is merged with its own rows before the guest is made, so that creating the
        // account, reading it and opening the basket all run on the repeated rows.
        server.Tests.Ledger.Do(static work =>
        {
            var (videos, items, sets) = (work.Tables.Get<ConfigAds>(), work.Tables.Get<ConfigItem>(), work.Tables.Get<ConfigLegendSet>());
            videos.Merge(videos.Data);
            items.Merge(items.Data);
            sets.Merge(sets.Data);
        });
        var guest = await server.Guest();
        Assert.Equal(guest.Id, (await guest.Ask(new MeRequest())).id);
        Assert.Equal(guest.Id, (await guest.Ask(new EggBasketRequest())).userId);
    }

    /// <summary>
    /// The tests ask for several codes in a row and rely on Mails[0] being the newest mail. Without
    /// six digits in its text the result is an empty string.
    /// </summary>
    static string Code(TestServer server) => Regex.Match(server.Local.Outbox.Mails[0].Text, @"\d{6}").Value;
}
