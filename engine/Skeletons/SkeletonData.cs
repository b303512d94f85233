using System.Text;

namespace Tolvix.Engine;

/// <summary>
/// What a kind of figure is made of: bones, slots, skins and animations. Everything that shows such a figure shares it.
/// Lengths are the drawings' own units, from the lower left corner of the frame that they share, y grows upward.
/// </summary>
public sealed class SkeletonData
{
    static readonly Dictionary<string, SkeletonData?> known = [];

    readonly Dictionary<string, int> slots = [];
    readonly Dictionary<string, Skin> skins = [];
    readonly Dictionary<string, SkeletonAnimation> animations = [];

    internal SkeletonData(string name, Vector2 size, List<BoneData> bones, List<SlotData> slots, List<Skin> skins, List<SkeletonAnimation> animations)
    {
        Name = name;
        Size = size;
        Bones = bones;
        Slots = slots;
        Skins = skins;
        Animations = animations;
        for (var i = 0; i < slots.Count; i++) this.slots.TryAdd(slots[i].Name, i);
        foreach (var skin in skins) this.skins.TryAdd(skin.Name, skin);
        foreach (var animation in animations) this.animations.TryAdd(animation.Name, animation);
        DefaultSkin = FindSkin("default") ?? new Skin("default");
    }

    public string Name { get; }

    /// <summary>The frame that all its drawings share.</summary>
    public Vector2 Size { get; }

    /// <summary>Parents before their children.</summary>
    public IReadOnlyList<BoneData> Bones { get; }

    /// <summary>From back to front.</summary>
    public IReadOnlyList<SlotData> Slots { get; }

    public IReadOnlyList<Skin> Skins { get; }

    public IReadOnlyList<SkeletonAnimation> Animations { get; }

    /// <summary>Gives what the chosen skin lacks.</summary>
    public Skin DefaultSkin { get; }

    /// <summary>-1 when there is none.</summary>
    public int FindSlot(string name) => slots.GetValueOrDefault(name, -1);

    public Skin? FindSkin(string name) => skins.GetValueOrDefault(name);

    public SkeletonAnimation? FindAnimation(string name) => animations.GetValueOrDefault(name);

    /// <summary>Whether Get would find a file.</summary>
    public static bool Exists(string name) => known.GetValueOrDefault(name) != null || File.Exists(PathOf(name));

    /// <summary>Of assets/skeletons/NAME.json. Null, and an entry in the log, when that can't be read.</summary>
    public static SkeletonData? Get(string name)
    {
        if (known.TryGetValue(name, out var data)) return data;
        var file = PathOf(name);
        try
        {
            data = Parse(name, File.ReadAllText(file, Encoding.UTF8), problem => Log.Error($"{file}{problem}"));
        }
        catch (IOException exception)
        {
            Log.Error($"{file}: {exception.Message}");
        }
        return known[name] = data;
    }

    static string PathOf(string name) => Assets.PathOf($"skeletons/{name}.json");

    /// <summary>
    /// Reports each problem with its place, such as "(12): there is no slot tophat", and goes on without that part.
    /// Null when the text is no skeleton at all.
    /// </summary>
    public static SkeletonData? Parse(string name, string json, Action<string> report) => new SkeletonReader(name, report).Read(json);
}

/// <param name="Parent">Index of the bone that it hangs on, -1 for none.</param>
/// <param name="At">The joint's place on the frame when nothing moves.</param>
public sealed record BoneData(string Name, int Parent, Vector2 At);

/// <param name="Attachment">Name of what it shows when nothing else is asked for.</param>
/// <param name="IsMirrored">Its drawings are made for the other side of the frame.</param>
public sealed record SlotData(string Name, int Bone, string? Attachment, Color Color, bool IsMirrored);
