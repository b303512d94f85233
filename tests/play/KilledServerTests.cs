/*
 * Runs the server as a process of its own and ends it, by force or by request. In the first test
 * ten guests claim and buy through Spend while the server is killed and started again eight times.
 * Insist repeats each request until it is answered, and at the end each wallet must fit the number
 * of rounds its owner counted.
 */
namespace Tolvix.Tests;

public sealed class KilledServerTests
{
    /// <summary>Clients ask again until they are answered, so each thing happens once whenever the server dies.</summary>
    [Fact, Trait("Speed", "Slow")]
    public async Task Claims_and_purchases_count_once_although_the_server_is_killed_among_them()
    {
        using var server = new ServerProcess();
        server.Start();
        // The address comes from a function, so that it can be asked for anew after a restart.
        var people = await Task.WhenAll(Enumerable.Range(0, 10).Select(_ => TestPlayer.Guest(() => server.Address)));
        var before = await Task.WhenAll(people.Select(static one => one.Ask(new MeWalletRequest())));
        using var evening = new CancellationTokenSource();
        var busy = people.Select(one => Task.Run(() => Spend(one, evening.Token))).ToArray();
        for (var kills = 0; kills < 8; kills++)
        {
            // Uneven pauses let the kills fall at different points of the work.
            await Task.Delay(Random.Shared.Next(100, 1000), TestContext.Current.CancellationToken);
            server.Kill();
            server.Start();
        }
        await evening.CancelAsync();
        var rounds = await Task.WhenAll(busy);
        foreach (var (i, player) in people.Index())
        {
            var (had, has) = (before[i].wallet!, (await player.Ask(new MeWalletRequest())).wallet!);
            // The mail brings 50,000 gold and the daily gift 5,000, the hammer costs 20,000, and
            // each round turns 1 gold into 1 silver and buys 50 vora. After 3 rounds that is
            // 34,997 gold, 3 silver and 150 vora more.
            Assert.Equal((had.gold + 50_000 + 5_000 - 20_000 - rounds[i], had.silver + rounds[i], had.vora + rounds[i] * 50), (has.gold, has.silver, has.vora));
            // A new guest has one hammer and buys one; a purchase counted twice would make three.
            Assert.Equal(2, (await player.Ask(new InventoryRequest { limit = 100 })).Single(static item => item.itemId == ItemIds.Hammer).itemQuantity);
        }
    }

    /// <summary>So people can copy that one.</summary>
    [Fact]
    public async Task A_server_that_is_told_to_end_leaves_everything_in_one_file()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There nobody can be told like that.");
        using var server = new ServerProcess();
        server.Start();
        await TestPlayer.Guest(() => server.Address);
        Assert.Equal(["server.db"], server.Stop());
    }

    /// <summary>Takes the gifts, buys a hammer, and goes on changing and buying money. Says how often.</summary>
    static async Task<int> Spend(TestPlayer player, CancellationToken stop)
    {
        await Insist(player, new MailClaimRequest { id = (await Insist(player, new MailsGetRequest { limit = 10 })).items![0].id });
        await Insist(player, new DailyAdsRewardClaimRequest());
        await Insist(player, new PurchaseInternalItemRequest { itemId = ItemIds.Hammer, quantity = 1 });
        var rounds = 0;
        // The token is looked at only between rounds, so a round once begun is finished and
        // counted, and the sums above come out even.
        for (; !stop.IsCancellationRequested; rounds++)
        {
            await Insist(player, new GoldToSilverRequest { gold = 1 });
            var purchase = await Insist(player, new CreateTransaction { productId = 1 });
            // Each purchase gets a random payload, made once, so Insist repeats it unchanged.
            await Insist(player, new ValidateReceipt { id = purchase.id, vendor = "google", payload = Convert.ToBase64String(Guid.NewGuid().ToByteArray()) });
        }
        return rounds;
    }

    static async Task<T> Insist<T>(TestPlayer player, IApiRequest<T> request)
    {
        // The id is made once, before the first try, and all repeats carry it. With a new one for
        // each try, a request whose answer was lost could count twice.
        for (var id = Guid.NewGuid().ToString(); ;)
        {
            try
            {
                var answer = await player.Send(request, id);
                if ((string?)answer["code"] == ApiCode.Success) return WireJson.Convert<T>(answer["data"])!;
                // This code means asking again; any other fails the test.
                Assert.Equal("api.partial", (string?)answer["code"]);
            }
            catch (HttpRequestException)
            {
                // The next server may know more.
            }
            await Task.Delay(20);
        }
    }
}
