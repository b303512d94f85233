using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// The moment of getting something: a ribbon comes up, the items slide in one by one, and all of it goes away by itself.
/// One at a time; what can't be shown is done at once.
/// </summary>
public sealed class VFXCollectAnyItems : Component
{
    const int ReadyCells = 5;

    static VFXCollectAnyItems? instance;

    /// <summary>
    /// Holds the flights as well as the two main routines, so that End can stop them together.
    /// </summary>
    readonly List<Routine> routines = [];
    readonly List<Tween> slides = [];
    QuickPool<UIItemId> pool = null!;
    Action? onDoneFunc;
    bool acceptToForceStop;
    /// <summary>
    /// Raised by each Fly when its cell has arrived.
    /// </summary>
    int doneCount;

    [UIOutlet("Banner")] public SkeletonGraphic Anim { get; set; } = null!;

    /// <summary>Plays when all items are there.</summary>
    [UIOutlet("Burst", true)] public SkeletonGraphic? AnimExplodeEnd { get; set; }

    public string AnimExplodeEndName { get; set; } = "";

    /// <summary>Seconds.</summary>
    public float AnimExplodeEndSoundDelay { get; set; }

    public Dictionary<Language, AnimDefine> Languages { get; set; } = [];

    public AnimDefine DefaultLanguage { get; set; } = new();

    [UIOutlet("Content")] public SceneObject Content { get; set; } = null!;

    /// <summary>For those who have seen enough.</summary>
    [UIOutlet("Shade", true)] public Button? ForceCloseButton { get; set; }

