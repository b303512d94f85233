/*
 * Handles those who come to, leave, lose or speak at the table. Events that change who is there go
 * to the table's state before the view is told, so that the view draws from a state that is
 * already right. A joining player's profile is fetched first, which can take several frames, so
 * the table has to be looked for again afterwards. When the user is among those who left, or the
 * table is destroyed, the routine ends by going back to the lobby.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

public partial class TLMN2CommandHandler
{
    protected virtual IEnumerator Handle_JoinSpecificTable(ITLMN2GameCommand command)
    {
        if (command.Deserialize<JoinSpecificTableOutput>() is { table: not null }) yield return handler.View.OnJoinSpecificTableAccepted();
    }

    protected virtual IEnumerator Handle_GuestJoinTable(ITLMN2GameCommand command)
    {
        if (command.Deserialize<GuestJoinTable_Emit>() is not { guestsIds: { Length: > 0 } guests }) yield break;
        Table.OnGuestLeaving(new LeavingGuests { guestsIds = guests, leaveImmediately = true });
        handler.View.OnGuestChange(guests);
    }

    protected virtual IEnumerator Handle_GuestLeave(ITLMN2GameCommand command)
    {
        // The view gets the guest list as the table holds it after the leave, not the names of
        // those who left.
        if (command.Deserialize<LeavingGuests>() is not { } leaving) yield break;
        Table.OnGuestLeaving(leaving);
        handler.View.OnGuestChange(Table.GetGuestIds());
    }

    /// <summary>The user's own seat: it is in the table's state already.</summary>
    protected virtual IEnumerator Handle_ManualJoinTable(ITLMN2GameCommand command)
    {
        // Only data that is a typed record already is taken; nothing is deserialized here.
        if (command.Data is not JoinTable_Emit { player: { } player }) yield break;
        yield return FetchProfileForPlayer(player);
        yield return handler.OnPlayerJoinTable(player);
    }

    /// <summary>
    /// The user's own id is skipped, since that seat comes through Handle_ManualJoinTable. Anybody
    /// else gets a profile first, then a seat in the state, and is shown last.
    /// </summary>
    protected virtual IEnumerator Handle_JoinTable(ITLMN2GameCommand command)
    {
        if (command.Deserialize<JoinTable_Emit>() is not { player: { } player } || player.id == mainPlayerId) yield break;
        yield return FetchProfileForPlayer(player);
        // The user may have left while the profile was fetched, and Table would then be null.
        if (tlmn2.Data == null) yield break;
        Table.OnPlayerJoinTable(player);
        handler.View.OnGuestChange(Table.GetGuestIds());
        yield return handler.OnPlayerJoinTable(player);
    }

    protected virtual IEnumerator Handle_PlayerLeave(ITLMN2GameCommand command)
    {
        if (command.Deserialize<LeavingPlayers>() is not { leavingPlayers: { Length: > 0 } leavers } leaving) yield break;
        // In this category a leave can decide the bet. That is booked and shown before
        // OnPlayerLeaving takes the leavers out, and the table is checked again because showing it
        // takes time.
        if (leaving.satphat != null && Table.Settings.Category == TLMN2Category.SatPhat)
        {
            Table.OnWinPokerBetByLeaving(leaving);
            yield return handler.View.OnWinPokerBetByLeaving(leaving);
            if (tlmn2.Data == null) yield break;
        }
        Table.OnPlayerLeaving(leaving);
        yield return handler.OnPlayerLeaving(leaving);
        // That the one whom a replay follows lost the connection does not end the replay.
        if (leavers.Any(leaver => leaver.playerId == mainPlayerId && !(leaver.reason == TLMN2LeaveReason.Disconnected && tlmn2.Data is { Settings.IsReplay: true })))
            yield return tlmn2.BackToLobby();
    }

    protected virtual IEnumerator Handle_KickPlayer(ITLMN2GameCommand command)
    {
        if (command.Deserialize<LeavingPlayers>() is not { leavingPlayers: { Length: > 0 } leavers } leaving) yield break;
        Table.OnPlayerLeaving(leaving);
        yield return handler.OnPlayerLeaving(leaving);
        if (leavers.Any(leaver => leaver.Player?.Id == mainPlayerId)) yield return tlmn2.BackToLobby();
    }

    protected virtual IEnumerator Handle_Disconnect(ITLMN2GameCommand command)
    {
        // Shown only when the table's state knows the player by that id; for an unknown id the
        // state gives null and nothing happens.
        if (command.Deserialize<Disconnect_Emit>() is { } lost && Table.OnPlayerDisconnect(lost.playerId) is { } player) yield return handler.View.OnPlayerDisconnect(player);
    }

    protected virtual IEnumerator Handle_Reconnect(ITLMN2GameCommand command)
    {
        if (command.Deserialize<Reconnect_Emit>() is { player: { } back } && Table.OnPlayerReconnect(back.id) is { } player) yield return handler.View.OnPlayerReconnect(player);
    }

    protected virtual IEnumerator Handle_TableDestroyed(ITLMN2GameCommand command)
    {
        // The id is compared so that late news of another table doesn't close the one being shown.
        if (command.Deserialize<TableDestroyedEmit>() is not { } destroyed || destroyed.tableId != Table.Id) yield break;
        // Picks the reason to show. A table in Initial gives the owner's leaving if the user has a
        // seat there, but the leaving of all players if the user only watches; WaitingToStart
        // gives the owner's leaving in both cases.
        var isOwnerGone = Table.State == TLMN2TableState.WaitingToStart || Table is { State: TLMN2TableState.Initial, MainPlayer: not null };
        yield return handler.OnTableDestroyed(isOwnerGone ? "TLMN2_DESTROY_OWNER_LEAVE" : "TLMN2_DESTROY_ALL_PLAYER_LEAVE");
        yield return tlmn2.BackToLobby();
    }

    /// <summary>Who can't be looked up sits down without a profile.</summary>
    protected virtual IEnumerator FetchProfileForPlayer(ITLMN2PlayerData player)
    {
        if (string.IsNullOrEmpty(player.Id)) yield break;
        // The lookup takes a list, so one id is sent and the first entry of the result is read. A
        // lookup that succeeds without a profile says nothing; only a failed one shows a message.
        var fetch = PublicProfileCache.LightApiUsers.TryGetAsync([player.Id]);
        yield return fetch;
        if (fetch.Result is [{ } profile, ..]) player.Profile = TourneyProfile.At(Table, player, profile);
        else if (!fetch.IsSuccess) UIToast.I?.Show_LOC(string.IsNullOrEmpty(fetch.CodeStr) ? "TLMN2_FAILED_TO_FETCH_PROFILE" : fetch.CodeStr);
    }

    protected virtual IEnumerator Handle_Chat(ITLMN2GameCommand command)
    {
        var sender = command.Sender ?? "";
        // A line made on this client carries a Misc_Chat already and is used as it is; others are
        // deserialized. Without either there is nothing to show.
        if ((command.Data as Misc_Chat ?? command.Deserialize<Misc_Chat>()) is not { } chat) yield break;
        // The user's own line has been shown when it was sent.
        if (!chat.manual && sender == AccountData.I.UserId) yield break;
        // Content that Wrap turns into null is not shown.
        if (TableChatMessage.Wrap(chat.chatType, chat.content, sender) is { } content) yield return handler.View.OnPlayerChatted(new TLMN2ChatMessage(chat.chatType!, content, sender));
    }
}
