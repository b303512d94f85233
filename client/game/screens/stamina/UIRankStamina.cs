/*
 * Binds the shared stamina display to ranked matches through their ad ticket, state key and item
 * id.
 */
namespace Tolvix.Game;

/// <summary>What ranked matches take.</summary>
public sealed class UIRankStamina : UIStaminaBase
{
    protected override string GetAdTicketType() => AdTicketType.DailyStamina;

    protected override string GetStateKey_StaminaType() => StaminaData.Ranked;

    protected override int GetStamina_ItemId() => ItemIds.Stamina;
}
