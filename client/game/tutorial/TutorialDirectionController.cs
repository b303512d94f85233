namespace Tolvix.Game;

/// <summary>The four lessons with their presents. A row leads to its lesson, or pays for one that is done.</summary>
public sealed class TutorialDirectionController : UIController
{
    /// <summary>The server's word for what was given before.</summary>
    public const string ClaimedAlready = "api.quest.claimed";

    const string NotFinished = "TUTORIAL_NOT_FINISHED_ERROR";
    const string STATE_READY = "@[State] Ready";
    const string STATE_READY_TO_CLAIM = "@[State] Claim";
    const string STATE_DONE = "@[State] Done";
    const string STATE_DOING = "@[State] Doing";
    const string STATE_CLAIMED = "@[State] Claimed";

    bool isClaiming;

    [UIOutlet("Shop")] public Direction Shop { get; set; } = null!;

    [UIOutlet("Egg")] public Direction Egg { get; set; } = null!;

    [UIOutlet("Match")] public Direction NormalMatch { get; set; } = null!;

    [UIOutlet("Link")] public Direction VostrelId { get; set; } = null!;

    IEnumerable<(Direction Row, TutorialLesson Lesson)> Rows =>
        [(Shop, TutorialLesson.Shop), (Egg, TutorialLesson.Egg), (NormalMatch, TutorialLesson.Match), (VostrelId, TutorialLesson.Link)];

    /// <summary>From wherever a lesson has led, as long as there is something left to do here.</summary>
    public static void ReturnTo()
    {
        if (!TutorialController.HasPendingTutorial() || UIManager.I is not { } screens) return;
        screens.HideAll();
        screens.Show<TutorialDirectionController>(UIMode.Overlay);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        foreach (var (row, lesson) in Rows) row.Btn.OnClick += () => OnClickTutorialButton(row, lesson);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // The eggs decide whether their lesson can be taken.
        EggData.I.Load();
        UpdateButtons();
    }

    void UpdateButtons()
    {
        foreach (var (row, lesson) in Rows)
        {
            // This may find that it is finished.
            TutorialController.HasPendingOptionalTutorialToDone(lesson.Group);
            (row.Btn.State, row.IconReward.State) = (lesson.IsFinished, lesson.IsClaimed) switch
            {
                (false, _) => (STATE_READY, STATE_DOING),
                (true, false) => (STATE_READY_TO_CLAIM, STATE_READY),
                _ => (STATE_DONE, STATE_CLAIMED),
            };
        }
    }

    void OnClickTutorialButton(Direction row, TutorialLesson lesson)
    {
        if (row.Btn.State == STATE_READY_TO_CLAIM) ClaimTutorial(lesson).Forget();
        else if (row.IconReward.State == STATE_CLAIMED) return;
        else if (TutorialController.HasPendingOptionalTutorialToDone(lesson.Group))
        {
            if (AutoPopupManager.I is { } popups) popups.IsTutorialProcessing = true;
            HideThis();
            TutorialController.ShowOptionalTutorial(lesson.Group);
        }
        else
        {
            UIToast.I?.Show_LOC($"TUTORIAL_{lesson.Group}_ALREADY_FINISHED_OR_INVALID");
            UpdateButtons();
        }
    }

    /// <summary>A load that had begun before the present came doesn't know of it.</summary>
    static async Task CountHammers()
    {
        await EggData.I.Load();
        await EggData.I.Load(true);
    }

    async Task ClaimTutorial(TutorialLesson lesson)
    {
        if (isClaiming) return;
        isClaiming = true;
        try
        {
            var call = await Busy.While(GlobalApp.Resolve<GameApiServices>().TutorialFinishAndClaimRequest(new() { step = lesson.ClaimType }));
            if (!call.TryGet(out var reward, out var errorKey))
            {
                UIToast.I?.Show_LOC(errorKey);
                if (errorKey == ClaimedAlready) lesson.IsClaimed = true;
                // The way to the lesson opens again.
                if (errorKey == NotFinished) lesson.IsFinished = false;
            }
            else if (reward?.items is { Length: > 0 } items)
            {
                AccountData.I.RefreshInventory().Forget();
                if (lesson == TutorialLesson.Egg) CountHammers().Forget();
                lesson.IsClaimed = true;
                VFXCollectAnyItems.Play(items);
            }
        }
        finally
        {
            isClaiming = false;
        }
        if (this.Exists()) UpdateButtons();
    }
}

/// <summary>A row: how far the player is, and what happens to the present.</summary>
public sealed class Direction : UIResolver
{
    [UIOutlet("Go")] public UIButton Btn { get; set; } = null!;

    [UIOutlet("Reward")] public UIResolver IconReward { get; set; } = null!;
}
