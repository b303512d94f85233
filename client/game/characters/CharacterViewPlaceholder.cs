using System.Collections;

namespace Tolvix.Game;

/// <summary>A place in a screen that a character will stand in. It makes the character once and keeps it.</summary>
public sealed class CharacterViewPlaceholder : Component
{
    bool isLoading;
    long enableCounter;

    /// <summary>The character can be used.</summary>
    public event Action<CharacterViewPlaceholder>? OnCharacterLoaded;

    /// <summary>What the character wears at first.</summary>
    public int[] InitSet { get; set; } = [];

    /// <inheritdoc cref="CharacterView.CheckVip"/>
    public bool InitCheckVip { get; set; }

    public bool InitIsVip { get; set; }

    /// <inheritdoc cref="CharacterView.ApplySkinOnStart"/>
    public bool ApplySkinOnStart { get; set; } = true;

    /// <inheritdoc cref="CharacterView.CheckConstraints"/>
    public bool CheckConstraints { get; set; } = true;

    /// <summary>Dresses the character anew when its clothes were unloaded while it could not be seen.</summary>
    public bool ReloadWhenEnable { get; set; }

    /// <summary>Whether <see cref="PlaceholderObj"/> shows until the character is there.</summary>
    public bool ShowPlayholder { get; set; }

    public SceneObject? PlaceholderObj { get; set; }

    /// <summary>Null until it is loaded.</summary>
    [NotAuthored]
    public CharacterView? View { get; private set; }

    ISkinManager SkinManager => field ??= GlobalApp.Resolve<ISkinManager>();

    /// <summary>Dresses a player's character, now or as soon as it is there. Only active VIPs show the clothes that are theirs alone.</summary>
    public void Wear(int[] outfit, bool isVip)
    {
        (InitSet, InitCheckVip, InitIsVip) = (outfit, true, isVip);
        if (!View.Exists()) return;
        (View.CheckVip, View.IsVip) = (true, isVip);
        View.SetSkinAsync(outfit, true, true);
    }

    public AsyncAction LoadAsync() => ActionRoutine.Start(LoadCoroutine);

    public IEnumerator LoadCoroutine(AsyncAction? callback)
    {
        if (View.Exists())
        {
            callback?.Invoke(true, "OK");
            yield break;
        }
        if (isLoading)
        {
            callback?.Invoke(false, "CharacterViewPlaceholder, duplicate call.");
            yield break;
        }
        isLoading = true;
        var load = SkinManager.GetTemplateCharacterPrefabAsync();
        yield return load;
        if (!load.IsSuccess) yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, load.Message ?? "", AlertButton.Ok);
        isLoading = false;
        if (!load.IsSuccess || !this.Exists())
        {
            callback?.Invoke(false, load.IsSuccess ? "destroyed" : load.Message);
            yield break;
        }
        View = Make((SceneObject)load.Result!);
        if (PlaceholderObj.Exists()) PlaceholderObj.SetActive(false);
        callback?.Invoke(true, "OK");
        yield return null;
        if (this.Exists()) OnCharacterLoaded?.Invoke(this);
    }

    protected override void OnCreated()
    {
        if (PlaceholderObj.Exists() && !ShowPlayholder) PlaceholderObj.SetActive(false);
    }

    protected override void OnStarted()
    {
        if (!isLoading) GlobalCoroutine.I.StartCoroutine(LoadCoroutine(null));
    }

    protected override void OnActivated()
    {
        if (++enableCounter < 2 || !ApplySkinOnStart || !ReloadWhenEnable || isLoading || !View.Exists()) return;
        if (InitSet.Any(IsUnloaded)) View.SetSkinAsync(InitSet, true, false);
    }

    static bool IsUnloaded(int skinId) => AssetBins.I is { } bins && bins.GetResourceIds($"{skinId}").Length > 0 && bins.GetSync($"{skinId}") == null;

    CharacterView Make(SceneObject template)
    {
        var made = template.Clone(Host);
        var view = made.Get<CharacterView>()!;
        (view.CheckVip, view.IsVip) = (InitCheckVip, InitIsVip);
        view.Construct(ApplySkinOnStart, InitSet, CheckConstraints);
        made.SetActive(true);
        return view;
    }
}
