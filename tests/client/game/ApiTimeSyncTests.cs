/*
 * Checks how the clock is set from the server's answers and when samples are requested. The first
 * test feeds samples in directly, while the second runs against a peer and steps the world until
 * the expected number of requests has arrived. That number only grows, so each figure includes the
 * requests before it.
 */
namespace Tolvix.Tests;

public sealed class ApiTimeSyncTests : PeerTest
{
    [Fact]
    public void The_clock_follows_the_mean_of_the_last_three_answers()
    {
        var sync = new SceneObject("Time").Add<ApiTimeSync>();
        // Half of the round trip is added: 1000 + 2 / 2 = 1001. The next sample makes the mean
        // (1001 + 1005) / 2 = 1003.
        Assert.Equal(1001, sync.AddTime(2, 1000, Now), 3);
        Assert.Equal(1003, sync.AddTime(0, 1005, Now), 3);
        sync.AddTime(0, 1000, Now);
        // The fourth sample pushes out the first, 1001.
        Assert.Equal((1005 + 1000 + 1010) / 3.0, sync.AddTime(0, 1010, Now), 3);
    }

    [Fact]
    public void Three_samples_come_at_once_and_again_after_a_pause()
    {
        var sync = new SceneObject("Time").Add<ApiTimeSync>();
        var time = GlobalApp.Resolve<ITime>();
        // The server comes up late.
        peer.ThenDrop().ThenDrop();
        for (var sample = 1; sample <= 3; sample++) peer.Then($$$"""{"code":"api.success","data":{"time":{{{sample}}}000000}}""");
        Await(() =>
        {
            Thread.Sleep(1);
            World.Step(0.005);
            // Two dropped attempts and the first one that is answered.
            return peer.Requests.Count == 3;
        });
        for (var sample = 1; sample <= 3; sample++)
        {
            // The answers stand for 1000, 2000 and 3000 seconds, so the running mean is 1000, then
            // 1500, then 2000.
            Await(() => time.Time >= 500 * (sample + 1) && time.Time < 500 * (sample + 1) + 10);
            Play(2.1);
        }
        Play(500);
        // Two drops and three samples: even a long wait brings no further request.
        Assert.Equal(5, peer.Requests.Count);
        var answer = new TaskCompletionSource();
        peer.Then("""{"code":"api.success"}""", after: answer.Task);
        sync.OnReconnected();
        Play(2.1);
        Await(() => peer.Requests.Count == 6);

        // What is under way by then is none of the next three.
        World.Pause(true);
        World.Pause(false);
        answer.SetResult();
        Await(() =>
        {
            World.Step(0.005);
            return peer.Requests.Count == 9;
        });
    }
}
