/*
 * Dresses the character of a cell in the outfit of its data, once the view is loaded and only if
 * the pieces differ from those last put on.
 */
namespace Tolvix.Game;

public sealed class UICellClothesData(ClothesSet set) : BaseCellData
{
    public ClothesSet Set => set;
}

/// <summary>A design, worn by somebody.</summary>
public sealed class UICellClothes : UICell
{
    string currHash = "";

    [UIOutlet("Character")] CharacterViewPlaceholder characterView = null!;
    [UIOutlet("@[Text] Index")] Label textIndex = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellClothesData { Set: var design } data) return;
        textIndex.Text = $"{data.UniqueId}";
        if (characterView.View is not { } character || currHash == design.GetMd5()) return;
        currHash = design.GetMd5();
        character.SetSkinAsync(design.set, true, true);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        characterView.InitSet = DefaultSkins.GetDefaultSet();
        // Refresh leaves before dressing while there is no view, so it runs again when the
        // character is loaded.
        characterView.OnCharacterLoaded += _ => Refresh();
    }
}
