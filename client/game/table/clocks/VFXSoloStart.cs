/*
 * Runs a timed intro in which two player panels slide in, stay for a while and slide out again.
 * Play is a coroutine: it hides the groups in AlphaControls, switches the container on and hands
 * one profile to each SPlayer, which fills in its own labels and dresses its character. Duration
 * covers the whole intro, and LeaveSeconds is taken out of its end. A character that is not loaded
 * yet gets its pose later, from a callback.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Puts two players face to face before they play for a pot.</summary>
public sealed class VFXSoloStart : Component
{
    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("@[Text] Bet")] public Label TextBet { get; set; } = null!;

    /// <summary>What they play for.</summary>
    [UIOutlet("Stake")] public SceneObject Stake { get; set; } = null!;

    [UIOutlet("Versus")] public SkeletonGraphic Anim { get; set; } = null!;

    public string AnimName { get; set; } = "animation";

    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 3;

    /// <summary>Seconds at the end in which both halves open again.</summary>
    public float LeaveSeconds { get; set; }

    public SPlayer Left { get; set; } = new();

    public SPlayer Right { get; set; } = new();

    /// <summary>What is not to be seen meanwhile.</summary>
    public CanvasGroup[] AlphaControls { get; set; } = [];

    /// <summary>Begins to load the pictures, for a table where they will be needed.</summary>
    public void Prepare()
    {
        Anim.Preload();
        // Images without a sprite or with an empty name drop out, and a name that several images
        // share is asked for once.
        Sprites.Preload(Container.GetAllInChildren<Image>(true).Select(static image => image.Sprite?.Name).OfType<string>().Where(static name => name != "").Distinct());
    }

    /// <summary>A routine that shows both, the signed-in user on the left.</summary>
    public IEnumerator Play(IPublicProfile[] players, long betMoney)
    {
        if (players.Length < 2) yield break;
        // Swaps the sides only if the user is players[1]. For somebody who is neither of the two,
        // players[0] stands on the left.
        var isMeSecond = players[1].UserId == AccountData.I.UserId;
        TextBet.Text = GlobalApp.Resolve<ILocalizationManager>().Get("VFX_SOLO_START_BET_MONEY", Utils.FormatMoneyBKM(betMoney));
        SetOthers(0);
        try
        {
            Container.SetActive(true);
            Anim.Host.SetActive(true);
            Stake.SetActive(true);
            Utils.PlayAnimOnceControl(Anim, AnimName, "", false, null, true, true);
            Left.Play(players[isMeSecond ? 1 : 0]);
            Right.Play(players[isMeSecond ? 0 : 1]);
            // With a Duration of 3 and LeaveSeconds of 0.5 this waits 2.5 seconds, and the wait
            // after Leave adds the other 0.5.
            yield return Wait.Seconds(Duration - LeaveSeconds);
            Anim.Host.SetActive(false);
            Stake.SetActive(false);
            // They open upon the players.
            SetOthers(1);
            Left.Leave(LeaveSeconds);
            Right.Leave(LeaveSeconds);
            yield return Wait.Seconds(LeaveSeconds);
        }
        finally
        {
            // Reached also when the routine throws or is disposed halfway, so the other groups
            // don't stay hidden. The container may be destroyed by then.
            if (Container.Exists()) Container.SetActive(false);
            SetOthers(1);
        }
    }

    protected override void OnCreated() => Container.SetActive(false);

    void SetOthers(float opacity)
    {
        foreach (var group in AlphaControls)
            if (group.Exists()) group.Opacity = opacity;
    }

    /// <summary>One of the two.</summary>
    [Authored]
    public sealed class SPlayer
    {
        /// <summary>
        /// The skins whose appear effect still has to be played once the character is loaded; null
        /// when none is waiting.
        /// </summary>
        int[]? pendingSkinSet;
        /// <summary>
        /// Keeps the handler from being added again with each Play, as it is never removed.
        /// </summary>
        bool isBindCharacterLoaded;

        public SceneObject Container { get; set; } = null!;

        public AvatarPublicController? Avatar { get; set; }

        public CharacterViewPlaceholder? CharacterHolder { get; set; }

        public Label? TextGold { get; set; }

        /// <summary>What the character does all the time.</summary>
        public string Pose { get; set; } = "Duel";

        /// <summary>Anchored positions.</summary>
        public Vector2 From { get; set; }

        public Vector2 To { get; set; }

        public float Duration { get; set; } = 0.5f;

        public Ease Easing { get; set; } = Ease.OutBack;

        public void Play(IPublicProfile profile)
        {
            AssetSounds.Play(SoundNames.SoundSoloVs);
            Avatar?.SetProfile(profile, false);
            TextGold?.Text = Utils.FormatMoneyBKM(profile.Wallet?.gold ?? 0);
            Dress(profile);
            Container.SetActive(true);
            // Set before the tween, which is given only its target. Leave goes back to this same
            // place.
            Container.Rect.AnchoredPosition = From;
            Container.TweenAnchoredPosition(To, Duration).SetEase(Easing);
        }

        public void Leave(float seconds) => Container.TweenAnchoredPosition(From, seconds).SetEase(Ease.InQuad);

        void Dress(IPublicProfile profile)
        {
            if (!CharacterHolder.Exists()) return;
            var set = profile.UserMetadata?.skinIds ?? [];
            var isVip = VIPData.I?.HasVipAndActive(profile) == true;
            CharacterHolder.Wear(set, isVip);
            if (CharacterHolder.View.Exists())
            {
                CharacterHolder.View.PlayForegroundAppearFX(set);
                CharacterHolder.View.Graphic.Play(Pose, true);
                return;
            }
            // The handler reads this field and not the local set, so a second Play before loading
            // ends replaces the skins of the first.
            pendingSkinSet = set;
            if (isBindCharacterLoaded) return;
            isBindCharacterLoaded = true;
            CharacterHolder.OnCharacterLoaded += holder =>
            {
                // The effect plays once for each waiting set; a later load without one only starts
                // the pose.
                if (pendingSkinSet != null) holder.View!.PlayForegroundAppearFX(pendingSkinSet);
                pendingSkinSet = null;
                holder.View!.Graphic.Play(Pose, true);
            };
        }
    }
}
