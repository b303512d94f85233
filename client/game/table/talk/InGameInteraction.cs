using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>
/// What can be thrown at the player of one seat, to choose from. It also knows how that player's own character throws at
/// the others, and what happens to whom something hits.
/// </summary>
public sealed class InGameInteraction : UIResolver
{
    const int ReadyButtons = 15;
    const int MadePerFrame = 20;
    const int FramesBetweenLooks = 15;

    QuickPool<InGameInteractionItem>? pool;

    /// <summary>One was chosen.</summary>
    public event Action<InGameInteractionItem.InteractionEventArgs>? OnThrowItem;

    /// <summary>Where a seat lies, seen from the one that throws.</summary>
    public enum TargetDir { Left, Right, Mid }

    [UIOutlet("Things")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Cache")] public SceneObject Cache { get; set; } = null!;

    [UIOutlet("Thing")] public InGameInteractionItem ItemTemplate { get; set; } = null!;

    [UIOutlet("Panel")] public SceneObject Ga { get; set; } = null!;

    [UIOutlet("@[Button] Things", true)] public Button? BtnOpen { get; set; }

    [UIOutlet("@[Button] CloseThings", true)] public Button? BtnClose { get; set; }

    /// <summary>A seat that isn't named lies to the left.</summary>
    public TargetDirectionStorage TargetDirs { get; set; } = [];

    /// <summary>In the order in which they lie.</summary>
    public InteractionStorage ItemStorage { get; set; } = [];

    /// <summary>Seconds between the move of the arm and the start of the thing.</summary>
    public float TimeBeginThrow { get; set; } = 0.2f;

    public CharacterAnimType GetThrowAnim(PlayerViewBase target) => TargetDirs.GetValueOrDefault(target) switch
    {
        TargetDir.Right => CharacterAnimType.ThrowRight,
        TargetDir.Mid => CharacterAnimType.ThrowMid,
        _ => CharacterAnimType.ThrowLeft,
    };

    public CharacterAnimType GetHitAnim(string itemName) => TryGetThrowItemConfig(itemName, out var item) ? item.AnimBeHit : CharacterAnimType.BeHit;

    public bool TryGetThrowItemConfig(string name, [NotNullWhen(true)] out InteractionItemStorage? item) => ItemStorage.TryGetValue(name, out item);

    public void ClickOpen()
    {
        if (CheckCondition()) Ga.SetActive(true);
    }

    public void ClickClose() => Ga.SetActive(false);

    public void OnClickThrowItem(InGameInteractionItem.InteractionEventArgs args)
    {
        if (!CheckCondition()) return;
        ClickClose();
        OnThrowItem?.Invoke(args);
    }

    protected override void OnCreated() => Ga.SetActive(false);

    protected override void OnActivated() => ShowButton();

    protected override void OnStarted()
    {
        GlobalCoroutine.I.StartCoroutine(Initialize());
        BtnOpen?.Clicked += ClickOpen;
        BtnClose?.Clicked += ClickClose;
    }

    // What the user may do changes with the table: whoever watches takes a seat, whoever waits begins to play.
    protected override void OnUpdate()
    {
        if (World.Current.Time.Frame % FramesBetweenLooks == 0) ShowButton();
    }

    void ShowButton() => BtnOpen?.Host.SetActive(CheckCondition());

    IEnumerator Initialize()
    {
        pool = new(ItemTemplate, Container, ReadyButtons, Cache);
        yield return pool.Initialize(MadePerFrame);
        if (!this.Exists()) yield break;
        foreach (var thing in ItemStorage.Values) pool.ProvideT().Init(thing, OnClickThrowItem);
    }

    bool CheckCondition() => Host.GetInParent<ITableTalk>() is { CanThrowItems: true };

    /// <summary>Something to throw, and what it does.</summary>
    [Authored]
    public sealed class InteractionItemStorage
    {
        /// <summary>Its name is the thing's, also as a skin of what flies.</summary>
        public Sprite? Sprite { get; set; }

        /// <summary>What whom it hits does.</summary>
        public CharacterAnimType AnimBeHit { get; set; } = CharacterAnimType.BeHit;

        /// <summary>How many fly at once.</summary>
        public int Count { get; set; } = 1;

        /// <summary>A gift is handed over, not thrown.</summary>
        public bool IsPositiveAction { get; set; }

        public bool OverrideThrowAnim { get; set; }

        public CharacterAnimType AnimThrowOverrided { get; set; }

        /// <summary>Flies on after it jumped ahead on its way.</summary>
        public bool IsFlyingTo { get; set; } = true;

        /// <summary>How far before its end the hit begins to show.</summary>
        public float ReachAnimDistance { get; set; } = 150;

        /// <summary>How far before its end it jumps; 0 for not at all.</summary>
        public float TeleportToDistance { get; set; }

        public SoundNames ThrowSound { get; set; }

        public SoundNames HitSound { get; set; }

        public string Name => Sprite == null ? "" : Sprite.Name[(Sprite.Name.LastIndexOf('/') + 1)..];
    }

    public sealed class InteractionStorage : SerializableDictionary<string, InteractionItemStorage>;

    public sealed class TargetDirectionStorage : SerializableDictionary<PlayerViewBase, TargetDir>;
}
