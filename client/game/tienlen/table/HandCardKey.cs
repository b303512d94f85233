using Microsoft.Xna.Framework.Input;

namespace Tolvix.Game;

/// <summary>Lets the keyboard reach a card of the own hand. It lies on the part of the card that can always be seen.</summary>
public sealed class HandCardKey : Component, IFocusTarget
{
    public MyCardView Card => field ??= Host.GetInParent<MyCardView>()!;

    TLMN2MyPlayerView Hand => field ??= Host.GetInParent<TLMN2MyPlayerView>()!;

    bool IsSelected => Card.Data?.Card?.IsSelected == true;

    public bool CanFocus => Hand.CanSelect;

    /// <summary>The frame rises with the card.</summary>
    public SceneObject? Framed => Card.GetCardObject();

    public void OnFocus(bool hasFocus, bool byKeyboard) => Card.OnHover(hasFocus && byKeyboard);

    /// <summary>From a raised card "up" leads on to the buttons.</summary>
    public bool OnKey(KeyPress key)
    {
        if (key.Key != Keys.Space && (key.Key != Keys.Up || IsSelected) && (key.Key != Keys.Down || !IsSelected)) return false;
        if (!key.IsRepeat) Hand.Tap(Card);
        return true;
    }
}
