/*
 * Listens to the account and to feature data only while active, and passes the worn skins and the
 * VIP state to the placeholder beside it. The placeholder keeps them if its character is not there
 * yet.
 */
using PropertyChangedEventArgs = System.ComponentModel.PropertyChangedEventArgs;

namespace Tolvix.Game;

/// <summary>On a character's place: the character wears what the signed-in user wears, and changes with them.</summary>
public sealed class OwnOutfit : Component
{
    CharacterViewPlaceholder Place => field ??= Get<CharacterViewPlaceholder>()!;

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnActivated()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
        // Catches up with whatever changed while nobody was listening.
        Dress();
    }

    protected override void OnDeactivated()
    {
        AccountData.I.PropertyChanged -= OnAccountChanged;
        DataManager.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == "UserEquipedSkins") Dress();
    }

    void OnFeatureDataChanged(FeatureData feature)
    {
        // VIP state decides which pieces may show, so the same outfit can look different
        // afterwards.
        if (feature is VIPData) Dress();
    }

    void Dress() => Place.Wear(InventoryData.I.GetUserEquipedSkins(false), VIPData.I.HasVipAndActive());
}
