/*
 * Turns the JSON text of one skeleton into a SkeletonData. Read takes the sections in a fixed
 * order, bones, slots, shapes, skins, animations, because entries look up earlier ones by name in
 * the lists and shapes held here. A position in the bone or slot list is the index that slots,
 * skins and timelines refer to. Entries are read inside Try, so a faulty one is reported with its
 * line and left out, while text that isn't JSON makes Read return null. The lists are not emptied,
 * so an instance serves for one Read.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Engine;

/// <summary>
/// Reads skeletons as people write them. Places are those of the drawings, with y growing downward; movements are seen
/// on the screen: y upward, angles against the clock. A key is [seconds, values..., ease]; the usual ease is InOutSine.
/// </summary>
sealed class SkeletonReader(string name, Action<string> report)
{
    readonly List<BoneData> bones = [];
    readonly List<SlotData> slots = [];
    readonly List<Skin> skins = [];
    readonly List<SkeletonAnimation> animations = [];
    /// <summary>
    /// Attachments by slot that several skins can share, each with its own colours. Needed only
    /// while reading; SkeletonData doesn't get them.
    /// </summary>
    readonly Dictionary<string, JObject> shapes = [];
    Vector2 size;
    string folder = "";

    public SkeletonData? Read(string json)
    {
        try
        {
            var root = JObject.Parse(json, new JsonLoadSettings { LineInfoHandling = LineInfoHandling.Load, CommentHandling = CommentHandling.Ignore });
            // Has to be known before the bones, whose y is turned over with it.
            size = root["size"] is JArray { Count: 2 } numbers ? new Vector2((float)numbers[0], (float)numbers[1]) : new Vector2(400, 640);
            folder = Text(root["drawings"]) ?? "";
            Each(root["bones"], ReadBone);
            Each(root["slots"], ReadSlot);
            foreach (var shape in Members(root["shapes"])) Try(shape, () => shapes.Add(shape.Name, (JObject)shape.Value));
            Each(root["skins"], ReadSkin);
            foreach (var animation in Members(root["animations"])) Try(animation, () => ReadAnimation(animation));
            return new SkeletonData(name, size, bones, slots, skins, animations);
        }
        catch (Exception exception) when (exception is JsonException or FormatException or ArgumentException or InvalidCastException)
        {
            // Only what fails outside Try gets here, such as malformed JSON or a size that isn't
            // made of numbers.
            report($": {exception.Message}");
            return null;
        }
    }

    void ReadBone(JToken bone)
    {
        var at = Numbers(bone["at"]);
        if (at.Length != 2) throw new FormatException("a bone needs its joint's place, such as \"at\": [200, 336]");
        // The parent is sought among the bones read so far, so it must stand above its children,
        // and its index is smaller than theirs; -1 means no parent. In a frame 640 high, a joint
        // at [200, 336] comes to y = 640 - 336 = 304.
        bones.Add(new BoneData(Name(bone), Text(bone["parent"]) is { } parent ? Bone(parent) : -1, new Vector2(at[0], size.Y - at[1])));
    }

    void ReadSlot(JToken slot)
    {
        var slotName = Name(slot);
        // An empty text is a slot that shows nothing of its own accord.
        var usual = Text(slot["attachment"]) ?? slotName;
        slots.Add(new SlotData(slotName, Bone(Text(slot["bone"]) ?? "root"), usual == "" ? null : usual,
            Text(slot["color"]) is { } color ? Colors.Parse(color) : Color.White, (bool?)slot["mirrored"] ?? false));
    }

    void ReadSkin(JToken skin)
    {
        // The order decides who wins: first the parts, then the shape, then the skin's own
        // attachments. The last two go through Skin.Set, which replaces even what a part has
        // hidden. An unknown part or shape leaves out the whole skin, since it joins the list only
        // at the end.
        var made = new Skin(Name(skin));
        if (skin["of"] is JArray parts)
            foreach (var part in parts)
                made.Add(skins.Find(other => other.Name == (string?)part) ?? throw new FormatException($"there is no skin {part} above"));
        if (Text(skin["shape"]) is { } shape)
            AddAttachments(made, shapes.GetValueOrDefault(shape) ?? throw new FormatException($"there is no shape {shape}"), skin);
        if (skin["attachments"] is JObject own) AddAttachments(made, own, skin);
        skins.Add(made);
    }

    void AddAttachments(Skin skin, JObject bySlot, JToken colors)
    {
        foreach (var property in bySlot.Properties())
            Try(property, () =>
            {
                var slot = Slot(property.Name);
                // An object lists attachments by name. A plain text or null belongs to the slot's
                // usual attachment, so a slot without one can't use the short form.
                if (property.Value is JObject several)
                    foreach (var attachment in several.Properties()) skin.Set(slot, attachment.Name, Attachment(attachment.Name, attachment.Value, colors));
                else if (slots[slot].Attachment is { } usual)
                    skin.Set(slot, usual, Attachment(usual, property.Value, colors));
                else
                    throw new FormatException($"the slot {property.Name} needs names for its attachments");
            });
    }

    Attachment? Attachment(string attachment, JToken value, JToken colors) =>
        value.Type == JTokenType.Null ? null : new Attachment(attachment, Sprite(value, colors));

    /// <summary>A drawing with what a skin says of itself, colours and words: those the drawing names as {main}, or else all.</summary>
    string Sprite(JToken value, JToken skin)
    {
        var sprite = folder + (Text(value is JObject ? value["name"] : value) ?? throw new FormatException("a drawing's name is missing"));
        // Decided before the loop, which may itself add a question mark.
        var isChosen = sprite.Contains('?');
        var separator = '?';
        foreach (var (key, given) in (JObject)skin)
        {
            // Entries that aren't text, such as "of" and "attachments", are passed over too.
            if (key is "name" or "shape" || Text(given) is not { } text) continue;
            // With main "#FFF" and line "#000", "hair" becomes "hair?main=#FFF&line=#000", but
            // "hair?main={line}" becomes "hair?main=#000".
            if (isChosen) sprite = sprite.Replace($"{{{key}}}", text);
            else sprite += $"{separator}{key}={text}";
            separator = '&';
        }
        return sprite;
    }

    void ReadAnimation(JProperty animation)
    {
        var timelines = new List<Timeline>();
        var duration = 0f;
        foreach (var bone in Members(animation.Value["bones"]))
            foreach (var change in Members(bone.Value))
                Try(change, () => timelines.Add(ReadBoneTimeline(Bone(bone.Name), change, ref duration)));
        foreach (var slot in Members(animation.Value["slots"]))
            foreach (var change in Members(slot.Value))
                Try(change, () => timelines.Add(ReadSlotTimeline(Slot(slot.Name), change, ref duration)));
        if (animation.Value["order"] is JArray order) Try(order, () => timelines.Add(ReadOrder(order, ref duration)));
        // Without a written duration the animation lasts until the latest of its timelines' last
        // keys.
        animations.Add(new SkeletonAnimation(animation.Name, (float?)animation.Value["duration"] ?? duration, timelines));
    }

    static BoneTimeline ReadBoneTimeline(int bone, JProperty property, ref float duration)
    {
        if (!Enum.TryParse<BoneChange>(property.Name, true, out var change)) throw new FormatException($"a bone can rotate, move, scale or shear, not {property.Name}");
        var (times, keys, eases) = ReadKeys(property.Value, ref duration);
        var values = new Vector2[keys.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var x = (float)keys[i][1];
            // One number scales both ways, but moves and turns only one.
            var hasTwo = keys[i].Count > 2 && keys[i][2].Type != JTokenType.String;
            // A text in third place is the ease, not a second value. So [0.5, 2, "InOutSine"]
            // gives (2, 2) for a scale but (2, 0) for a move, and [0.5, 2, 3] gives (2, 3) for
            // both.
            values[i] = new Vector2(x, hasTwo ? (float)keys[i][2] : change == BoneChange.Scale ? x : 0);
        }
        return new BoneTimeline(bone, change, times, values, eases);
    }

    static Timeline ReadSlotTimeline(int slot, JProperty property, ref float duration)
    {
        var (times, keys, eases) = ReadKeys(property.Value, ref duration);
        return property.Name switch
        {
            "show" => new AttachmentTimeline(slot, times, [.. keys.Select(static key => (string?)key[1])]),
            "color" => new ColorTimeline(slot, times, [.. keys.Select(static key => Colors.Parse((string)key[1]!))], eases),
            _ => throw new FormatException($"a slot can show something or change its color, not {property.Name}"),
        };
    }

    /// <summary>A key is [seconds, slot, the slot that it comes in front of, slot, ...]; without slots all are as usual.</summary>
    OrderTimeline ReadOrder(JArray order, ref float duration)
    {
        var (times, keys, _) = ReadKeys(order, ref duration);
        return new OrderTimeline(times, [.. keys.Select(key =>
        {
            // Each key starts from the usual order, not from the key before, and its pairs work
            // one after the other on the same list. Later in the list is drawn later, hence in
            // front. With slots a, b, c the key [0, "a", "c"] takes out 0, leaving [1, 2], and
            // puts it behind 2: [1, 2, 0]. A last entry without a partner is ignored.
            var sorted = Enumerable.Range(0, slots.Count).ToList();
            for (var i = 1; i + 1 < key.Count; i += 2)
            {
                var moved = Slot((string)key[i]!);
                sorted.Remove(moved);
                sorted.Insert(sorted.IndexOf(Slot((string)key[i + 1]!)) + 1, moved);
            }
            return sorted.ToArray();
        })]);
    }

    static (float[] Times, JArray[] Keys, Ease[] Eases) ReadKeys(JToken value, ref float duration)
    {
        var keys = value.OfType<JArray>().ToArray();
        if (keys.Length == 0) throw new FormatException("keys are missing, such as [[0, 5], [0.5, -5]]");
        var times = keys.Select(static key => (float)key[0]).ToArray();
        // The last key counts as the latest. Nothing sorts the keys, so they must be written in
        // order of time.
        duration = MathF.Max(duration, times[^1]);
        // An ease is looked for only after a value, so the color in [0, "#FFF"] isn't taken for
        // one. A number or an unknown name in last place means InOutSine.
        return (times, keys, [.. keys.Select(static key => key.Count > 2 && Enum.TryParse<Ease>(Text(key[^1]), out var ease) ? ease : Ease.InOutSine)]);
    }

    /// <summary>
    /// Throws instead of returning -1, so callers can use the index unchecked. Of several bones
    /// with one name the first is found.
    /// </summary>
    int Bone(string bone) => bones.FindIndex(other => other.Name == bone) is >= 0 and var index ? index : throw new FormatException($"there is no bone {bone}");

    int Slot(string slot) => slots.FindIndex(other => other.Name == slot) is >= 0 and var index ? index : throw new FormatException($"there is no slot {slot}");

    void Each(JToken? list, Action<JToken> read)
    {
        // A missing section, or one that isn't an array, counts as empty.
        foreach (var item in list as JArray ?? []) Try(item, () => read(item));
    }

    /// <summary>What is wrong is left out, the rest stays.</summary>
    void Try(JToken place, Action read)
    {
        // InvalidOperationException is among those caught because Json.NET throws it when a plain
        // value, such as a number in place of a bone, is asked for a member. What was stored
        // before the failure stays.
        try
        {
            read();
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException or InvalidCastException or InvalidOperationException)
        {
            report($"({((IJsonLineInfo)place).LineNumber}): {exception.Message}");
        }
    }

    static IEnumerable<JProperty> Members(JToken? value) => (value as JObject)?.Properties() ?? [];

    static string Name(JToken value) => Text(value["name"]) ?? throw new FormatException("a name is missing");

    /// <summary>
    /// Numbers and other values aren't converted but count as missing.
    /// </summary>
    static string? Text(JToken? value) => value is { Type: JTokenType.String } ? (string?)value : null;

    static float[] Numbers(JToken? value) => value is JArray array ? [.. array.Select(static number => (float)number)] : [];
}
