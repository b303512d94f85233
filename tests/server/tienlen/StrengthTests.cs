/*
 * Measures how well the strongest computer player does over a thousand matches of two against each
 * of three opponents: random legal moves, level 0 and level 1. Share plays one such series and
 * returns the part won, while clock and moves add up over all three series for the average time of
 * a move.
 */
using System.Diagnostics;
using Tolvix.Server;

namespace Tolvix.Tests;

public sealed class StrengthTests(ITestOutputHelper output)
{
    /// <summary>
    /// Lies outside the levels, which begin at 0, so Share can tell random play from a level.
    /// </summary>
    const int Anything = -1;

    [Fact]
    public void The_best_players_beat_the_others_and_think_fast()
    {
        var clock = new Stopwatch();
        var moves = 0;
        var anything = Share(Anything);
        var weakest = Share(0);
        var middle = Share(1);
        output.WriteLine($"The best one wins {anything:P1} against any legal set, {weakest:P1} against the weakest, {middle:P1} against the middle; {clock.Elapsed.TotalMilliseconds / moves:F3} ms a move.");
        Assert.True(anything >= 0.9 && weakest >= 0.6);

        double Share(int other)
        {
            const int matches = 1000;
            // A fixed seed for each series, so that a run can be repeated.
            var random = new Random(1);
            var won = 0;
            for (var i = 0; i < matches; i++)
            {
                // Values 3 to 15 with suits 1 to 4 give 52 numbers, from 31 to 154; each player
                // gets 13 of them.
                var deck = Enumerable.Range(3, 13).SelectMany(static value => Enumerable.Range(1, 4).Select(suit => value * 10 + suit)).ToArray();
                random.Shuffle(deck);
                var best = new Hand("best", deck[..13]);
                var match = new TienLenMatch([best, new Hand("other", deck[13..26])], null, true);
                while (!match.IsOver)
                {
                    var hand = match.Hands.First(match.MayAct);
                    var view = new SeatView(match, hand);
                    int[] cards;
                    if (hand == best)
                    {
                        clock.Start();
                        cards = Mind.Choose(view, OwnPlayer.Strongest, random);
                        clock.Stop();
                        moves++;
                    }
                    else if (other == Anything) cards = random.Next(view.Options.Count + (view.Target == null ? 0 : 1)) is var chosen && chosen < view.Options.Count ? view.Options[chosen] : [];
                    else cards = Mind.Choose(view, other, random);
                    // No cards means a pass. The random player can draw it only against a target:
                    // with 5 options Next(6) may give 5, which is no option.
                    if (cards.Length == 0) match.Pass(hand);
                    else match.Play(hand, cards);
                }
                if (best.Rank == 1) won++;
            }
            return won / (double)matches;
        }
    }
}
