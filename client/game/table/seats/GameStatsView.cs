/*
 * Fills a table's heading from its data and, independently of that, shows the connection's ping.
 * UpdateDownstream either hides the heading or sets bet, icon, name and mode, with the wording
 * taken from NameOf and ModeOf. ShowPing is given its value by a caller, keeps it for GetPing and
 * shows the label from a threshold that OnStarted reads from the configuration.
 */
namespace Tolvix.Game;

/// <summary>What is played at a table, and for how much; also how slow the connection is, when it is.</summary>
public sealed class GameStatsView : UIResolver
{
    const int BadPing = 500;
    const int SlowPing = 200;

    long ping;

    [UIOutlet("Match")] public SceneObject ObjMatchMetadata { get; set; } = null!;

    [UIOutlet("@[Text] Game", true)] public Label? TextGameName { get; set; }

    [UIOutlet("@[Text] Bet", true)] public Label? TextBetMoney { get; set; }

    /// <summary>How it is played, where the name doesn't say so.</summary>
    [UIOutlet("@[Text] Mode", true)] public Label? TextGameModeNormal { get; set; }

    [UIOutlet("ModeIcon", true)] public Image? ImgGameMode { get; set; }

    [UIOutlet("Private", true)] public SceneObject? ObjPrivate { get; set; }

    [UIOutlet("@[Text] Ping", true)] public Label? TextPing { get; set; }

    /// <summary>Good, slow and bad.</summary>
    public Color[] PingColors { get; set; } = [Color.White, Color.White, Color.White];

    /// <summary>Milliseconds from which on the player is told.</summary>
    public int PING_TO_SHOW_WARNING { get; set; } = 1000;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    /// <summary>Without a table, and in tournaments, nothing is said.</summary>
    public void UpdateDownstream(ITLMN2TableData? table)
    {
        var isShown = table != null && !table.Settings.IsTourney();
        ObjMatchMetadata.SetActive(isShown);
        // Past this point the table is not null. A hidden heading keeps its old texts until the
        // next table that is shown.
        if (!isShown) return;
        var settings = table!.Settings;
        SetBet(settings);
        ImgGameMode?.Sprite = VisualConst.I?.GetModeIconByCategory(settings.Category ?? "", TLMN2Utils.ToLegacy_GameMode(settings.Mode));
        ObjPrivate?.SetActive(settings.IsPrivate());
        // What has a long name has the way to play below it.
        var isLong = settings.IsReplay || settings.IsFriendMode;
        // A friend table with number 12 and name "Duel" becomes "12: Duel", a replay gets its
        // title, also when it was a friend table, and both leave the mode to the second label.
        // Others join name and mode in one line and empty that label.
        TextGameName?.Text = settings is { IsFriendMode: true, IsReplay: false } ? $"{table.NumberId}: {settings.Name}" : isLong ? NameOf(table) : $"{NameOf(table)} · {ModeOf(table)}";
        TextGameModeNormal?.Text = isLong ? $"· {ModeOf(table)}" : "";
    }

    public void SetBet(SmBetCurrency bet) => ShowBet(bet.GetDefault());

    public void SetBet(ITLMN2TableSetting setting) => ShowBet(setting.BetAmount.GetQuantity());

    public long GetPing() => ping;

    /// <param name="v">Milliseconds; below 1 while it is not known.</param>
    public void ShowPing(long v)
    {
        // Kept before the label is looked for, so GetPing answers even in a layout without one.
        ping = v;
        if (!TextPing.Exists()) return;
        // Leaves the label as visible or hidden as it was; only text and colour change.
        if (v < 1)
        {
            (TextPing.Text, TextPing.Color) = ("...", PingColors[0]);
            return;
        }
        TextPing.Host.SetActive(v >= PING_TO_SHOW_WARNING);
        TextPing.Text = Texts.Get("SLOW_NETWORK_PING", v);
        // 650 takes the third colour, 250 the second and 120 the first, so PingColors needs three
        // entries. With a threshold of 1000, a known ping that shows has the third.
        TextPing.Color = PingColors[v >= BadPing ? 2 : v >= SlowPing ? 1 : 0];
    }

    protected override void OnStarted()
    {
        // Overwrites a threshold that was set before the start.
        PING_TO_SHOW_WARNING = GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.PING_TO_SHOW_WARNING, 1000);
        TextPing?.Text = "";
    }

    /// <summary>
    /// The order decides: a replay goes by its record's date whatever its category, and the table
    /// number serves only when the name is null or empty.
    /// </summary>
    static string NameOf(ITLMN2TableData table) =>
        table is TLMN2ReplayTableData replay ? Texts.Get("REPLAY_TITLE", replay.Record.GetCreatedDateString())
        : table.Settings.Category == TLMN2Category.SatPhat ? Texts.Get("GAME_HUY_DIET_NAME")
        : string.IsNullOrEmpty(table.Settings.Name) ? Texts.Get("TABLE_NUMBER", table.NumberId) : table.Settings.Name;

    /// <summary>
    /// MatchIndex counts from zero: 2 is shown as 3, and missing series data as 1. The category is
    /// asked before the mode, so a ranked table says so in whichever mode it is played.
    /// </summary>
    static string ModeOf(ITLMN2TableData table) =>
        table is { Settings.Category: TLMN2Category.SatPhat, SatPhatData: var series } ? Texts.Get("ROOM_HUY_DIET_NAME", (series?.MatchIndex ?? 0) + 1)
        : table.Settings.Category == TLMN2Category.Ranked ? Texts.Get("LOBBY_RANKED")
        : Texts.Get(table.Settings.Mode switch
        {
            TLMN2Mode.DemLa => "GAME_CARD_COUNT",
            TLMN2Mode.NhatAnTat => "GAME_NHAT_AN_TAT",
            _ => "ROOM_BASIC_NAME",
        });

    void ShowBet(long amount) => TextBetMoney?.Text = Utils.FormatMoneyBKM(amount);
}
