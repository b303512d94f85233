/*
 * Runs the egg basket screen: it loads and rerolls the basket and keeps the counts, the hammer
 * banner and the character in step with it. Each appearance goes through InitOrRefreshGacha, which
 * keeps the eggs on show, lays out the server's basket or asks for a new one through
 * RerollRequest. A basket passes through SetCurrentPack before its eggs are laid or broken,
 * because PrizeOf and the progress text read _currentPack. Rerolling and breaking hold isBusy
 * until their animations end, and a failed request reloads the basket in TellAndCatchUp.
 */
using System.ComponentModel;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>The player's basket of magic eggs. What is in them the server decides.</summary>
public sealed partial class EggController : UIController
{
    const string StateNormal = "@Normal";
    const string StateLegend = "@Legend";

    EggBasketResponse? _currentPack;
    /// <summary>
    /// Runs on from one laying to the next; GetColor wraps it to the number of colours.
    /// </summary>
    int colorIdx;
    /// <summary>
    /// Makes the next appearance lay out the basket again instead of keeping the eggs on show.
    /// Hiding the screen or leaving for the egg shop sets it, and InitOrRefreshGacha clears it once
    /// loading has succeeded.
    /// </summary>
    bool rerollNextAppear = true;
    /// <summary>
    /// Set as soon as a reroll or a break is sent, whatever the answer, so that the inventory is
    /// fetched again when the screen disappears.
    /// </summary>
    bool dirtyMe;
    /// <summary>
    /// Set before the first await of a reroll or a break and cleared in their finally blocks, so a
    /// failure or an early return can't leave the buttons dead.
    /// </summary>
    bool isBusy;
    int[] shownOutfit = [];

    [UIOutlet("@[Button] Reroll")] Button btnReset = null!;
    [UIOutlet("@[Button] BreakOne")] Button btnOneEgg = null!;
    [UIOutlet("@[Button] BreakAll")] Button btnFiveEgg = null!;
    [UIOutlet("@[Text] Eggs")] Label textEggCount = null!;
    [UIOutlet("@[Text] Hammers")] Label textHammerCount = null!;
    [UIOutlet("@[Text] GoldenHammers")] Label textHammerVIPCount = null!;
    [UIOutlet("Break")] VFXBreakEgg vfx = null!;
    [UIOutlet("Legends")] UIReusableScrollView listLegend = null!;
    [UIOutlet("Moods")] PlayerAnimPreviewer playerAnimPreviewer = null!;
    [UIOutlet("@[Button] Preview")] Button buttonPreviewLegendSet = null!;
    [UIOutlet("Hammer")] SkeletonGraphic animLegendHammerBanner = null!;
    [UIOutlet("@[Text] Legend")] Label textLegendHammerCount = null!;
    [UIOutlet("Banner")] UIStateCore bannerStateManager = null!;
    [UIOutlet("Character")] CharacterViewPlaceholder viewHolder = null!;

    /// <summary>The screen while it exists.</summary>
    public static EggController? I { get => field.Exists() ? field : null; private set; }

    /// <summary>Skins of the eggs.</summary>
    public List<string> EggColors { get; set; } = [];

    /// <summary>In the order of the basket.</summary>
    public List<EggContainer> Eggs { get; set; } = [];

    public List<Button> buttonOpenShopEggs { get; set; } = [];

    public List<ToggleHammer> ToggleHammers { get; set; } = [];

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    static bool IsTutorial => UIManager.I?.IsTutorialProcessing() == true;

    public override bool CanShowAnew => !isBusy;

    public override bool HandleBack()
    {
        // The result is read after Skip, so it tells whether the effect is still playing then.
        if (vfx.IsPlaying) vfx.Skip();
        return vfx.IsPlaying;
    }

    public override void HideThis()
    {
        rerollNextAppear = true;
        base.HideThis();
    }

