namespace Tolvix.Game;

public sealed class EarnGoldMatchMakingData
{
    /// <summary>What a seat takes.</summary>
    public long minUserGold;

    public GameMode mode;

    /// <summary>Whether such tables are still played.</summary>
    public bool isTlmn2;

    public string tlmn2Category = "";
    public long tlmn2MinBet, tlmn2MaxBet;
}

/// <summary>A table can be watched by those who don't have the gold for a seat, and the shop has more of it.</summary>
public sealed class EarnGoldMatchMakingController : UIController
{
    bool isBusy;

    [UIOutlet("@[Button] Guest")] Button buttonGuest = null!;
    [UIOutlet("@[Button] Shop")] Button buttonShop = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("Mode")] Image iconGameMode = null!;

    /// <summary>For all other ways to play, for counting cards, and for sat phat.</summary>
    public List<Sprite> SpriteModes { get; set; } = [];

    protected override void OnStarted()
    {
        base.OnStarted();
        buttonGuest.Clicked += OnClickGuest;
        buttonShop.Clicked += OnClickShop;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        isBusy = false;
        if (DataContext is not EarnGoldMatchMakingData data) return;
        iconGameMode.Sprite = SpriteModes[data.mode switch { GameMode.Annihilation => 2, GameMode.CardCount => 1, _ => 0 }];
        textTitle.Text = LocalizationManager.I!.Get("EARN_GOLD_MATCH_MAKING_TITLE", Utils.FormatMoneyBKM(data.minUserGold));
    }

    void OnClickGuest()
    {
        if (isBusy || DataContext is not EarnGoldMatchMakingData data)
        {
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "FIND_GUEST_MATCH_TO_JOIN_BUSY", AlertButton.Ok);
            return;
        }
        if (!data.isTlmn2)
        {
            UIToast.I?.Show_LOC("legacy_feature");
            return;
        }
        isBusy = true;
        HideThis();
        TLMN2GameSpawner.MatchMaking(data.tlmn2Category, data.tlmn2MinBet, data.tlmn2MaxBet, isReadonly: true, minCurrency: 0, isRanked: false);
    }

    void OnClickShop()
    {
        HideThis();
        CurrencyController.OpenShop();
    }
}
