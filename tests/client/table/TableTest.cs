namespace Tolvix.Tests;

/// <summary>A table with four players and no match, for its effects to be played on.</summary>
public abstract class TableTest : UITest
{
    protected TableTest()
    {
        var isReady = false;
        Table = SampleTable.Open(UI.Host, _ => Ready());
        // Its sounds are made meanwhile, by the real clock.
        Await(() => isReady);

        System.Collections.IEnumerator Ready()
        {
            isReady = true;
            yield break;
        }
    }

    private protected SampleTable Table { get; }

    private protected SampleSeat[] Seats => Table.Seats;
}
