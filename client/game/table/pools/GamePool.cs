/*
 * Builds four pools of flying objects in one loading step and offers them through its properties.
 * OnCreated hides the templates, while InitFlyGoldVora makes the pools one after another, each
 * filled before the next begins. A property is null until its turn in that step has come.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The coins and things that fly between the seats of a table, to be taken and given back.</summary>
public sealed class GamePool : LoadingStepComponent
{
    const int ReadyCoins = 20;
    const int ReadyThings = 5;

    [UIOutlet("Cache")] public SceneObject Cache { get; set; } = null!;

    [UIOutlet("FlyGold")] public Image FlyGoldTemplate { get; set; } = null!;

    [UIOutlet("FlySilver")] public Image FlySilverTemplate { get; set; } = null!;

    [UIOutlet("FlyVora")] public Image FlyVoraTemplate { get; set; } = null!;

    [UIOutlet("FlyInteraction")] public InGameInteractionFlyItem FlyInteractiontemplate { get; set; } = null!;

    /// <summary>Copies that are made in one frame.</summary>
    public int MaxInstiatePerFrameConst { get; set; } = 10;

    public QuickPool<Image>? FlyGoldPool { get; private set; }

    public QuickPool<Image>? FlyVoraPool { get; private set; }

    public QuickPool<InGameInteractionFlyItem>? FlyInteractionPool { get; private set; }

    public QuickPool<Image>? FlySilverPool { get; private set; }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(10, InitFlyGoldVora)];

    protected override void OnCreated()
    {
        SceneObject[] templates = [FlyGoldTemplate.Host, FlySilverTemplate.Host, FlyVoraTemplate.Host, FlyInteractiontemplate.Host];
        foreach (var template in templates) template.SetActive(false);
    }

    IEnumerator InitFlyGoldVora(Action<float> onProgress, Action<string> onError)
    {
        // A pool made by an earlier run is kept and initialized again instead of being replaced,
        // so references to it stay valid.
        yield return Fill(FlyGoldPool ??= new(FlyGoldTemplate, Host, ReadyCoins, Cache), 0);
        yield return Fill(FlyVoraPool ??= new(FlyVoraTemplate, Host, ReadyCoins, Cache), 1);
        yield return Fill(FlyInteractionPool ??= new(FlyInteractiontemplate, Host, ReadyThings, Cache), 2);
        yield return Fill(FlySilverPool ??= new(FlySilverTemplate, Host, ReadyCoins, Cache), 3);

        // Each pool counts for a quarter of the progress: index 2 at a share of 0.5 reports 2.5 /
        // 4 = 0.625. The indexes must follow the order of the calls, or progress would jump back,
        // and the 4 must match the number of pools.
        IEnumerator Fill(QuickPoolSceneObject pool, int index) =>
            pool.Initialize(MaxInstiatePerFrameConst, share => onProgress((index + share) / 4));
    }
}
