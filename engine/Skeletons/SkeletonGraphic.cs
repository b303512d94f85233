using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>Shows a skeleton, as large as fits into the rectangle and standing on its lower edge.</summary>
public sealed class SkeletonGraphic : Graphic
{
    Matrix3x2[] matrices = [];
    SkeletonData? data;
    string source = "";
    Once? once;
    int plays;
    bool hasAppeared;

    /// <summary>Name of the skeleton in assets/skeletons.</summary>
    public string Source
    {
        get => source;
        set
        {
            source = value;
            Data = value == "" ? null : SkeletonData.Get(value);
        }
    }

    /// <summary>Takes effect with <see cref="Initialize"/>, at the latest when the graphic becomes active.</summary>
    [NotAuthored]
    public SkeletonData? Data
    {
        get => data;
        set
        {
            if (data == value) return;
            data = value;
            Skeleton = null;
            Player = null;
        }
    }

    public string InitialSkin { get; set; } = "";

    public string StartingAnimation { get; set; } = "";

    public bool StartingLoop { get; set; } = true;

    public float TimeScale { get; set; } = 1;

    /// <summary>Null until there is data.</summary>
    public Skeleton? Skeleton { get; private set; }

    public AnimationPlayer? Player { get; private set; }

    public bool IsValid => Skeleton != null;

    /// <summary>The skeleton was made anew, and what was changed on the old one is gone.</summary>
    public event Action<SkeletonGraphic>? Rebuilt;

    /// <summary>Makes the skeleton from its data, if there is none yet or it is to be replaced.</summary>
    public void Initialize(bool overwrite = false)
    {
        if (data == null || IsValid && !overwrite) return;
        once = null;
        Skeleton = new Skeleton(data);
        Player = new AnimationPlayer(Skeleton);
        Player.Completed += OnCompleted;
        matrices = new Matrix3x2[data.Bones.Count];
        if (InitialSkin != "") Skeleton.SetSkin(InitialSkin);
        if (StartingAnimation != "") Player.Set(StartingAnimation, StartingLoop);
        Rebuilt?.Invoke(this);
    }

    /// <summary>Begins to load everything that it can ever show, so that a short effect is there from its first moment.</summary>
    public void Preload() =>
        Sprites.Preload((data?.Skins ?? []).SelectMany(static skin => skin.Attachments.Values).OfType<Attachment>().Select(static attachment => attachment.SpriteName).Distinct());

    /// <summary>Seconds, or -1 for an unknown animation.</summary>
    public float DurationOf(string animation) => data?.FindAnimation(animation)?.Duration ?? -1;

    /// <summary>Plays an animation in place of whatever was playing or waiting to be played. Returns how many plays there were.</summary>
    public int Play(string animation, bool loops = false, bool clear = false, bool toSetupPose = false)
    {
        Begin(animation, loops, clear, toSetupPose);
        return plays;
    }

    /// <summary>
    /// Plays an animation to its end and goes over to another. If something else is played meanwhile, that stays and
    /// <paramref name="done"/> is never called.
    /// </summary>
    public int PlayOnce(string animation, string next = "", bool nextLoops = true, Action? done = null, bool clear = false, bool toSetupPose = false)
    {
        if (Begin(animation, false, clear, toSetupPose)) once = new Once(next, nextLoops, done);
        else done?.Invoke();
        return plays;
    }

    protected override void OnActivated()
    {
        Initialize();
        World.Current.Animating += Animate;
    }

    protected override void OnDeactivated() => World.Current.Animating -= Animate;

    protected internal override void Draw(DrawBatch batch)
    {
        if (Skeleton == null) return;
        Skeleton.Place(matrices);
        var frame = data!.Size;
        var room = Rect.Size;
        var scale = MathF.Min(room.X / frame.X, room.Y / frame.Y);
        var corner = Rect.Min;
        var toWorld = new Matrix3x2(scale, 0, 0, scale, corner.X + (room.X - frame.X * scale) / 2, corner.Y) * Rect.Matrix;
        var mirror = new Matrix3x2(-1, 0, 0, 1, frame.X, 0);
        // Nobody comes in bald and dresses before all eyes.
        if (!hasAppeared && Skeleton.Skin != null)
        {
            hasAppeared = true;
            foreach (var slot in Skeleton.Slots)
                if (slot.Attachment is { Sprite: var worn }) hasAppeared &= batch.IsReady(worn, matrices[slot.Data.Bone] * toWorld);
            if (!hasAppeared) return;
        }
        foreach (var index in Skeleton.DrawOrder)
        {
            var slot = Skeleton.Slots[index];
            if (slot.Attachment is not { Sprite: var sprite }) continue;
            var matrix = matrices[slot.Data.Bone] * toWorld;
            if (slot.Data.IsMirrored) matrix = mirror * matrix;
            // Drawings measure from the top of the frame.
            var min = new Vector2(sprite.Origin.X, frame.Y - sprite.Origin.Y - sprite.Size.Y);
            batch.Draw(sprite, matrix, min, sprite.Size, Multiply(slot.Color, Color));
        }
    }

    void Animate() => Player?.Advance(World.Current.Time.Delta * TimeScale);

    bool Begin(string animation, bool loops, bool clear, bool toSetupPose)
    {
        plays++;
        once = null;
        Initialize();
        if (clear) Player?.Clear();
        if (toSetupPose) Skeleton?.SetToSetupPose();
        return Player != null && Player.Set(animation, loops);
    }

    void OnCompleted(SkeletonAnimation animation)
    {
        if (once is not { } ended) return;
        once = null;
        if (ended.Next != "") Play(ended.Next, ended.NextLoops);
        ended.Done?.Invoke();
    }

    static Color Multiply(Color a, Color b) => b == Color.White ? a : new Color(a.R * b.R / 255, a.G * b.G / 255, a.B * b.B / 255, a.A * b.A / 255);

    sealed record Once(string Next, bool NextLoops, Action? Done);
}
