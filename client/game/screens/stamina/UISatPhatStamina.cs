/*
 * Binds the shared stamina display to the second stamina's ad ticket, state key and item id.
 */
namespace Tolvix.Game;

/// <summary>What sat phat matches take.</summary>
public sealed class UISatPhatStamina : UIStaminaBase
{
    protected override string GetAdTicketType() => AdTicketType.DailyStamina2;

    protected override string GetStateKey_StaminaType() => StaminaData.SatPhat;

    protected override int GetStamina_ItemId() => ItemIds.Stamina2;
}
