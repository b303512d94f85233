/*
 * Dresses a character in an outfit and lists the outfit's pieces in a fixed set of cells made once
 * from a template. The outfit comes from DataContext, either ready-made or looked up from a legend
 * set record. The character may load before or after the outfit is known, so both events call
 * RefreshCharacter, which acts when the two are there.
 */
namespace Tolvix.Game;

/// <summary>Shows a character in a whole outfit, and its pieces.</summary>
public sealed class SkinSetPreviewController : UIController
{
    /// <summary>
    /// Null when the data context is of another type or its legend set isn't found; the rest of the
    /// screen is then left untouched.
    /// </summary>
    SkinSetPreviewData? setInfo;
    UICellLegendItem[] items = [];

    [UIOutlet("@[Text] Title")] Label textTabName = null!;
    [UIOutlet("Character")] CharacterViewPlaceholder characterView = null!;
    [UIOutlet("Pieces")] SceneObject skinContainer = null!;
    [UIOutlet("Piece")] UICellLegendItem template = null!;

    /// <summary>
    /// Read once in OnCreated, so a later change has no effect on the number of cells.
    /// </summary>
    public int MaxItems { get; set; } = 11;

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    protected override void OnCreated()
    {
        template.Host.SetActive(false);
        items = [.. Enumerable.Range(0, MaxItems).Select(_ => template.Host.Clone(skinContainer).Get<UICellLegendItem>()!)];
        characterView.OnCharacterLoaded += _ => RefreshCharacter();
        base.OnCreated();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        setInfo = DataContext switch
        {
            SkinSetPreviewData data => data,
            ConfigLegendSetRecord record when Config.ConfigLegendSet.GetLegendSets(record.Id, out var pieces, out var full) => new($"LEGEND_SET_NAME_{record.Id}", full!, pieces!),
            _ => null,
        };
        if (setInfo == null) return;
        textTabName.Text = LocalizationManager.I!.Get(setInfo.Name);
        // Given to the placeholder as well, because RefreshCharacter does nothing while the
        // character is still loading.
        characterView.InitSet = setInfo.CharacterFullSet;
        RefreshCharacter();
        // Ids that are not known skins drop out here, so they leave no gaps among the cells.
        var shown = setInfo.VisibleListSet.Select(static id => Config.ConfigSkin.Map.TryGet(id, out var skin) ? skin : null).OfType<ConfigSkinRecord>().ToArray();
        // With 4 pieces and 11 cells, the cells 0 to 3 are filled and 4 to 10 hidden; of 13 pieces
        // the first 11 are shown.
        for (var i = 0; i < items.Length; i++)
        {
            if (i < shown.Length) items[i].SetDataContext(new UICellLegendItemData(shown[i]), true);
            items[i].Host.SetActive(i < shown.Length);
        }
    }

    void RefreshCharacter()
    {
        if (setInfo == null || !characterView.View.Exists()) return;
        characterView.View.SetSkinAsync(setInfo.CharacterFullSet, true, true);
        characterView.View.PlayForegroundAppearFX(setInfo.CharacterFullSet);
    }
}

/// <summary>An outfit to be shown.</summary>
/// <param name="Name">A text key.</param>
/// <param name="VisibleListSet">The pieces that it is about.</param>
public sealed record SkinSetPreviewData(string Name, int[] CharacterFullSet, int[] VisibleListSet)
{
    /// <summary>
    /// Asks about the listed pieces, not about everything that the character wears.
    /// </summary>
    public bool Contains(int id) => VisibleListSet.Contains(id);
}

public sealed class UICellLegendItemData(ConfigSkinRecord record) : BaseCellData
{
    public ConfigSkinRecord Record => record;
}

/// <summary>A piece of the outfit.</summary>
public sealed class UICellLegendItem : UICell
{
    [UIOutlet("Picture")] Image thumbnail = null!;
    [UIOutlet("Rarity")] Graphic imgRarity = null!;
    [UIOutlet("@[Text] Name")] Label textName = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellLegendItemData { Record: var record }) return;
        thumbnail.Sprite = AssetSkinThumbnails.GetSkinThumbnail(record.Id);
        imgRarity.Color = GlobalApp.Resolve<IConfigAll>().ConfigSkin.GetSkinRarityColor(record.Id);
        textName.Text = LocalizationManager.I!.Get($"SKIN_{record.Id}");
    }
}
