/*
 * Fills a panel with one pooled button for each entry of EmojiStorage and reports the chosen mood
 * through OnPlayAnim. OnStarted wires the open and close buttons and starts the routine that
 * builds the pool and then the items. A click on an item comes back through its callback to
 * OnClickPlayAnim, which checks the permission, raises the event and closes the panel. Playing the
 * animation and sound is not done here but left to listeners or a derived class.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The moods that a player's character can show, to choose from.</summary>
public class InGameEmoji : UIResolver
{
    const int ReadyButtons = 10;
    const int MadePerFrame = 20;

    readonly List<InGameMojiItem> items = [];
    QuickPool<InGameMojiItem>? pool;

    /// <summary>One was chosen.</summary>
    public event Action<PlayEmojiArgs>? OnPlayAnim;

    [UIOutlet("Moods")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Cache")] public SceneObject Cahce { get; set; } = null!;

    [UIOutlet("Mood")] public InGameMojiItem Template { get; set; } = null!;

    /// <summary>In the order in which they lie.</summary>
    public EmojiConfigStorage EmojiStorage { get; set; } = [];

    [UIOutlet("Panel")] public SceneObject Ga { get; set; } = null!;

    [UIOutlet("@[Button] CloseMoods", true)] public Button? CloseButton { get; set; }

    [UIOutlet("@[Button] Moods", true)] public Button? OpenButton { get; set; }

    public EmojiConfig? GetConfig(CharacterAnimType anim) => EmojiStorage.GetValueOrDefault(anim);

    public virtual void OnClickOpen()
    {
        if (CheckCondition()) Ga.SetActive(true);
    }

    public virtual void OnClickClose() => Ga.SetActive(false);

    public virtual void OnClickPlayAnim(PlayEmojiArgs args)
    {
        // Asked again although opening asked already, because the permission can change while the
        // panel is open. A refused choice leaves the panel as it is.
        if (!CheckCondition()) return;
        RaisePlayAnim(args);
        OnClickClose();
    }

    /// <summary>
    /// Only the declaring class can invoke an event, so derived classes raise it through this
    /// method.
    /// </summary>
    protected void RaisePlayAnim(PlayEmojiArgs args) => OnPlayAnim?.Invoke(args);

    protected override void OnCreated() => Ga.SetActive(false);

    protected override void OnStarted()
    {
        CloseButton?.Clicked += () => OnClickClose();
        OpenButton?.Clicked += () => OnClickOpen();
        GlobalCoroutine.I.StartCoroutine(InitInGameEmoji());
    }

    protected virtual IEnumerator InitInGameEmoji()
    {
        if (pool is not { IsInitialized: true })
        {
            pool = new(Template, Container, ReadyButtons, Cahce);
            yield return pool.Initialize(MadePerFrame);
        }
        // The routine runs on GlobalCoroutine and has just waited for the pool, so this view may
        // be gone by now.
        if (!this.Exists()) yield break;
        foreach (var (anim, config) in EmojiStorage)
        {
            var item = pool.ProvideT();
            // The lambda calls the virtual method, so a derived class receives the click in its
            // own override.
            item.Init(args => OnClickPlayAnim(args), anim, config);
            items.Add(item);
        }
    }

    /// <summary>
    /// Only an explicit false refuses. With no ITableTalk above, the pattern does not match null
    /// and the answer is true.
    /// </summary>
    bool CheckCondition() => Host.GetInParent<ITableTalk>() is not { CanPlayEmoji: false };

    /// <summary>A mood's picture and sound.</summary>
    [Authored]
    public sealed class EmojiConfig
    {
        public Sprite? Sprite { get; set; }

        public SoundNames Sound { get; set; }

        /// <summary>Seconds after the character has begun to move.</summary>
        public float SoundDelay { get; set; }

        /// <summary>When the signed-in user sent it.</summary>
        public float MyVolume { get; set; } = 1;

        public float TheirVolume { get; set; } = 0.8f;
    }

    public sealed class EmojiConfigStorage : SerializableDictionary<CharacterAnimType, EmojiConfig>;

    /// <param name="IsActive">The signed-in user chose it just now; otherwise the table told of it.</param>
    public sealed record PlayEmojiArgs(EmojiConfig config, CharacterAnimType anim, bool IsActive);
}
