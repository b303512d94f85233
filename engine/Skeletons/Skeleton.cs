using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>One figure: the pose of its bones and what its slots show.</summary>
public sealed class Skeleton
{
    readonly int[] usualOrder;

    public Skeleton(SkeletonData data)
    {
        Data = data;
        Bones = new BonePose[data.Bones.Count];
        Slots = new Slot[data.Slots.Count];
        usualOrder = new int[Slots.Length];
        for (var i = 0; i < Slots.Length; i++)
        {
            Slots[i] = new Slot(data.Slots[i]);
            usualOrder[i] = i;
        }
        DrawOrder = usualOrder;
        SetToSetupPose();
    }

    public SkeletonData Data { get; }

    public BonePose[] Bones { get; }

    public Slot[] Slots { get; }

    /// <summary>Indexes of slots, from back to front.</summary>
    public int[] DrawOrder { get; internal set; }

    public Skin? Skin { get; private set; }

    public Slot? FindSlot(string name) => Data.FindSlot(name) is >= 0 and var index ? Slots[index] : null;

    /// <summary>Dresses the figure; slots show their usual attachments again. An unknown name is logged and changes nothing.</summary>
    public bool SetSkin(string name)
    {
        if (Data.FindSkin(name) is { } skin)
        {
            SetSkin(skin);
            return true;
        }
        Log.Warn($"The skeleton {Data.Name} has no skin {name}");
        return false;
    }

    public void SetSkin(Skin? skin)
    {
        Skin = skin;
        SetSlotsToSetupPose();
    }

    public void SetToSetupPose()
    {
        SetBonesToSetupPose();
        SetSlotsToSetupPose();
    }

    public void SetBonesToSetupPose() => Array.Fill(Bones, BonePose.AtRest);

    public void SetSlotsToSetupPose()
    {
        for (var i = 0; i < Slots.Length; i++)
        {
            Slots[i].Color = Data.Slots[i].Color;
            SetAttachment(i, Data.Slots[i].Attachment);
        }
        DrawOrder = usualOrder;
    }

    /// <summary>Shows the attachment that the skin has under that name, or nothing.</summary>
    public void SetAttachment(int slot, string? name) =>
        Slots[slot].Attachment = name == null ? null : Skin?.Find(slot, name) ?? Data.DefaultSkin.Find(slot, name);

    internal void ResetOrder() => DrawOrder = usualOrder;

    /// <summary>Works out where the bones are; <paramref name="matrices"/> take drawings from the frame to their moved place.</summary>
    internal void Place(Matrix3x2[] matrices)
    {
        for (var i = 0; i < Bones.Length; i++)
        {
            var bone = Data.Bones[i];
            ref var pose = ref Bones[i];
            if (pose.Equals(BonePose.AtRest))
            {
                matrices[i] = bone.Parent < 0 ? Matrix3x2.Identity : matrices[bone.Parent];
                continue;
            }
            var (sinX, cosX) = MathF.SinCos(MathHelper.ToRadians(pose.Rotation + pose.Shear.X));
            var (sinY, cosY) = MathF.SinCos(MathHelper.ToRadians(pose.Rotation + pose.Shear.Y));
            var matrix = new Matrix3x2(cosX * pose.Scale.X, sinX * pose.Scale.X, -sinY * pose.Scale.Y, cosY * pose.Scale.Y, 0, 0);
            // Turned and stretched about the joint.
            matrix.M31 = bone.At.X + pose.Move.X - bone.At.X * matrix.M11 - bone.At.Y * matrix.M21;
            matrix.M32 = bone.At.Y + pose.Move.Y - bone.At.X * matrix.M12 - bone.At.Y * matrix.M22;
            matrices[i] = bone.Parent < 0 ? matrix : matrix * matrices[bone.Parent];
        }
    }
}

/// <summary>How a bone differs from its place at rest. Angles are degrees, against the clock.</summary>
public record struct BonePose(float Rotation, Vector2 Move, Vector2 Scale, Vector2 Shear)
{
    public static readonly BonePose AtRest = new(0, Vector2.Zero, Vector2.One, Vector2.Zero);

    public static BonePose Lerp(in BonePose from, in BonePose to, float share) => new(
        MathHelper.Lerp(from.Rotation, to.Rotation, share),
        Vector2.Lerp(from.Move, to.Move, share),
        Vector2.Lerp(from.Scale, to.Scale, share),
        Vector2.Lerp(from.Shear, to.Shear, share));
}

/// <summary>One layer of a figure. What it shows can be replaced without changing other figures.</summary>
public sealed class Slot(SlotData data)
{
    public SlotData Data => data;

    public Attachment? Attachment { get; set; }

    public Color Color { get; set; } = data.Color;
}