    /// <summary>Changes the basket for a new one, which costs an egg pack. False when it stayed.</summary>
    /// <param name="initialize">Without eggs the nests show that they are empty.</param>
    /// <param name="refreshRoll">Doesn't show what was in the eggs that go.</param>
    /// <param name="silent">Neither sounds nor questions.</param>
    public async Task<bool> RerollRequest(bool initialize, bool refreshRoll, bool silent)
    {
        if (isBusy) return false;
        // Without packs nothing is sent and isBusy stays clear. The first load passes initialize
        // and silent, so it empties the nests without asking about the shop.
        if (EggData.I.GetEggs() == 0)
        {
            if (initialize)
            {
                EggColors.Shuffle();
                foreach (var egg in Eggs) egg.Empty(GetColor());
            }
            if (!silent) OpenShopEgg(true).Forget();
            return false;
        }
        isBusy = dirtyMe = true;
        try
        {
            var roll = await Busy.While(EggData.I.Reroll());
            if (!roll.IsSuccess)
            {
                await TellAndCatchUp(roll.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
                return false;
            }
            if (!this.Exists()) return false;
            // Must come before the new eggs are laid: it pairs the old prizes with the eggs that
            // are still unbroken on the screen.
            if (!refreshRoll) await ShowMissingItems(roll.Result?.previous);
            SetCurrentPack(roll.Result?.updated);
            AccountCounters.MarkUpToDate(this);
            await LayEggs(!silent);
            return true;
        }
        finally
        {
            isBusy = false;
        }
    }

    protected override void OnCreated()
    {
        I = this;
        // Gives each egg its place in the list; the egg's Index later finds its entry in the
        // server's array.
        for (var i = 0; i < Eggs.Count; i++) Eggs[i].Initialize(i);
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnReset.Clicked += () => RerollRequest(false, false, false).Forget();
        btnOneEgg.Clicked += () => OnClickOneEgg().Forget();
        btnFiveEgg.Clicked += () => OnClickFiveEgg().Forget();
        buttonPreviewLegendSet.Clicked += Preview;
        foreach (var button in buttonOpenShopEggs) button.Clicked += OpenShopEggDirectly;
        foreach (var hammer in ToggleHammers) hammer.OnHammerSelected += OnHammerSelected;
        foreach (var egg in Eggs) egg.OnClickEgg += OnClickEgg;
        // EggData.I is shared beyond this screen, so OnDestroyed has to take the handler off
        // again.
        EggData.I.PropertyChanged += On_EggsDataChanged;
        // Flattens the sets into single ids and leaves out those that are neither a known skin nor
        // a known item.
        listLegend.DataContext.Set(Config.ConfigLegendSet.GetAllLegendSets().SelectMany(static set => set)
            .Where(static id => Config.ConfigSkin.Map.TryGet(id, out _) || Config.ConfigItem.GetConfigItemById(id) != null)
            .Select(static id => new UICellGachaItemData(id)));
        UpdateEggsAndHammersCount();
    }

    protected override void OnDestroyed()
    {
        EggData.I.PropertyChanged -= On_EggsDataChanged;
        base.OnDestroyed();
    }

    protected override void InstallHookOnAppear()
    {
        base.InstallHookOnAppear();
        UIManager.OnUIStackChanged += On_UIStackChanged;
    }

    protected override void UninstallHookOnDisappear()
    {
        UIManager.OnUIStackChanged -= On_UIStackChanged;
        base.UninstallHookOnDisappear();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (AssetSounds.I is { } sounds) GlobalCoroutine.I.StartCoroutine(sounds.PreloadPhase(SoundPhase.Gacha));
        UpdateCharacterView();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        // The tutorial takes the ordinary hammer whatever the screen was opened for. Otherwise a
        // wanted set above 0 picks the first hammer with that set; -1, or a set without a hammer,
        // leaves the choice as it is.
        var wanted = IsTutorial ? ToggleHammers.Find(static hammer => hammer.IsNormal) : GetWantedLegendSet() is > 0 and var set ? ToggleHammers.Find(hammer => hammer.LegendSetId == set) : null;
        wanted?.Select();
        InitOrRefreshGacha().Forget();
    }

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        if (dirtyMe) AccountData.I.RefreshInventory().Forget();
        dirtyMe = false;
    }

