namespace Tolvix.Game;

/// <summary>Six cards with the hours, minutes and seconds, or a longer time in words.</summary>
public sealed class TournamentClock : UIResolver
{
    const string STATE_HMS = "@[State] hms";
    const string STATE_FULL = "@[State] full";

    public List<Label> Hms { get; set; } = [];

    [UIOutlet("@[Text] Full")] public Label TextFullDateTime { get; set; } = null!;

    /// <param name="digits">Six, from the hours' tens on.</param>
    public void SetDigits(string digits)
    {
        State = STATE_HMS;
        for (var i = 0; i < Hms.Count; i++) Hms[i].Text = digits[i..(i + 1)];
    }

    public void SetText(string time)
    {
        State = STATE_FULL;
        TextFullDateTime.Text = time;
    }
}