    [UIOutlet("Items")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Cache")] public SceneObject CacheContainer { get; set; } = null!;

    [UIOutlet("Item")] public UIItemId Template { get; set; } = null!;

    /// <summary>
    /// Seconds from the start of the show, counted beside the ribbon's appearance and not after it.
    /// </summary>
    public float DelayFirstItem { get; set; } = 0.5f;

    public float ItemFlyTime { get; set; } = 0.2f;

    /// <summary>
    /// Seconds between the starts of neighbouring items: with 0.05 the third leaves 0.1 after the
    /// first.
    /// </summary>
    public float ItemIntervalTime { get; set; } = 0.05f;

    public float ItemSpacing { get; set; }

    public float ItemWidth { get; set; } = 100;

    public float ItemInitializeX { get; set; } = 2000;

    /// <summary>The widest row; more items are made smaller.</summary>
    public float RowWidth { get; set; } = float.PositiveInfinity;

    public float IdleTime { get; set; }

    public SoundNames SoundExplode { get; set; }

    public SoundNames SoundAppear { get; set; }

    public SoundNames SoundDisappear { get; set; }

    public SoundNames SoundItemBeginMove { get; set; }

    public SoundNames SoundItemReachTarget { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Lies above all screens. Null without any.</summary>
    public static VFXCollectAnyItems? I =>
        instance.Exists() ? instance : UIManager.I is { } screens ? instance = Templates.Instantiate(nameof(VFXCollectAnyItems), screens.EffectContainer).Get<VFXCollectAnyItems>() : null;

    /// <param name="onDone">Called once, whatever happens.</param>
    /// <param name="showName">Names outfits and frames, whose number says nothing.</param>
    /// <param name="dupSet">Ids of what the player had already.</param>
    public static void Play(IReadOnlyList<IItem>? items, Action? onDone = null, bool showQuantity = true, bool showName = false, HashSet<int>? dupSet = null)
    {
        // The instance is asked for only when there are items, so an empty list doesn't create it.
        if (items is not { Count: > 0 } || I is not { IsPlaying: false } effect) onDone?.Invoke();
        else effect.Begin(items, onDone, showQuantity, showName, dupSet);
    }

    /// <summary>Ends it at once, but not before all items have been seen.</summary>
    public void OnClickForceCloseVFX()
    {
        if (IsPlaying && acceptToForceStop) End();
    }

    protected override void OnCreated()
    {
        Content.SetActive(false);
        pool = new(Template, Container, ReadyCells, CacheContainer);
        pool.InitializeSync();
        ForceCloseButton?.Clicked += OnClickForceCloseVFX;
    }

    void Begin(IReadOnlyList<IItem> items, Action? onDone, bool showQuantity, bool showName, HashSet<int>? dupSet)
    {
        (onDoneFunc, acceptToForceStop, doneCount, IsPlaying) = (onDone, false, 0, true);
        // End leaves the burst switched on inside the hidden content, so it would show at once in
        // the next show.
        if (AnimExplodeEnd.Exists()) AnimExplodeEnd.Host.SetActive(false);
        Content.SetActiveSoftly(true);
        routines.Add(StartRoutine(ShowBanner()));
        routines.Add(StartRoutine(ShowItems(items, showQuantity, showName, dupSet)));
    }

    /// <summary>
    /// Falls back to DefaultLanguage when the current language has no entry or there is no
    /// localization manager.
    /// </summary>
    AnimDefine Words() => LocalizationManager.I is { } texts && Languages.TryGetValue(texts.CurrentLanguage, out var own) ? own : DefaultLanguage;

    IEnumerator ShowBanner()
    {
        var words = Words();
        AssetSounds.Play(SoundAppear);
        if (words.Appear.Length > 0)
        {
            Anim.Play(words.Appear, clear: true, toSetupPose: true);
            // A negative duration counts as 0, and the ribbon goes on to Idle without a wait.
            yield return Wait.Seconds(MathF.Max(0, Anim.DurationOf(words.Appear)));
        }
        if (words.Idle.Length > 0) Anim.Play(words.Idle, true);
    }

    IEnumerator ShowItems(IReadOnlyList<IItem> items, bool showQuantity, bool showName, HashSet<int>? dupSet)
    {
        yield return Wait.Seconds(DelayFirstItem);
        var step = ItemWidth + ItemSpacing;
        // Shrinks the row only when it is too wide: with a step of 100 and a RowWidth of 600, 8
        // items need 800 and get 0.75, while 5 keep 1. The default infinite width gives 1 for any
        // number.
        Container.Rect.Scale = new Vector2(MathF.Min(1, RowWidth / (step * items.Count)));
        for (var i = 0; i < items.Count; i++)
        {
            var cell = pool.ProvideT();
            var id = items[i].GetId();
            var isNamed = showName && (InventoryConst.IsSkin(id) || InventoryConst.IsFrameNormal(id));
            // An outfit or frame shown by name loses its quantity, even if the caller asked for
            // quantities.
            cell.SetItem(id, items[i].GetQuantity(), showQuantity && !isNamed, isNamed, dupSet?.Contains(id) == true);
            // The pool keeps the size and the place that cells have in the window.
            (cell.Rect.Scale, cell.Rect.AnchoredPosition) = (Vector2.One, new Vector2(ItemInitializeX, 0));
            // Hidden while it waits its turn; Fly switches it on after the delay.
            cell.Host.SetActive(false);
            // Targets lie evenly around 0: with a step of 100, three items land at -100, 0 and
            // 100, and four at -150, -50, 50 and 150.
            routines.Add(StartRoutine(Fly(cell, step * (i - (items.Count - 1) / 2f), ItemIntervalTime * i)));
        }
        while (doneCount < items.Count) yield return null;
        // From here on a click may skip the burst, the idle time and the ribbon's exit.
        acceptToForceStop = true;
        if (AnimExplodeEnd.Exists() && AnimExplodeEndName.Length > 0)
        {
            AnimExplodeEnd.Host.SetActive(true);
            AnimExplodeEnd.Play(AnimExplodeEndName, toSetupPose: true);
            yield return Wait.Seconds(AnimExplodeEndSoundDelay);
            AssetSounds.Play(SoundExplode);
        }
        yield return Wait.Seconds(IdleTime);
        AssetSounds.Play(SoundDisappear);
        if (Words().Disappear is { Length: > 0 } disappear)
        {
            Anim.Play(disappear);
            yield return Wait.Seconds(MathF.Max(0, Anim.DurationOf(disappear)));
        }
        // End stops this very routine too, so nothing may follow it.
        End();
    }

    IEnumerator Fly(UIItemId cell, float to, float delay)
    {
        yield return Wait.Seconds(delay);
        AssetSounds.Play(SoundItemBeginMove);
        cell.Host.SetActive(true);
        var slide = cell.Host.TweenAnchoredX(to, ItemFlyTime).SetEase(Ease.OutCubic);
        slides.Add(slide);
        // Waiting for the slide makes doneCount count arrivals and not starts.
        yield return slide;
        AssetSounds.Play(SoundItemReachTarget);
        doneCount++;
    }

    void End()
    {
        Content.SetActiveSoftly(false);
        pool.CollectAll();
        // After a click ShowItems is still under way; left running, it would call End a second
        // time and could break off a later show.
        foreach (var routine in routines) routine.Stop();
        foreach (var slide in slides) slide.Kill();
        routines.Clear();
        slides.Clear();
        IsPlaying = false;
        var done = onDoneFunc;
        // The field is emptied and IsPlaying is false before the callback runs, so the callback
        // may call Play again without its own onDone being wiped.
        onDoneFunc = null;
        done?.Invoke();
    }
}

/// <summary>What the ribbon's skeleton plays in one language.</summary>
[Authored]
public sealed class AnimDefine
{
    /// <summary>
    /// Appear and Disappear play once and Idle loops. An empty name skips that step together with
    /// its wait.
    /// </summary>
    public string Appear = "";
    public string Idle = "";
    public string Disappear = "";
}
