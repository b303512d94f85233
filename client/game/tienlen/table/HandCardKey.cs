using Microsoft.Xna.Framework.Input;

namespace Tolvix.Game;

/// <summary>Lets the keyboard reach a card of the own hand. It lies on the part of the card that can always be seen.</summary>
public sealed class HandCardKey : Component, IFocusTarget
{
    public MyCardView Card => field ??= Host.GetInParent<MyCardView>()!;

    TLMN2MyPlayerView Hand => field ??= Host.GetInParent<TLMN2MyPlayerView>()!;

    public bool CanFocus => Hand.CanSelect;

    public void OnFocus(bool hasFocus, bool byKeyboard) { }

    public bool OnKey(KeyPress key)
    {
        if (key.Key is not (Keys.Enter or Keys.Space or Keys.Up or Keys.Down) || key.IsRepeat) return false;
        // Enter on a raised card means the whole choice.
        if (key.Key != Keys.Enter || Card.Data?.Card?.IsSelected != true || !Hand.TryPlay()) Hand.Tap(Card);
        return true;
    }

    public void OnText(string text) { }
}
