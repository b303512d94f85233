/*
 * Provides gallery previews of the table list and its overlays with sample tables. Show signs in
 * to the sample server, puts the tables for the chosen state into SampleMatch.Shared, opens the
 * list and, for some states, lays another screen over it or sets a filter. The tables have to be
 * in place before the list opens, because it fetches as it appears.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

static class RoomsEntries
{
    /// <summary>
    /// The generated tables are numbered 40301 to 40330 and have 1 to 3 of 4 seats taken: i = 2
    /// gives 3, i = 3 gives 1.
    /// </summary>
    static readonly ListCasualTableOutput[] rooms =
    [
        Room(40218, "Bàn của Hùng Cờ", TLMN2Mode.Normal, 1000, 2, 4),
        Room(40225, "Trà đá vỉa hè", TLMN2Mode.DemLa, 500, 3, 4),
        Room(40197, "Hội cà phê sáng", TLMN2Mode.NhatAnTat, 5000, 1, 2, CreateTableInput.HiddenPassword),
        Room(40231, "Chơi vui thôi nhé <b>không</b> thách đố nhau đâu bạn ơi", TLMN2Mode.DemLa, 100, 1, 4),
        Room(40176, "Bàn của Bé Na", TLMN2Mode.Normal, 10_000, 4, 4, state: TLMN2TableState.Playing),
        Room(40189, "Cả nhà vào đây", TLMN2Mode.DemLa, 100_000, 4, 4, CreateTableInput.HiddenPassword, TLMN2TableState.Playing),
        .. Enumerable.Range(1, 30).Select(static i => Room(40300 + i, $"Bàn số {i}", TLMN2Mode.NhatAnTat, 100, 1 + i % 3, 4)),
    ];

    [GalleryEntry("rooms", "full", "create", "empty", "failed", "number", "password", "filter", "filtered")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.Open().Serve<ITLMN2Server>(SampleMatch.Shared);
        SampleMatch.Shared.Rooms = state switch { "failed" => null, "empty" => [], _ => rooms };
        var screens = SampleApp.OpenUI(stage);
        screens.Show<FriendModeController>();
        // States without a case here show the list alone.
        switch (state)
        {
            case "create": screens.Show<CreateTableController>(); break;
            case "number": screens.Show<InputRoomNumberController>(); break;
            case "password": screens.Show<InputPasswordController>(dataContext: new UICellRoomData(rooms[2])); break;
            // Must come after Show, since Instance is set only when the screen is created.
            case "filtered": FriendModeController.Instance!.Filter = new() { Modes = [GameMode.CardCount] }; break;
            case "filter": screens.Show<FilterRoomController>(); break;
        }
    }

    static ListCasualTableOutput Room(int number, string name, string mode, long bet, int players, int seats, string password = "", string state = TLMN2TableState.Initial) => new()
    {
        id = $"{number}", numberId = number, state = state, currentPlayersCount = players,
        settings = new() { category = TLMN2Category.Casual, mode = mode, betAmount = bet, currency = "silver", name = name, password = password, maxPlayers = seats },
    };
}
