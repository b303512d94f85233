using System.Collections;

namespace Tolvix.Game;

/// <summary>The bag with the pot. It swells with every bet and runs empty when the pot is paid out.</summary>
public sealed class VFXBetPool : Component
{
    const float CountTime = 1.2f;
    const float CountStep = 0.15f;

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>What a new bag does.</summary>
    public string AnimInit { get; set; } = "bag1_idle";

    [UIOutlet("Bag")] public SkeletonGraphic AnimPool { get; set; } = null!;

    /// <summary>Seconds before the pot runs out.</summary>
    public float DelayWinVfx { get; set; }

    public bool HideAfterWinVfx { get; set; } = true;

    /// <summary>Seconds from that begin to the bag's end.</summary>
    public float DelayHideVfx { get; set; } = 1;

    public AnimDefine DefineAllIn { get; set; } = new();

    /// <summary>By the number of the match in its series; the first one counts for all others.</summary>
    public AnimDefine[] DefineSet5 { get; set; } = [];

    [UIOutlet("@[Text] Pot")] public Label TextBetMoney { get; set; } = null!;

    /// <summary>Key of a text around the amount, if it stands in one.</summary>
    public string PotTextKey { get; set; } = "";

    public CanvasGroup AlphaControl { get => field.Exists() ? field : field = Host.GetOrAdd<CanvasGroup>(); set; } = null!;

    /// <summary>As it was last set.</summary>
    public long CurrPot { get; private set; }

    public bool IsActiveBag => Container.ActiveSelf;

    public void ShowBag() => AlphaControl.Opacity = 1;

    public void SetPot(long pot, bool setText)
    {
        CurrPot = pot;
        if (setText) ShowMoney(pot);
    }

    /// <summary>Puts a bag there, which cannot be seen before somebody bets or it is shown.</summary>
    /// <param name="force">Begins anew with a bag that is there.</param>
    public void PlayInit(bool force)
    {
        if (Container.ActiveInTree && !force) return;
        AlphaControl.Opacity = 0;
        Container.SetActive(true);
        Utils.PlayAnimControl(AnimPool, AnimInit, true, true, true);
        ShowMoney(0);
    }

    /// <summary>A routine that lets the bag swell.</summary>
    public IEnumerator PlayBet(int set5TableCount, PlayerViewBase? from, long money, bool isFinalAllIn, Action? onDone = null)
    {
        var anim = isFinalAllIn ? DefineAllIn : GetAnim(set5TableCount);
        ShowBag();
        Utils.PlayAnimOnceControl(AnimPool, anim.Bet, anim.Idle);
        yield return Wait.Seconds(MathF.Max(0, AnimPool.DurationOf(anim.Bet)));
        onDone?.Invoke();
    }

    /// <summary>A routine that counts the pot down.</summary>
    public IEnumerator PlayWin(PlayerViewBase? from, long money)
    {
        if (DelayWinVfx >= 0) yield return Wait.Seconds(DelayWinVfx);
        StartRoutine(CountDown(money));
        if (!HideAfterWinVfx) yield break;
        if (DelayHideVfx > 0) yield return Wait.Seconds(DelayHideVfx);
        Container.SetActive(false);
    }

    public AnimDefine GetAnim(int set5TableCount) =>
        Array.Find(DefineSet5, anim => anim.Set5Count == set5TableCount) ?? DefineSet5.FirstOrDefault() ?? new();

    protected override void OnCreated() => Container.SetActive(false);

    IEnumerator CountDown(long money)
    {
        for (var passed = CountStep; passed < CountTime; passed += CountStep)
        {
            yield return Wait.Seconds(CountStep);
            ShowMoney((long)(money - MathF.Abs(money) * (passed / CountTime)));
        }
        yield return Wait.Seconds(CountStep);
        ShowMoney(0);
    }

    void ShowMoney(long money)
    {
        var amount = Utils.FormatMoneyBKM(money);
        TextBetMoney.Text = PotTextKey == "" ? amount : GlobalApp.Resolve<ILocalizationManager>().Get(PotTextKey, amount);
    }

    /// <summary>What the bag does in one of the matches of a series.</summary>
    [Authored]
    public sealed class AnimDefine
    {
        /// <summary>The match, from 1.</summary>
        public int Set5Count { get; set; }

        /// <summary>After a bet.</summary>
        public string Idle { get; set; } = "bag1_idle";

        public string Bet { get; set; } = "bag1_bet";
    }
}
