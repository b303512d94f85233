using System.Globalization;

namespace Tolvix.Game;

/// <summary>The stakes of the tables to look for, both included.</summary>
/// <param name="tier">The place where people play for that much.</param>
public sealed record BetRange(string name, int tier, long from, long to);

/// <summary>Chooses the stakes of a Tien Len table, and remembers them for each way to play.</summary>
public class UIBetSlider : UIResolver
{
    const long NoLimit = long.MaxValue;

    static readonly ConstantEnums[] tiers = [ConstantEnums.MANUAL_MAKING_GOLD_0, ConstantEnums.MANUAL_MAKING_GOLD_1, ConstantEnums.MANUAL_MAKING_GOLD_2];

    readonly List<BetRange> ranges = [];
    readonly List<SceneObject> marks = [];
    string contextName = "tlmn";

    [UIOutlet("@[Slider] Bet")] protected Slider sliderBet = null!;
    [UIOutlet("@[Button] Plus")] Button buttonPlus = null!;
    [UIOutlet("@[Button] Minus")] Button buttonMinus = null!;
    [UIOutlet("@[Text] BetRange")] protected Label textSelectedRange = null!;
    [UIOutlet("@[Text] BetRangeName")] protected Label textSelectedRangeName = null!;

    /// <summary>One for each tier; it shows while that one is chosen.</summary>
    public List<SceneObject> Places { get; set; } = [];

    /// <summary>What marks a step on the slider's way.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Offers what there is to choose now, beginning with what was chosen last.</summary>
    /// <param name="context">The name under which the choice is remembered.</param>
    public virtual void OnBeforeAppear(string context)
    {
        contextName = context;
        ranges.Clear();
        ranges.AddRange(GetRanges());
        ShowSteps(ranges.Count, UIManager.I?.IsTutorialProcessing() == true ? 0 : MatchMakingSaveChoices.I.Get(context));
    }

    /// <summary>What people play for, the lowest first.</summary>
    public static IEnumerable<BetRange> GetRanges()
    {
        var constants = GlobalApp.Resolve<IConfigAll>().ConfigConstants;
        foreach (var (tier, constant) in tiers.Index())
        {
            var name = LocalizationManager.I!.Get($"MANUAL_MAKING_GOLD_{tier}");
            foreach (var range in constants.GetString(constant).SplitTexts())
            {
                var ends = range.Split('-');
                yield return new(name, tier, Number(ends[0]), ends[1] == "infinity" ? NoLimit : Number(ends[1]));
            }
        }

        static long Number(string text) => long.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Null while there is nothing to choose from.</summary>
    public BetRange? GetTLMNBetRange() => ranges.ElementAtOrDefault((int)sliderBet.Value);

    protected override void OnStarted()
    {
        sliderBet.Changed += OnBetSliderValueChange;
        buttonPlus.Clicked += () => sliderBet.Value++;
        buttonMinus.Clicked += () => sliderBet.Value--;
    }

    protected virtual void OnBetSliderValueChange(float value) => DoOnBetSliderValueChange(value, true);

    /// <param name="vibrate">With the sound of a slider that reaches a mark.</param>
    protected virtual void DoOnBetSliderValueChange(float value, bool vibrate)
    {
        if (ranges.ElementAtOrDefault((int)value) is not { } range) return;
        var from = Utils.FormatMoneyBKM(range.from);
        Show((int)value, vibrate, contextName, range.tier, range.name, range.to == NoLimit ? LocalizationManager.I!.Get("MANUAL_MAKING_INFINITY_RANGE", from) : $"{from} - {Utils.FormatMoneyBKM(range.to)}");
    }

    /// <summary>Moves the slider over so many steps to one of them.</summary>
    protected void ShowSteps(int count, int step)
    {
        sliderBet.Max = Math.Max(0, count - 1);
        sliderBet.SetWithoutNotify(step);
        ShowMarks(count);
        DoOnBetSliderValueChange(sliderBet.Value, false);
    }

    protected void Show(int step, bool vibrate, string context, int place, string name, string range)
    {
        if (vibrate) AssetSounds.Play(SoundNames.SoundSliderCheckPoint);
        if (context != "") MatchMakingSaveChoices.I.Set(context, step);
        textSelectedRangeName.Text = name;
        textSelectedRange.Text = range;
        foreach (var (i, lit) in Places.Index()) lit.SetActive(i == Math.Min(place, Places.Count - 1));
    }

    void ShowMarks(int count)
    {
        if (!Mark.Exists()) return;
        while (marks.Count < count)
        {
            marks.Add(Mark.Clone(Mark.Parent!));
            marks[^1].SetAsFirstSibling();
        }
        foreach (var (i, mark) in marks.Index())
        {
            mark.SetActive(i < count);
            mark.Rect.AnchorMin = mark.Rect.AnchorMax = new Vector2(count > 1 ? (float)i / (count - 1) : 0, 0.5f);
        }
        Mark.SetActive(false);
    }
}
