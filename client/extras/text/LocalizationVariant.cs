/*
 * Switches an object's picture, child objects or skeleton to the current language. The base class
 * decides at activation whether something has to change, and the derived classes do it in Apply,
 * falling back to a default when the language has no entry. Nothing here listens for a language
 * change, so an object that stays active is not updated by this code until its next activation.
 */
namespace Tolvix.Extras;

/// <summary>Shows another thing in another language: applied at the first activation, and at a later one if the language changed.</summary>
public abstract class LocalizationVariant : Component
{
    /// <summary>
    /// Null until the first Apply, which equals no language and so lets the first activation
    /// through.
    /// </summary>
    Language? appliedLanguage;

    protected abstract void Apply(Language language);

    protected override void OnActivated()
    {
        // Without a manager nothing is recorded, so the next activation tries again.
        if (LocalizationManager.I is not { } manager || manager.CurrentLanguage == appliedLanguage) return;
        Apply(manager.CurrentLanguage);
        // Recorded after Apply, so one that throws is repeated at the next activation.
        appliedLanguage = manager.CurrentLanguage;
    }
}

public sealed class LocalizationImage : LocalizationVariant
{
    public Sprite? DefaultSprite { get; set; }

    public Dictionary<Language, Sprite> Sprites { get; set; } = [];

    protected override void Apply(Language language)
    {
        if (Get<Image>() is { } image) image.Sprite = Sprites.GetValueOrDefault(language, DefaultSprite!);
    }
}

public sealed class LocalizationObject : LocalizationVariant
{
    public SceneObject? DefaultObject { get; set; }

    public Dictionary<Language, SceneObject> LocObjects { get; set; } = [];

    protected override void Apply(Language language)
    {
        // Hidden first, as an object may serve two languages: if it is the chosen one, it is shown
        // again below.
        foreach (var variant in LocObjects.Values) variant.SetActive(false);
        var chosen = LocObjects.GetValueOrDefault(language, DefaultObject!);
        if (chosen.Exists()) chosen.SetActive(true);
    }
}

/// <summary>Another skin or another animation of the skeleton on the same object.</summary>
public sealed class LocalizationSkeletonGraphic : LocalizationVariant
{
    public enum Mode { Animation = 0, Skin = 1 }

    /// <summary>
    /// Decides whether the texts in Locs and DefaultLOC name animations or skins.
    /// </summary>
    public Mode Changes { get; set; }

    public bool IsAnimLoop { get; set; } = true;

    public string DefaultLOC { get; set; } = "";

    /// <summary>What the chosen skin plays, if anything.</summary>
    public string SkinModeAnimation { get; set; } = "";

    public Dictionary<Language, string> Locs { get; set; } = [];

    protected override void Apply(Language language)
    {
        if (Get<SkeletonGraphic>() is not { } graphic) return;
        // Comes before the skin and the animation, which need the skeleton to be set up.
        graphic.Initialize();
        var name = Locs.GetValueOrDefault(language, DefaultLOC);
        if (Changes == Mode.Skin) graphic.Skeleton?.SetSkin(name);
        var animation = Changes == Mode.Skin ? SkinModeAnimation : name;
        // An empty name plays nothing, so a skin can change without touching the animation.
        if (animation != "") graphic.Play(animation, IsAnimLoop, true, true);
    }
}
