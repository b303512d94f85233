/*
 * Shows a list of steps, a bar and a retry button, driven by a real LoadingManager on the same
 * object. OnCreated builds the steps, one row for each, and subscribes to the manager; OnStarted
 * then begins the first load. The manager's events paint the rows, the bar and the message, and
 * the retry button calls Load again with the same step objects. The steps only wait for some time,
 * and the count of tries decides whether the third one fails.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>A load to watch. One of its steps fails the first time, and the next try gets through.</summary>
public sealed class SampleLoading : Component
{
    /// <summary>
    /// Matched to the steps by position, so a new step needs an icon here too.
    /// </summary>
    static readonly string[] icons = ["icons/wifi", "icons/user", "icons/wardrobe", "icons/table"];

    readonly List<SceneObject> shownSteps = [];
    ILoadingStep[] steps = [];
    LoadingManager manager = null!;
    int tries;

    public SceneObject Rows { get; set; } = null!;
    public SceneObject Row { get; set; } = null!;
    public Slider Bar { get; set; } = null!;
    public Label Percent { get; set; } = null!;
    public Label Message { get; set; } = null!;
    public Button Retry { get; set; } = null!;

    [GalleryEntry("loading-sample", "failing", "retried")]
    static void Show(SceneObject stage, string state)
    {
        var sample = Templates.Instantiate("SampleLoading", stage).Get<SampleLoading>()!;
        // Presses the retry button by itself 0.8 after the failure, which shows the second,
        // successful try.
        if (state == "retried") sample.manager.OnEndLoad += (_, isSuccess, _, _) => { if (!isSuccess) sample.WaitFor(0.8f, sample.Retry.Click); };
    }

    protected override void OnCreated()
    {
        // The lambdas read tries when a step runs, not here, where it is still 0. Load has raised
        // it to 1 by the first run, so that run fails and the next doesn't.
        steps =
        [
            new SimpleLoadingStep("Tìm máy chủ", "Đang tìm máy chủ…", 1, Connect),
            new ReporterLoadingStep("Hồ sơ của bạn", 2, reporter => Fetch(reporter, 0.6f)),
            new ReporterLoadingStep("Trang phục", 3, reporter => Fetch(reporter, 0.9f, tries == 1)),
            new ReporterLoadingStep("Bàn chơi", 2, reporter => Fetch(reporter, 0.6f)),
        ];
        for (var i = 0; i < steps.Length; i++)
        {
            // The first step uses the template row itself, the others use clones of it.
            var row = i == 0 ? Row : Row.Clone(Rows);
            row.Find("Icon")!.Get<Image>()!.Sprite = Sprites.Get(icons[i]);
            row.Find("Name")!.Get<Label>()!.Text = steps[i].Name;
            shownSteps.Add(row);
        }
        manager = Host.Add<LoadingManager>();
        manager.OnStepChanged += step => ShowStep(step, "icons/refresh");
        manager.OnProgress += ShowProgress;
        manager.OnEndLoad += ShowEnd;
        Retry.Clicked += Load;
    }

    protected override void OnStarted() => Load();

    void Load()
    {
        tries++;
        Retry.Host.SetActive(false);
        foreach (var row in shownSteps) row.Find("Mark")!.SetActive(false);
        // The manager raises no OnProgress when it goes back to 0, so the bar is cleared here.
        ShowProgress(0);
        manager.Run(new SampleLoader(steps));
    }

    void ShowStep(ILoadingStep step, string mark)
    {
        // Found by reference, which works because the loader hands out this same array. Earlier
        // rows get a check, this one the given mark, and later rows stay as they are.
        var index = Array.IndexOf(steps, step);
        for (var i = 0; i <= index; i++)
        {
            var image = shownSteps[i].Find("Mark")!.Get<Image>()!;
            image.Host.SetActive(true);
            image.Sprite = Sprites.Get(i == index ? mark : "icons/check");
        }
        Message.Text = step.Description ?? $"{step.Name}…";
    }

    void ShowProgress(float progress)
    {
        Bar.Value = progress;
        Percent.Text = $"{progress * 100:0}%";
    }

    void ShowEnd(ILoader loader, bool isSuccess, string? error, Action? onDone)
    {
        // After a failure Completed is the index of the failed step, 2 for the third. After
        // success it is 4, one past the last row, hence the limit.
        ShowStep(steps[Math.Min(manager.Completed, steps.Length - 1)], isSuccess ? "icons/check" : "icons/warning");
        // Must follow ShowStep, which writes the message as well.
        Message.Text = isSuccess ? "Xong! Chúc bạn chơi vui." : error!;
        Retry.Host.SetActive(!isSuccess);
        // Ends the manager's farewell at once; after a failure there is no callback.
        onDone?.Invoke();
    }

    static IEnumerator Connect(AsyncAction done)
    {
        yield return Wait.Seconds(0.4);
        done.Invoke(true);
    }

    AsyncAction Fetch(IProgressReporter reporter, float seconds, bool fails = false)
    {
        var done = new AsyncAction();
        StartRoutine(Work());
        return done;

        IEnumerator Work()
        {
            for (var time = 0f; time < seconds; time += World.Current.Time.Delta)
            {
                reporter.Progress = time / seconds;
                // With 0.9 seconds this stops after about 0.54. The result below depends on fails,
                // so a long frame that skips this point still ends in failure.
                if (fails && reporter.Progress > 0.6f) break;
                yield return null;
            }
            done.Invoke(!fails, fails ? "Mạng chập chờn, chưa tải được trang phục." : "OK");
        }
    }

    sealed class SampleLoader(ILoadingStep[] steps) : ILoader
    {
        public bool SaveLoadingTime => false;
        public string LName => "sample";
        public float PrevLoadingTime => 0;
        public ILoadingStep[] GetSteps() => steps;
    }
}
