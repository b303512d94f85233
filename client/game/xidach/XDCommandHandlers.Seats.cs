/*
 * Carries out the server's commands about seats, connection, idleness and chat. Find picks a
 * coroutine by the command's name and passes it a payload that could be read. Changes to the table
 * go through data first, and handler then shows what came of them. Joins and leaves from the queue
 * hold up the next queued command until they have been shown, while idle checks and chat run
 * beside it.
 */
using System.Collections;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

// Who is at the table, who is still there, and what they say.
public sealed partial class XDCommandHandlers
{
    IEnumerator OnJoinTable(JoinTable_Emitted join)
    {
        // Somebody who already has a seat is skipped, so a repeated join adds no second player.
        if (join.player is not { id: { } id } record || data.GetPlayer(id) != null) yield break;
        var profiles = people.GetProfiles(id);
        yield return profiles;
        // Order is one below the record's position: position 1 becomes order 0. A missing profile
        // leaves Profile null, and the player is seated all the same.
        var player = new XDPlayerData(record, record.position - 1, id == gameServer.UserId, false) { Profile = profiles.Result?.FirstOrDefault() };
        data.OnPlayerJoined(player);
        UpdateWallets([record]);
        yield return handler.OnPlayerJoined(player);
    }

    IEnumerator OnLeaveTable(LeavingPlayer[] leavers)
    {
        // Before the dealer is chosen, volunteers may go.
        volunteers = [.. volunteers.Except(leavers.Select(static leaver => leaver.playerId ?? ""))];
        if (leavers.Length > 0)
            yield return handler.OnPlayerLeave(data.OnPlayerLeave([.. leavers.Select(static leaver => new XDLeaveInfo(leaver.playerId ?? "", leaver.reason ?? ""))]));
    }

    IEnumerator OnDisconnect(Disconnect_Passive loss)
    {
        yield return handler.OnPlayerDisconnect(data.OnPlayerDisconnect(loss.playerId ?? ""));
    }

    IEnumerator OnReconnect(Reconnect_Passive back)
    {
        yield return handler.OnPlayerReconnect(data.OnPlayerReconnect(back.player?.id ?? ""));
    }

    /// <summary>The user's own request to leave.</summary>
    IEnumerator OnLeaveAnswered(RequestLeaveTable_Response answer)
    {
        if (data.GetMainPlayer() is not { } me) yield break;
        // Only an immediate leave removes the user now. Otherwise the seat stays and is just
        // marked as leaving.
        if (answer.leaveImmediately)
        {
            yield return handler.OnPlayerLeave(data.OnPlayerLeave(new XDLeaveInfo(me.Id, XDLeaveReason.Leave)));
            yield break;
        }
        me.OnRegisterLeaveTable(true);
        yield return handler.OnRegisterLeaveTable(true, true);
    }

    IEnumerator OnLeaveCancelled(CancelLeaveTable_Response answer)
    {
        if (data.GetPlayer(answer.playerId) is not { } player) yield break;
        player.OnRegisterLeaveTable(false);
        if (player.IsMainPlayer) yield return handler.OnRegisterLeaveTable(false, true);
    }

    IEnumerator OnIdleCheck(IdleCheck_Passive check)
    {
        if (data.GetMainPlayer() is not { } me || check.idlePlayers?.Contains(me.Id) != true || check.timer == null) yield break;
        var answer = new AsyncAction();
        yield return handler.OnServerIdleCheck(trustedTime.Timestamp, EndOf(check.timer), answer);
        // Goes out once the handler's routine has ended, whether or not the user confirmed.
        // Without success stillPlaying is false.
        Send(XDCommands.IdleCheck, new Misc_IdleCheck_Request { stillPlaying = answer.IsSuccess });
    }

    IEnumerator OnChat(Misc_Chat_Emit chat, string? sender)
    {
        sender ??= "";
        if (TableChatMessage.Wrap(chat.chatType, chat.content, sender) is { } content) yield return handler.OnPlayerChatted(new XDData.XDChatMessage(chat.chatType!, content, sender));
    }
}
