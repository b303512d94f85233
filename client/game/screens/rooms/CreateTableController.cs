/*
 * Collects seats, mode, bet, name and password for a new casual table and hands them to
 * TLMN2GameSpawner. Each appearance resets the choices; choosing a mode rebuilds the list of bets
 * that the player's silver allows, and the slider's position is an index into that list.
 * OnClickCreate, reached by the button or by submitting either text field, checks everything again
 * before it creates the table.
 */
namespace Tolvix.Game;

/// <summary>Opens a Tien Len table for friends, where they play for silver.</summary>
public sealed class CreateTableController : UIController
{
    /// <summary>
    /// The bets the slider can choose, one for each step. ChooseMode keeps its length and the
    /// slider's Max in line.
    /// </summary>
    readonly List<long> bLevels = [];
    int maxPlayer = 4;
    GameMode gameMode;

    [UIOutlet("@[Input] TableName")] TextInput fieldRoomName = null!;
    [UIOutlet("@RPlaceholder")] Label fieldRoomPlaceholder = null!;
    [UIOutlet("@[Text] Bet")] Label textBetMoney = null!;
    [UIOutlet("@[Slider] Bet")] Slider barBetMoney = null!;
    [UIOutlet("@[Button] Create")] Button btnCreate = null!;
    [UIOutlet("@[Button] Solo")] UIResolver btnModeSolo = null!;
    [UIOutlet("@[Button] Squad")] UIResolver btnModeSquad = null!;
    [UIOutlet("@[Button] Mode 1234")] UIResolver btnMode1234 = null!;
    [UIOutlet("@[Button] Mode demla")] UIResolver btnModeDemLa = null!;
    [UIOutlet("@[Button] Mode nhatantat")] UIResolver btnModeNhatAnTat = null!;
    [UIOutlet("@[Input] Pass")] TextInput fieldPassword = null!;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static long Silver => AccountData.I.Silver;

    /// <summary>Null when there is nothing that can be played for.</summary>
    long? CurrentLevel => (int)barBetMoney.Value is var step && step < bLevels.Count ? bLevels[step] : null;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnCreate.Clicked += OnClickCreate;
        fieldRoomName.Submitted += _ => OnClickCreate();
        fieldPassword.Submitted += _ => OnClickCreate();
        btnModeSolo.Get<Button>()!.Clicked += () => ChooseSeats(2);
        btnModeSquad.Get<Button>()!.Clicked += () => ChooseSeats(4);
        btnMode1234.Get<Button>()!.Clicked += () => ChooseMode(GameMode.Basic);
        btnModeDemLa.Get<Button>()!.Clicked += () => ChooseMode(GameMode.CardCount);
        btnModeNhatAnTat.Get<Button>()!.Clicked += () => ChooseMode(GameMode.NhatAnTat);
        barBetMoney.Changed += _ => ShowBet(true);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        fieldPassword.SetWithoutNotify("");
        // Seats and mode are reset at each appearance. ChooseMode also reads the silver anew, so
        // the bets fit what the player owns now.
        ChooseSeats(4);
        ChooseMode(GameMode.Basic);
        fieldRoomName.SetWithoutNotify(LocalizationManager.I!.Get("CREATE_TABLE_QUICK_MATCH_NAME", AccountData.I.DisplayName));
        fieldRoomPlaceholder.Text = LocalizationManager.I.Get("CREATE_TABLE_PLACEHOLDER_MATCH_NAME");
    }

    /// <summary>Only the new table covers it, and who comes back from there is done with it.</summary>
    protected override void OnAfterDisappear()
    {
        base.OnAfterDisappear();
        HideThis();
    }

    static void ShowChoice(UIResolver button, bool isChosen) => button.State = isChosen ? "@[State] Select" : "@[State] StateUnSelect";

    static void Refuse(string key) => UIToast.I?.Show_LOC(key);

    void ChooseSeats(int count)
    {
        maxPlayer = count;
        ShowChoice(btnModeSolo, count == 2);
        ShowChoice(btnModeSquad, count == 4);
    }

    void ChooseMode(GameMode mode)
    {
        gameMode = mode;
        ShowChoice(btnMode1234, mode == GameMode.Basic);
        ShowChoice(btnModeDemLa, mode == GameMode.CardCount);
        ShowChoice(btnModeNhatAnTat, mode == GameMode.NhatAnTat);

        // What the silver suffices for depends on the mode, so the list is made anew. If three
        // bets pass the check, Max becomes 2 and the steps 0, 1 and 2 pick them in the order of
        // the configuration.
        bLevels.Clear();
        bLevels.AddRange(Constants.GetFriendModeSilverRanges().Where(bet => Constants.CheckGoldJoinMatch(mode, Silver, bet, out _)));
        // Without this entry an empty list would set Max to -1 and leave CurrentLevel null.
        if (bLevels.Count == 0) bLevels.Add(0);
        barBetMoney.Max = bLevels.Count - 1;
        // Set silently, as a Changed event would play the slider's sound; ShowBet(false) then
        // writes the label without it.
        barBetMoney.SetWithoutNotify(0);
        ShowBet(false);
    }

    void ShowBet(bool vibrate)
    {
        if (vibrate) AssetSounds.Play(SoundNames.SoundSliderCheckPoint);
        if (CurrentLevel is { } bet) textBetMoney.Text = Utils.FormatMoneyBKM(bet);
    }

    void OnClickCreate()
    {
        // The first failed check decides the message. The silver is compared again because it may
        // have changed since the slider was filled, and that same check yields the minVal which
        // the spawner gets below.
        if (CurrentLevel is not { } bet) Refuse("CREATE_TABLE_WRONG_MONEY");
        else if (Silver == 0 || !Constants.CheckGoldJoinMatch(gameMode, Silver, bet, out var minVal)) Refuse("code_not_enough_silver_to_play");
        else if (fieldRoomName.Text == "") Refuse("CREATE_TABLE_MATCH_NAME_EMPTY");
        else if (Constants.GetInt(ConstantEnums.TLMN2_Casual_Impl) == 0) Refuse("legacy_feature");
        else
        {
            TLMN2GameSpawner.CreateCasualGame(new TLMN2Modals.CreateTableInput
            {
                category = TLMN2Category.Casual,
                mode = TLMN2Utils.ToNew_GameMode(gameMode),
                betAmount = bet,
                currency = "silver",
                name = fieldRoomName.Text,
                password = fieldPassword.Text != "" ? fieldPassword.Text : null,
                maxPlayers = maxPlayer,
            }, minVal);
        }
    }
}
