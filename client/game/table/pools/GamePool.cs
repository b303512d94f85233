using System.Collections;

namespace Vostrel.Game;

/// <summary>What a table's effects take and give back: cards, and the coins and things that fly between the seats.</summary>
public sealed class GamePool : LoadingStepComponent
{
    const int PartWeight = 10;
    const int ReadyCards = 60;
    const int ReadyCoins = 20;
    const int ReadyThings = 5;

    [UIOutlet("Cache")] public SceneObject Cache { get; set; } = null!;

    [UIOutlet("PoolCard")] public CardView CardViewTemplate { get; set; } = null!;

    [UIOutlet("FlyGold")] public Image FlyGoldTemplate { get; set; } = null!;

    [UIOutlet("FlySilver")] public Image FlySilverTemplate { get; set; } = null!;

    [UIOutlet("FlyVora")] public Image FlyVoraTemplate { get; set; } = null!;

    [UIOutlet("FlyInteraction")] public InGameInteractionFlyItem FlyInteractiontemplate { get; set; } = null!;

    /// <summary>Copies that are made in one frame.</summary>
    public int MaxInstiatePerFrameConst { get; set; } = 10;

    public QuickPool<CardView>? CardPool { get; private set; }

    public QuickPool<Image>? FlyGoldPool { get; private set; }

    public QuickPool<Image>? FlyVoraPool { get; private set; }

    public QuickPool<InGameInteractionFlyItem>? FlyInteractionPool { get; private set; }

    public QuickPool<Image>? FlySilverPool { get; private set; }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(PartWeight, InitCards), new(PartWeight, InitFlyGoldVora)];

    protected override void OnCreated()
    {
        SceneObject[] templates = [CardViewTemplate.Host, FlyGoldTemplate.Host, FlySilverTemplate.Host, FlyVoraTemplate.Host, FlyInteractiontemplate.Host];
        foreach (var template in templates) template.SetActive(false);
    }

    IEnumerator InitCards(Action<float> onProgress, Action<string> onError)
    {
        if (GlobalApp.Resolve<IResourceManager>()?.Get("AssetCards") is not { State: ResourceState.Loaded } resource)
        {
            onError("[GamePool] The AssetCards is not loaded.");
            yield break;
        }
        if (resource.GetPrefabComponent<AssetCards>() == null)
        {
            onError("[GamePool] Resource id AssetCards is invalid and not contains AssetCards component.");
            yield break;
        }
        if (CardPool != null) yield break;
        CardPool = new(CardViewTemplate, Cache, ReadyCards, Cache);
        yield return CardPool.Initialize(MaxInstiatePerFrameConst, onProgress);
    }

    IEnumerator InitFlyGoldVora(Action<float> onProgress, Action<string> onError)
    {
        yield return Fill(FlyGoldPool ??= new(FlyGoldTemplate, Host, ReadyCoins, Cache), 0);
        yield return Fill(FlyVoraPool ??= new(FlyVoraTemplate, Host, ReadyCoins, Cache), 1);
        yield return Fill(FlyInteractionPool ??= new(FlyInteractiontemplate, Host, ReadyThings, Cache), 2);
        yield return Fill(FlySilverPool ??= new(FlySilverTemplate, Host, ReadyCoins, Cache), 3);

        IEnumerator Fill(QuickPoolSceneObject pool, int index) =>
            pool.Initialize(MaxInstiatePerFrameConst, share => onProgress((index + share) / 4));
    }
}