    /// <summary>The outfit that the screen was opened for, by a button or by a push message.</summary>
    int GetWantedLegendSet()
    {
        var value = DataContext switch
        {
            IReadOnlyDictionary<string, object> values => values.GetValueOrDefault("legendSetId"),
            PushNotificationOpenPopup_Payload { data_context: Newtonsoft.Json.Linq.JObject data } => data["legendSetId"],
            _ => null,
        };
        // Going through text lets a number 2 and a string "2" both give 2; a missing or unreadable
        // value gives -1.
        return int.TryParse(Convert.ToString(value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var id) ? id : -1;
    }

    async Task InitOrRefreshGacha()
    {
        GlobalApp.Resolve<ISoundManager>()?.PlayMusic(SoundNames.MusicOpenEgg);
        await Busy.While(EggData.I.Load());
        // The screen may have been destroyed or hidden while loading. Leaving here keeps
        // rerollNextAppear as it was, so the next appearance still does the work.
        if (!this.Exists() || !Host.ActiveInTree) return;
        if (EggData.I.State != DataState.Loaded)
        {
            await UIAlertController.TellFailure(EggData.I.LastCodeStr);
            return;
        }
        if (!rerollNextAppear && _currentPack?.eggs is { Length: > 0 }) return;
        rerollNextAppear = false;
        var basket = EggData.I.GetCurrentPack();
        SetCurrentPack(basket);
        // A basket is worth showing while at least one egg is unclaimed. With two of five claimed,
        // all five are laid and those two are then shown broken; with all five claimed, a new
        // basket is requested.
        if (basket is { id: { Length: > 0 }, eggs: { Length: > 0 } eggs } && eggs.Any(static egg => egg.status != EggState.Claimed))
        {
            AccountCounters.MarkUpToDate(this);
            await LayEggs(false);
            ShowBroken(eggs);
        }
        else await RerollRequest(true, true, true);
    }

    /// <summary>
    /// The server may have done what was asked although its answer got lost. Then the eggs show it, and the next press
    /// goes on from there.
    /// </summary>
    async Task TellAndCatchUp(string code)
    {
        await UIAlertController.TellFailure(code);
        if (!(await Busy.While(EggData.I.Load(true))).IsSuccess || !this.Exists() || EggData.I.GetCurrentPack() is not { eggs: { } eggs } basket) return;
        // Compared before SetCurrentPack overwrites the old id. A different id means that the
        // basket was changed after all, so new eggs are laid; with the same id the eggs stay, and
        // those claimed meanwhile are broken.
        var isOther = basket.id != _currentPack?.id;
        SetCurrentPack(basket);
        if (isOther) await LayEggs(true);
        ShowBroken(eggs);
    }

    void ShowBroken(EggInfo[] eggs)
    {
        // Needs SetCurrentPack to have run with the same basket, because PrizeOf takes the prize
        // from there. Eggs beyond the end of the array are passed over.
        foreach (var egg in Eggs)
            if (egg.Index < eggs.Length && eggs[egg.Index].status == EggState.Claimed) egg.Break(PrizeOf(egg), true).Forget();
    }

    Task LayEggs(bool playAppear)
    {
        // The shuffle varies the colours, and the eggs then take neighbouring places in the list,
        // so they all differ if there are at least as many colours as eggs.
        EggColors.Shuffle();
        AssetSounds.Play(SoundNames.EggAppear);
        return Task.WhenAll(Eggs.Select(egg => egg.Reroll(GetColor(), playAppear).WaitAsync()));
    }

    Task ShowMissingItems(EggBasketResponse? previous)
    {
        var missed = (previous?.eggs ?? []).Where(static egg => egg is { status: EggState.Active, items.Length: > 0 }).Select(static egg => egg.items![0]);
        // Both sides are filtered and then paired by order. If egg 1 is broken and claimed, the
        // entries 0, 2, 3 and 4 meet the eggs 0, 2, 3 and 4. Zip drops whatever is left over on
        // the longer side.
        var pairs = Eggs.Where(static egg => egg is { IsBroken: false, IsEmpty: false }).Zip(missed).ToArray();
        if (pairs.Length > 0) AssetSounds.Play(SoundNames.EggDisspear);
        return Task.WhenAll(pairs.Select(static pair => pair.First.ShowMissingItem(pair.Second).WaitAsync()));
    }

    /// <summary>
    /// EggColors must not be empty, or the remainder fails. With six colours and colorIdx at 5,
    /// five eggs take the places 5, 0, 1, 2 and 3.
    /// </summary>
    string GetColor() => EggColors[colorIdx++ % EggColors.Count];

    void SetCurrentPack(EggBasketResponse? pack)
    {
        _currentPack = pack;
        UpdateEggsAndHammersCount();
    }

    void On_EggsDataChanged(object? sender, PropertyChangedEventArgs change) => UpdateEggsAndHammersCount();

    void UpdateEggsAndHammersCount()
    {
        textEggCount.Text = Utils.FormatNumber(EggData.I.GetEggs());
        textHammerCount.Text = Utils.FormatNumber(EggData.I.GetHammers());
        textHammerVIPCount.Text = Utils.FormatNumber(EggData.I.GetVIPHammers());
        foreach (var hammer in ToggleHammers) hammer.Refresh();
        // The selected hammer is applied again because its progress text comes from the basket,
        // which may have just changed.
        if (GetCurrentHammer() is { } selected) OnHammerSelected(selected);
    }

    void OnHammerSelected(ToggleHammer toggle)
    {
        bannerStateManager.EnableObjectsByState(toggle.IsNormal ? StateNormal : StateLegend);
        // The skin has to be set before Initialize, which rebuilds the skeleton with it; the
        // animation is started afterwards for the same reason.
        animLegendHammerBanner.InitialSkin = toggle.bannerSkinName;
        animLegendHammerBanner.Initialize(true);
        Utils.PlayAnimControl(animLegendHammerBanner, "animation", true, true, true);
        // Progress is keyed by the set id as text, such as "1". No basket, no progress or no such
        // key gives the text without numbers.
        textLegendHammerCount.Text = _currentPack?.progress?.GetValueOrDefault(toggle.LegendSetId.ToString(CultureInfo.InvariantCulture)) is { } progress
            ? LocalizationManager.I!.Get("GACHA_LEGEND_HAMMER_COUNT", progress.current, progress.target)
            : LocalizationManager.I!.Get("GACHA_LEGEND_HAMMER_COUNT_NO_DATA");
        if (toggle.IsSelected) UpdateCharacterView();
    }

    ToggleHammer? GetCurrentHammer() => ToggleHammers.Find(static hammer => hammer.IsSelected);

    static long GetCount(ToggleHammer hammer) => hammer.IsNormal ? EggData.I.GetHammers() : EggData.I.GetVIPHammers();

    /// <summary>The character wears the legendary outfit that the hammer works for.</summary>
    void UpdateCharacterView()
    {
        // Stays null for the ordinary hammer, for no hammer and for a set without pieces in the
        // config; the character then wears the player's own skins.
        int[]? legend = null;
        if (GetCurrentHammer() is { IsNormal: false } hammer) Config.ConfigLegendSet.GetLegendSets(hammer.LegendSetId, out _, out legend);
        var outfit = legend ?? InventoryData.I.GetUserEquipedSkins(false);
        // Each change of the counts leads here, so an unchanged outfit is not put on again.
        if (outfit.SequenceEqual(shownOutfit)) return;
        shownOutfit = outfit;
        viewHolder.Wear(outfit, VIPData.I.HasVipAndActive());
    }

    void Preview()
    {
        if (!viewHolder.View.Exists()) return;
        // A golden hammer with a configured legend opens that outfit; in the other cases the emoji
        // panel opens.
        if (GetCurrentHammer() is { IsNormal: false } hammer && EggData.I.GetConfigLegend(hammer.LegendSetId) is { } legend)
            UIManager.I?.Show<SkinSetPreviewController>(UIMode.Overlay, legend);
        else playerAnimPreviewer.OpenEmojiPanel();
    }

    /// <summary>The guides have characters of their own.</summary>
    void On_UIStackChanged(UIController? top)
    {
        if (!Host.ActiveInTree || UIManager.I is not { } screens) return;
        // The character comes back when this screen is on top again. Screens other than the guide
        // and the outfit preview leave it as it is.
        if (top == this) viewHolder.Host.SetActive(true);
        else if (screens.GetOnStack<GachaGuideController>() != null || screens.GetOnStack<SkinSetPreviewController>() != null) viewHolder.Host.SetActive(false);
    }

    async Task OpenShopEgg(bool reroll)
    {
        if (!await UIAlertController.Confirm_LOC(LangCode.TITLE_ALERT, "GACHA_EMPTY_EGG_PACKS")) return;
        // Set after the player agrees, so declining leaves the next appearance as it was.
        rerollNextAppear = reroll;
        OpenShop();
    }

    async Task OpenShopHammer()
    {
        if (await UIAlertController.Confirm_LOC(LangCode.TITLE_ALERT, "GACHA_NOT_ENOUGH_HAMMERS_BUY_MORE")) OpenShop();
    }

    void OpenShopEggDirectly()
    {
        rerollNextAppear = true;
        OpenShop();
    }

    static void OpenShop() => ShopController.OpenShopWithTab(ShopController.TabEggs);

    /// <summary>
    /// Values of the status that the server gives each egg: the prizes of active eggs are shown as
    /// missed on a reroll, and claimed eggs are shown broken.
    /// </summary>
    public static class EggState
    {
        public const string Active = "active", Claimed = "claimed";
    }
}
