/*
 * Compares the manager's language with the one applied last whenever the object is activated, and
 * calls the derived class's Apply only if they differ. A change while the object is active
 * therefore shows at its next activation.
 */
namespace Vostrel.Core;

/// <summary>Shows another thing in another language: applied at the first activation, and at a later one if the language changed.</summary>
public abstract class LocalizationVariant : Component
{
    /// <summary>
    /// Null until the first Apply, so it equals no language.
    /// </summary>
    Language? appliedLanguage;

    protected abstract void Apply(Language language);

    protected override void OnActivated()
    {
        if (LocalizationManager.I is not { } manager || manager.CurrentLanguage == appliedLanguage) return;
        Apply(manager.CurrentLanguage);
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
        // Switching off comes first, so that an object listed for several languages is not turned
        // off again after it was chosen.
        foreach (var variant in LocObjects.Values) variant.SetActive(false);
        var chosen = LocObjects.GetValueOrDefault(language, DefaultObject!);
        if (chosen.Exists()) chosen.SetActive(true);
    }
}
