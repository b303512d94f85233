/*
 * Types the host's words while the base class waits for the finish button. DoRun starts Type as a
 * second routine beside that wait, and IsFinished ends both. The guide is aimed again at every
 * update, and subclasses change what it follows by overriding SyncPositionForMultipleScreens.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The host says something, word by word, perhaps about a button that she shows.</summary>
public class Tutorial_StepBanner : TutorialStepBase
{
    const int SlowestTyping = 60;

    /// <summary>The <see cref="TutorialButton"/> to show.</summary>
    public string ImitatedButtonName { get; set; } = "";

    [UIOutlet("Guide")] public TutorialGuide Guide { get; set; } = null!;

    /// <summary>Words a minute.</summary>
    public int TypeWordByMin { get; set; } = 800;

    public string LangTitle { get; set; } = "";

    public string LangContent { get; set; } = "";

    [UIOutlet("@[Text] Title")] public Label TextTitle { get; set; } = null!;

    [UIOutlet("@[Text] Content")] public Label TextContent { get; set; } = null!;

    protected override void DoResetStep()
    {
        // The rate is a divisor in Type; zero or less would give an endless or negative pause.
        if (TypeWordByMin < 1) TypeWordByMin = SlowestTyping;
        TextTitle.Text = LocalizationManager.I!.Get(LangTitle, AccountData.I.DisplayName);
        TextContent.Text = "";
        SyncPositionForMultipleScreens();
        // Comes last, so that flags set by an overridden sync are cleared before the run.
        base.DoResetStep();
    }

    protected override IEnumerator DoRun()
    {
        StartRoutine(Type());
        yield return base.DoRun();
    }

    /// <summary>Screens open, move and change their size while the step runs.</summary>
    protected override void OnUpdate() => SyncPositionForMultipleScreens();

    /// <summary>
    /// Without a button of that name the guide gets null and shows just the dark and the host.
    /// </summary>
    protected virtual void SyncPositionForMultipleScreens() => Guide.PointAt(TutorialButton.GetTutorialButton(ImitatedButtonName)?.ReferenceTransform);

    IEnumerator Type()
    {
        var fullText = LocalizationManager.I!.Get(LangContent);
        var shown = "";
        foreach (var word in fullText.Split(' '))
        {
            if (IsFinished) break;
            TextContent.Text = shown += $"{word} ";
            // 800 words a minute make 0.075 seconds a word.
            yield return Wait.Seconds(60f / TypeWordByMin);
        }
        // Completes the text at once after an early finish, and drops the trailing space.
        TextContent.Text = fullText;
    }
}
