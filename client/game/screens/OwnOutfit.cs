/*
 * Keeps the character in a CharacterViewPlaceholder dressed in the user's equipped skins while the
 * component is active. Activation subscribes to account and feature changes and dresses once; each
 * relevant change runs Dress again, and deactivation drops both subscriptions.
 */
using PropertyChangedEventArgs = System.ComponentModel.PropertyChangedEventArgs;

namespace Vostrel.Game;

/// <summary>On a character's place: the character wears what the signed-in user wears, and changes with them.</summary>
public sealed class OwnOutfit : Component
{
    CharacterViewPlaceholder Place => field ??= Get<CharacterViewPlaceholder>()!;

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnActivated()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
        // Changes made while this was inactive reached no handler here, so each activation reads
        // the outfit afresh.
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
        if (feature is VIPData) Dress();
    }

    void Dress()
    {
        var isVip = VIPData.I.HasVipAndActive();
        // The placeholder gets the values first because its View can still be null.
        var outfit = Place.InitSet = InventoryData.I.GetUserEquipedSkins(false);
        (Place.InitCheckVip, Place.InitIsVip) = (true, isVip);
        if (Place.View is not { } character) return;
        (character.CheckVip, character.IsVip) = (true, isVip);
        character.SetSkinAsync(outfit, true, true);
    }
}
