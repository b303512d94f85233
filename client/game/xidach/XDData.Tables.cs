/*
 * Finds, takes, resumes and gives up a seat at a table, and looks up the bets on offer. Sit does
 * the work for new and resumed tables: it sends the request, puts the answer into Data and adds
 * the profiles. When the screen is ready, GetUnfinishedPhase turns the state in that answer into a
 * command that picks up the running phase. A table can be resumed only after GetUnFinishedGame has
 * found its id. Leaving is a request too, and its answer comes back as a command for the handlers.
 */
using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

// The way to a table, back to it and away from it.
public sealed partial class XDData
{
    /// <summary>
    /// The id from the latest lookup, null if that found none. ResumeTable accepts no other.
    /// </summary>
    string? unFinishedGame;
    /// <summary>
    /// Kept from the first answer that has levels, so later calls of FindBets don't ask again.
    /// GetBetArray gives null until then.
    /// </summary>
    XDBetLevels_Info? serverBetLevels;

    public AsyncAction<string> GetUnFinishedGame() => ActionRoutine.Start<string>(FindUnfinished);

    public AsyncAction<IXDTableData> JoinTable(IXDBet? bet, int tier, string context) =>
        ActionRoutine.Start<IXDTableData>(result => Sit(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = tier }, result));

    public AsyncAction<IXDTableData> JoinTestTable(int[][][][] sheets) =>
        ActionRoutine.Start<IXDTableData>(result => Sit(XDCommands.JoinMatchingTable, new JoinTestTable_Request { betLevel = 1, sheets = sheets }, result));

    public AsyncAction<IXDTableData> ResumeTable(string? tableId) => string.IsNullOrEmpty(tableId) || tableId != unFinishedGame
        ? AsyncAction<IXDTableData>.FromResult(false, message: "XIDACH_INVALID_RESUME_DATA", codeStr: "XIDACH_INVALID_RESUME_DATA")
        : ActionRoutine.Start<IXDTableData>(result => Sit(XDCommands.JoinTable, new RejoinTable_Request { tableId = tableId }, result));

    /// <summary>
    /// Needs a seated user, else nothing is sent. The seat is marked only when the answer arrives,
    /// not here.
    /// </summary>
    public void RegisterLeaveTable(bool isLeaving)
    {
        if (Data?.GetMainPlayer() == null) return;
        var request = isLeaving ? XDCommands.RequestLeaveTable : XDCommands.CancelLeaveTable;
        GameServer.Send(new XDGameCommand { cmd = request, data = new EmptyRpcData() }, answer => OnLeaveAnswered(request, answer));
    }

    public AsyncAction<long[]> GetManualMatchMakingBets() => ActionRoutine.Start<long[]>(FindBets);

    /// <summary>
    /// Finds the whole tier that a bet belongs to. With tiers [100, 200] and [500, 1000], a bet of
    /// 1000 gives [500, 1000], and a bet of 300 gives null.
    /// </summary>
    public long[]? GetBetArray(long bet) => serverBetLevels?.betLevels!.FirstOrDefault(tier => tier.betAmounts?.Contains(bet) == true)?.betAmounts;

    /// <summary>A command that goes on with what was under way at the table when the user joined it.</summary>
    internal static XDGameCommand? GetUnfinishedPhase(XDTableData data)
    {
        // The source must be a join answer, as it is for tables made by Sit. The countdown is
        // shortened by the age of that answer: 10000 with an age of 3000 leaves 7000, and with an
        // age of 12000 it leaves 0.
        if (((JoinTable_Response)data.Source).table is not { } table) return null;
        // The scene may have taken its time. Who has answered gets none.
        var timer = table.timer is { } told ? new XDServerModals.Timer { countDownMs = Math.Max(0, told.countDownMs - data.Age) } : null;
        // Other states, and a wait for cards with nobody in turn, give no command. The result of
        // the cards is passed on only while the player in turn is still drawing.
        return table.state switch
        {
            XDTableState.CuopCai => Tell(XDCommands.WaitForCuopCai, new WaitForCuopCai_Passive { timer = timer, players = table.players }),
            XDTableState.WaitingForBet => Tell(XDCommands.WaitForBet, new WaitForBet_Passive { timer = timer, betAmounts = table.betAmounts }),
            XDTableState.WaitingForDrawCards when table.turn is { } turn => Tell(XDCommands.ManualStartTurn, new Manual_Utils_StartTurn
            {
                turn = turn,
                timer = timer,
                cardsResult = table.players?.Values.FirstOrDefault(player => player.id == turn.playerId && player.drawCardStatus == XDDrawStatus.Drawing)?.cardsResult,
            }),
            _ => null,
        };

        static XDGameCommand Tell(string command, object payload) => new() { cmd = command, data = payload };
    }

    IEnumerator FindUnfinished(AsyncAction<string> result)
    {
        var request = new AsyncAction<TableData>();
        yield return GameServer.SendCoroutine(XDCommands.TableInfo, request, new EmptyRpcData());
        unFinishedGame = request.Result?.id;
        // Success depends on the id and not on the request alone: an answer without an id is a
        // failure that keeps the request's code and message.
        result.WithCodeStr(request.CodeStr).Invoke(unFinishedGame != null, request.Message, unFinishedGame);
    }

    IEnumerator Sit(string command, object request, AsyncAction<IXDTableData> result)
    {
        XDTableData? table = null;
        // Remembered before the wait, so that the answer can be matched with the stay that asked
        // for it.
        var stay = Stay;
        var join = new AsyncAction<JoinTable_Response>();
        yield return GameServer.SendCoroutine(command, join, request, answer =>
        {
            // The user has moved on since the request, and a late answer must not replace the
            // present table.
            if (stay != Stay) return;
            // The answer holds all that came before it.
            EndStay();
            // Comes after EndStay, because forgetting a table clears Data and the waiting
            // commands. The local variable tells the coroutine below that the answer was taken.
            Data = table = new XDTableData(answer, false, GameServer.UserId);
        });
        if (table == null)
        {
            // The request may have succeeded although its answer was not taken, as when the stay
            // changed. There is no error code of its own then, so it is reported as a timeout.
            result.WithCodeStr(join.IsSuccess ? CoroutineExtension.TimeoutCode : join.CodeStr).Invoke(false, join.Message);
            yield break;
        }
        if (table.Players.Count > 0)
        {
            var profiles = PublicProfileCache.LightApiUsers.TryGetAsync([.. table.Players.Select(static player => player.Id)]);
            yield return profiles;
            // Only a new seat is given up, and only if the lookup failed or found nobody. One
            // profile among three players is enough, and a resumed table goes on even with none.
            if (command == XDCommands.JoinMatchingTable && (!profiles.IsSuccess || profiles.Result!.All(static profile => profile == null)))
            {
                // A new seat would stay taken by somebody who doesn't see the table.
                GameServer.Send(new XDGameCommand { cmd = XDCommands.RequestLeaveTable, data = new EmptyRpcData() });
                ResetData();
                result.WithCodeStr(profiles.GetCodeStrFallback("XIDACH_FAILED_TO_FETCH_PROFILE")).Invoke(false, "Failed to fetch profiles");
                yield break;
            }
            // Matched by id, so the order of the profiles doesn't matter. A player without a match
            // gets null.
            foreach (var player in table.Players) player.Profile = profiles.Result?.FirstOrDefault(profile => profile?.UserId == player.Id);
            // What is known of the others may be from before a round that the user has missed.
            foreach (var other in ((JoinTable_Response)table.Source).table!.players!.Values.Where(other => other.id != GameServer.UserId)) PublicProfileCache.UpdateProfileGoldCache(other.id, other.gold);
        }
        result.Invoke(true, "OK", table);
    }

    void OnLeaveAnswered(string request, JToken? answer)
    {
        XDGameCommand? command;
        try
        {
            // An answer that can't be read is logged and dropped, which leaves the seat's leaving
            // mark as it was.
            command = WireJson.Convert<XDGameCommand>(answer);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
            return;
        }
        switch (command?.code)
        {
            case null:
                break;
            case "success":
                // Goes back in under the name of the request, so that Find leads to the handler
                // for leaving or for cancelling. It waits in the queue if the table isn't seen.
                HandleNowOrLater(new XDGameCommand { cmd = request, sender = SocketMessage.SYS, code = command.code, data = command.data });
                break;
            case "xidach.error.table_not_found" or "xidach.error.player_not_in_table":
                // The server has no such seat any more, so even a refused cancellation is turned
                // into an immediate leave.
                HandleNowOrLater(new XDGameCommand
                {
                    cmd = XDCommands.RequestLeaveTable,
                    sender = GameServer.UserId,
                    data = new RequestLeaveTable_Response { leaveImmediately = true },
                });
                break;
            default:
                GlobalApp.Resolve<IToasts>()?.Show_LOC(command.code);
                break;
        }
    }

    IEnumerator FindBets(AsyncAction<long[]> result)
    {
        if (!GameServer.IsValid) yield return GameServer.Open();
        // Checked again because opening may have failed. There is no second try.
        if (!GameServer.IsValid)
        {
            result.Invoke(false, "Socket is not opened");
            yield break;
        }
        if (serverBetLevels == null)
        {
            var request = new AsyncAction<XDBetLevels_Info>();
            yield return GameServer.SendCoroutine(XDCommands.GameInfo, request, new EmptyRpcData());
            if (!request.IsSuccess)
            {
                result.WithCodeStr(request.CodeStr).Invoke(false, request.Message);
                yield break;
            }
            // An empty list is not kept, so the next call asks again.
            if (request.Result?.betLevels is { Length: > 0 }) serverBetLevels = request.Result;
        }
        // Gives the first amount of each tier, in the server's order, and 0 for a tier without
        // amounts: [100, 200] and [] become [100, 0].
        if (serverBetLevels == null) result.WithCodeStr("XIDACH_EMPTY_BET_INFO").Invoke(false, "Empty bet info");
        else result.Invoke(true, "OK", [.. serverBetLevels.betLevels!.Select(static tier => tier.betAmounts?.FirstOrDefault() ?? 0)]);
    }

    protected override AsyncAction Return() => ActionRoutine.Start(Return);

    protected override void GiveUp(string reason)
    {
        // Must come before Leave, since RegisterLeaveTable finds the user's seat through Data.
        if (Data != null) RegisterLeaveTable(true);
        Leave();
        if (UIManager.I?.GetOnStack<XDGameSpawner>() is not { } screen) return;
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, reason, AlertButton.Ok).Forget();
        screen.DestroyGame();
    }

    IEnumerator Return(AsyncAction result)
    {
        var unfinished = GetUnFinishedGame();
        yield return unfinished;
        if (!unfinished.IsSuccess)
        {
            // Having nothing to return to means here that the game ended in the meantime. Other
            // codes pass unchanged.
            result.WithCodeStr(unfinished.CodeStr == "no_unfinished_table" ? "XIDACH_GAME_ALREADY_FINISHED" : unfinished.CodeStr).Invoke(false);
            yield break;
        }
        var back = ResumeTable(unfinished.Result);
        yield return back;
        // The screen is opened only once Data holds the resumed table, and the caller hears of
        // success after that.
        if (back.IsSuccess) yield return XDGameSpawner.ShowTable();
        result.Invoke(back.ToSimple());
    }
}
