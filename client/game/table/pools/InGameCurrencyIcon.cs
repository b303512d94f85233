/*
 * Turns an item id into a state name and, where one is stored, a sprite. RaiseChange keeps the id
 * in a static property and then raises the shared event, which reaches listening icons through
 * OnInvoke. An icon that is activated later catches up by reading the stored id.
 */
namespace Tolvix.Game;

/// <summary>Shows the currency that the table is played for. All such icons follow the table.</summary>
public sealed class InGameCurrencyIcon : Component, IEventListener<int>
{
    const string STATE_GOLD = "@[State] Gold";
    const string STATE_SILVER = "@[State] Silver";
    const string STATE_TOURNEY = "@[State] Tourney";

    /// <summary>The item that is played for.</summary>
    public static int CurrentItemId { get; private set; }

    public static EventDispatcher<int> OnCurrencyItemChanged { get; } = new();

    public UIResolver? State { get; set; }

    public Image? ImgCurrency { get; set; }

    public IconStorage IconByItemIds { get; set; } = [];

    /// <summary>Follows the table; otherwise somebody says what it shows.</summary>
    public bool InGame { get; set; } = true;

    public bool IsValid => this.Exists();

    public static void RaiseChange(int itemId)
    {
        // Stored before the event is raised, so a listener that reads CurrentItemId already finds
        // the new id there.
        CurrentItemId = itemId;
        OnCurrencyItemChanged.RaiseEvent(itemId);
    }

    public void OnInvoke(int value)
    {
        State?.State = value switch
        {
            ItemIds.Tourney => STATE_TOURNEY,
            ItemIds.Silver => STATE_SILVER,
            _ => STATE_GOLD,
        };
        // An id without an entry keeps the earlier sprite, while the state changes all the same.
        if (IconByItemIds.TryGetValue(value, out var sprite)) ImgCurrency?.Sprite = sprite;
    }

    protected override void OnStarted()
    {
        if (InGame) OnCurrencyItemChanged.AddListener(this);
    }

    protected override void OnActivated() => OnInvoke(CurrentItemId);

    protected override void OnDestroyed() => OnCurrencyItemChanged.RemoveListener(this);
}

public sealed class IconStorage : SerializableDictionary<int, Sprite>;
