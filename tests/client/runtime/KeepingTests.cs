/*
 * Covers what the client keeps for later use: scene objects in two kinds of pool, fetched values
 * in AsyncCaching, and flags that are saved per device or per account through Preferences. The
 * pool tests watch the children of a hidden parent to see where copies wait. The flag tests use
 * the shared Global and Local objects, and reopening Preferences on the same folder stands for a
 * restart of the program.
 */
namespace Tolvix.Tests;

/// <summary>Pools, caches and what a profile remembers.</summary>
public sealed class KeepingTests : ClientTest
{
    sealed class Card : Component;

    [Fact]
    public void A_pool_spreads_its_copies_over_frames_and_reuses_them()
    {
        var table = new SceneObject("table");
        var hidden = new SceneObject("hidden", null, false);
        var card = new SceneObject("card", table).Add<Card>();
        var pool = new QuickPool<Card>(card, table, 60, hidden);
        var made = new List<int>();
        var making = GlobalCoroutine.I.StartCoroutine(pool.Initialize(20));
        while (making.IsRunning)
        {
            made.Add(hidden.Children.Count);
            World.Step();
        }
        // The coroutine runs up to its first pause as soon as it starts, so 19 copies are there
        // before any frame. Each of the next frames adds 20, and the sixtieth comes in the last.
        Assert.Equal([19, 39, 59], made);
        Assert.Equal(60, hidden.Children.Count);
        Assert.False(card.Host.ActiveSelf);

        var handedOut = 0;
        pool.OnCreatedItemT += _ => handedOut++;
        var first = pool.ProvideT();
        var second = pool.ProvideT(new SceneObject("hand"));
        Assert.Equal((table, "hand", true), (first.Host.Parent, second.Host.Parent!.Name, second.Host.ActiveInTree));
        pool.CollectT(second);
        // Returning the same copy twice must not put it into the pool twice: 60 - 2 + 1 leaves 59.
        pool.CollectT(second);
        Assert.Equal((hidden, 59), (second.Host.Parent, hidden.Children.Count));
        // Returned copies wait behind the unused ones, so the second may turn up only as the last
        // of the 59. With the two from before, that makes 61 handed out.
        for (var i = 0; i < 59; i++) Assert.True(pool.ProvideT() != second || i == 58);
        Assert.Equal(61, handedOut);
        // The pool is empty now and must still deliver.
        Assert.NotNull(pool.ProvideT());
    }

    [Fact]
    public void A_returned_copy_can_be_replaced_by_a_fresh_one()
    {
        var table = new SceneObject("table");
        var pool = new SceneObjectPool<Card>(new SceneObject("card", table).Add<Card>(), table, 0);
        var kept = pool.Provide();
        var spoiled = pool.Provide();
        pool.Collect(kept);
        // The flag has this copy destroyed and a fresh one put in its place. The frames that
        // follow let the destruction take effect.
        pool.Collect(spoiled, true);
        World.Step();
        World.Step();
        Assert.False(spoiled.Exists());
        // This pool hands out what came back last, so the replacement comes before the kept copy.
        Assert.NotSame(kept, pool.Provide());
        Assert.Same(kept, pool.Provide());
    }

    [Fact]
    public void A_cache_fetches_what_is_missing_and_falls_back_on_old_values()
    {
        var asked = new List<string>();
        var answer = AsyncAction<string[]>.FromResult(true, ["a1", "b1"]);
        // Values live for 10 seconds and are filed under their first letter, "a1" under "a". The
        // fetcher reads the variable at each call, so a new answer can be set later on.
        var cache = new AsyncCaching<string, string>(10, value => value[..1], keys => { asked.Add(string.Concat(keys)); return answer; });
        Assert.Equal("a1|b1|a1", string.Join('|', cache.TryGetAsync(["a", "b", "a"]).Result!));
        Assert.Equal("b1", Assert.Single(cache.TryGetAsync(["b"]).Result!));
        // Three requests led to one fetch with each key once, and "b" alone came from the cache.
        // The results still follow the request, repetition included.
        Assert.Equal(["ab"], asked);

        Play(10.1);
        Assert.Null(cache.Get("a"));
        answer = AsyncAction<string[]>.FromResult(false, null, "offline");
        // Get hides the expired value, but it is still kept: when the fetch fails, it makes the
        // request succeed after all.
        Assert.True(cache.TryGetAsync(["a"]).IsSuccess);
        var incomplete = cache.TryGetAsync(["a", "c"]);
        Assert.Equal((false, "offline"), (incomplete.IsSuccess, incomplete.Message));
        // One key without even an old value fails the whole request, yet the known value is
        // returned in its place and the other is left empty.
        Assert.Equal("a1|", string.Join('|', incomplete.Result!));
    }

    [Fact]
    public void Each_account_has_its_own_flags()
    {
        var (global, local) = (DeviceViewStatus.Global, AuthDeviceViewStatus.Local);
        Assert.Equal(5, global.Get("seen", 5));
        // Without a login the account's flags can't be used: Get gives 0 and not the fallback, and
        // Set reports false.
        Assert.Equal(0, local.Get("seen", 5));
        Assert.False(local.Set("seen", 1));
        global.Set("seen", 7);
        Assert.Equal("""{"data":7}""", Preferences.GetString("seen"));
        local.OnLogin("u1");
        local.Set("seen", 8);
        local.OnLogin("u2");
        Assert.Equal(5, local.Get("seen", 5));
        local.OnLogin("u1");
        Assert.Equal(8, local.Get("seen", 5));
        // Deletes the flags of the account that is logged in and leaves those of the device.
        local.DeleteAll();
        Assert.Equal((5, 7), (local.Get("seen", 5), global.Get("seen", 5)));
        // A stored text that isn't of the form {"data":7} counts as missing, so the fallback is
        // returned.
        Preferences.SetString("odd", "3");
        Assert.Equal(5, global.Get("odd", 5));
    }

    [Fact]
    public void Flags_reach_the_disk_when_the_window_loses_the_focus()
    {
        DeviceViewStatus.Global.Set("seen", 7);
        World.Focus(false);
        // Reads the file again, so the 7 can only come from what the loss of focus wrote to disk.
        Preferences.Open(Folder);
        Assert.Equal(7, DeviceViewStatus.Global.Get<int>("seen"));
        // The id is saved the moment it is first asked for; no loss of focus comes before the
        // folder is opened again.
        var id = new EngineSystemInfo().DeviceId;
        Preferences.Open(Folder);
        Assert.Equal(id, new EngineSystemInfo().DeviceId);
    }
}
