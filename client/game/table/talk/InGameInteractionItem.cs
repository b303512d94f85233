/*
 * Shows one throwable thing and reports clicks on it. The click handler is attached once, in
 * OnCreated, and reads the fields when clicked, so a repeated Init changes what is reported
 * without adding a second handler.
 */
namespace Tolvix.Game;

/// <summary>One thing to throw.</summary>
public sealed class InGameInteractionItem : UIResolver
{
    Action<InteractionEventArgs>? onThrowItem;

    [UIOutlet("Icon")] public Image Icon { get; set; } = null!;

    [UIOutlet("@[Button] Throw")] public Button BtnSelect { get; set; } = null!;

    [NotAuthored]
    public string Name { get; private set; } = "";

    [NotAuthored]
    public CharacterAnimType AnimBeHit { get; private set; }

    public void Init(InGameInteraction.InteractionItemStorage thing, Action<InteractionEventArgs> callback)
    {
        (Name, AnimBeHit, Icon.Sprite, onThrowItem) = (thing.Name, thing.AnimBeHit, thing.Sprite, callback);
    }

    /// <summary>
    /// Does nothing until Init has supplied the callback.
    /// </summary>
    protected override void OnCreated() => BtnSelect.Clicked += () => onThrowItem?.Invoke(new(Name, AnimBeHit, true));

    /// <param name="Broadcast">The table has yet to learn of it.</param>
    public sealed record InteractionEventArgs(string Name, CharacterAnimType AnimBeHit, bool Broadcast);
}
