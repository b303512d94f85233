namespace Tolvix.Core;

/// <summary>Shows the text of a key, in the language that counts whenever its object is activated.</summary>
public abstract class LocalizationComponent : Component
{
    Language currentLanguage = Language.None;

    public string Key { get; set; } = "";

    /// <summary>What stands in the text's numbered places.</summary>
    public string[] Parameters { get; set; } = [];

    /// <summary>Whether activation refreshes the text.</summary>
    public bool IsAuto { get; set; } = true;

    public void ForceUpdateText(params string[] parameters)
    {
        Parameters = parameters;
        if (LocalizationManager.I is not { } manager) return;
        currentLanguage = manager.CurrentLanguage;
        Apply(manager.Get(Key, parameters));
    }

    public void ForceUpdateKey(string newKey, params string[] parameters)
    {
        Key = newKey;
        ForceUpdateText(parameters);
    }

    protected abstract void Apply(string value);

    protected override void OnActivated()
    {
        if (IsAuto && LocalizationManager.I is { } manager && manager.CurrentLanguage != currentLanguage) ForceUpdateText(Parameters);
    }
}

/// <summary>On a label.</summary>
[AddedBy("key")]
public sealed class LocalizationText : LocalizationComponent
{
    protected override void Apply(string value)
    {
        if (Get<Label>() is { } target) target.Text = value;
    }
}
