namespace Tolvix.Extras;

/// <summary>Puts single pictures into slots of the figure on its object, whatever its animations show there.</summary>
public sealed class MultipleSpriteAttacher : Component
{
    public List<SpriteAttacherAttrs> Attachers { get; set; } = [];

    /// <summary>Whether the pictures are put back after every step of an animation.</summary>
    public bool OverrideAnimation { get; set; } = true;

    public void Attach()
    {
        if (Get<SkeletonGraphic>() is not { Skeleton: { } skeleton }) return;
        foreach (var attacher in Attachers)
            if (skeleton.FindSlot(attacher.Slot) is { } slot) slot.Attachment = attacher.Attachment;
    }

    protected override void OnActivated() => World.Current.Animating += AttachAgain;

    protected override void OnDeactivated() => World.Current.Animating -= AttachAgain;

    void AttachAgain()
    {
        if (OverrideAnimation) Attach();
    }
}

[Authored]
public sealed class SpriteAttacherAttrs
{
    Attachment? attachment;

    /// <summary>Without one, the slot is empty.</summary>
    public Sprite? Sprite { get; set; }

    public string Slot { get; set; } = "";

    internal Attachment? Attachment
    {
        get
        {
            if (attachment?.Sprite != Sprite) attachment = Sprite == null ? null : new Attachment(Slot, Sprite);
            return attachment;
        }
    }
}
