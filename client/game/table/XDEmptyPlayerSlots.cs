namespace Tolvix.Game;

/// <summary>Marks the free places at a card table. Numbers that have no place are ignored.</summary>
public sealed class XDEmptyPlayerSlots : UIResolver
{
    /// <summary>By their places on the screen.</summary>
    public SceneObject?[] Slots { get; set; } = [];

    public void Show(int slotIndex) => SetShown(slotIndex, true);

    public void Hide(int slotIndex) => SetShown(slotIndex, false);

    public void HideAll() => ShowSlots();

    /// <summary>Marks exactly these.</summary>
    public void ShowSlots(params int[] idxs)
    {
        for (var i = 0; i < Slots.Length; i++) SetShown(i, idxs.Contains(i));
    }

    void SetShown(int slotIndex, bool isShown)
    {
        if (slotIndex >= 0 && slotIndex < Slots.Length) Slots[slotIndex]?.SetActive(isShown);
    }
}
