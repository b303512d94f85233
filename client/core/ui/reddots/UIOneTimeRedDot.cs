namespace Tolvix.Core;

/// <summary>A blinking dot on something new in the program itself. The first click takes it away for good on this device.</summary>
public sealed class UIOneTimeRedDot : Component
{
    Sequence? blinking;

    /// <summary>Without one, the button on the same object.</summary>
    public Button? Button { get; set; }

    public string Key { get; set; } = "";

    public SceneObject RedDot { get; set; } = null!;

    /// <summary>Seconds between two blinks.</summary>
    public float AlphaInterval { get; set; } = 0.5f;

    /// <summary>Seconds of one blink.</summary>
    public float AlphaDuration { get; set; } = 0.5f;

    /// <summary>The opacity in the middle of a blink.</summary>
    public float AlphaFrom { get; set; }

    public float AlphaTo { get; set; } = 1;

    string StoredKey => $"OTRD_{Key}";

    protected override void OnCreated()
    {
        if ((Button ?? Get<Button>()) is not { } button) return;
        button.Clicked += () =>
        {
            OnDeactivated();
            RedDot.SetActive(false);
            Preferences.SetInt(StoredKey, 1);
        };
    }

    protected override void OnActivated()
    {
        var isNew = Key != "" && !Preferences.HasKey(StoredKey);
        RedDot.SetActive(isNew);
        if (!isNew) return;
        var alphaControl = RedDot.GetOrAdd<CanvasGroup>();
        alphaControl.Opacity = AlphaTo;
        blinking = new Sequence(this).Append(Fade(AlphaFrom)).Append(Fade(AlphaTo)).AppendPause(AlphaInterval);
        blinking.SetLoops(-1);

        Tween Fade(float to) => Tween.Float(alphaControl, () => alphaControl.Opacity, value => alphaControl.Opacity = value, to, AlphaDuration / 2).SetEase(Ease.Linear);
    }

    protected override void OnDeactivated() => blinking?.Kill();
}
