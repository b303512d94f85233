/*
 * Turns the commands that Xi Dach players send into calls on the table where they sit. Answer
 * reads the request and hands a delegate to the inherited AtOwn, Enter or EnterAny. The table
 * itself checks the rules of play and throws a Refusal for what isn't allowed. Match finds the
 * tier of a wish and leads to a table that exists or a new one, and Refuse puts the game's prefix
 * before error codes.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Server;

/// <summary>Finds and opens Xi Dach tables and hands them what players do.</summary>
sealed class XiDachSpace(Ledger ledger, TableServices services) : TableSpace<XiDachTable>(ledger, services)
{
    /// <summary>
    /// Stakes must stay in ascending order: a table takes the first as its lowest, which a player
    /// needs to take part, and the last as its highest. Match compares tiers by reference, so
    /// tables have to be opened with these same instances.
    /// </summary>
    static readonly XDBetLevel_Info[] tiers =
    [
        new() { id = 1, betAmounts = [3000, 6000, 12_000, 30_000] },
        new() { id = 2, betAmounts = [10_000, 20_000, 50_000, 100_000] },
        new() { id = 3, betAmounts = [100_000, 200_000, 500_000, 1_000_000] },
        new() { id = 4, betAmounts = [1_000_000, 2_000_000, 5_000_000, 10_000_000] },
    ];

    /// <summary>
    /// Shared by the test tables that Match opens, whereas each ordinary table gets books of its
    /// own under its id.
    /// </summary>
    readonly XiDachTestBooks testBooks = new(ledger);
    readonly TableTalk talk = new(ledger, services);

    /// <summary>The codes of this game carry its name.</summary>
    public override object Refuse(string name, Refusal refusal) =>
        base.Refuse(name, refusal.Code.StartsWith("error.", StringComparison.Ordinal) ? new Refusal("xidach." + refusal.Code, refusal.Message) : refusal);

    protected override object Answer(SocketSession session, string name, JToken data)
    {
        var player = session.UserId;
        switch (name)
        {
            case XDCommands.GameInfo:
                return new XDBetLevels_Info { betLevels = tiers };
            case XDCommands.TableInfo:
                if (TableOf(player) == null) throw new Refusal("no_unfinished_table", "You have no unfinished game.");
                return AtOwn(session, table => table.See(player).table!);
            case XDCommands.JoinMatchingTable:
                return Match(session, Json.Read<JoinTestTable_Request>(data));
            case XDCommands.JoinTable:
                var wanted = Json.Read<RejoinTable_Request>(data).tableId;
                if (TableOf(player) is not { } own || own.Id != wanted) throw new Refusal(NoTable, "You have no seat there.");
                // Join would give a new seat to a player without one, so Has is asked first to
                // keep this command to coming back.
                return Enter(session, own, table => table.Has(player) ? table.Join(player) : throw new Refusal(NoTable, "You have no seat there."));
            case XDCommands.PlayerCuopCai:
                return Act(table => table.AnswerCuopCai(player, Json.Read<CuopCai_Request>(data).cuopCai));
            case XDCommands.PlayerBet:
                return AtOwn(session, table => table.Bet(player, Json.Read<PlayerBet_Request>(data).betAmount));
            case XDCommands.PlayerHit:
                return Act(table => table.Hit(player, Json.Read<PlayerHit_Request>(data).turnId));
            case XDCommands.PlayerStand:
                return Act(table => table.Stand(player, Json.Read<PlayerStand_Request>(data).turnId));
            case XDCommands.RequestLeaveTable:
                return AtOwn(session, table => new RequestLeaveTable_Response { leaveImmediately = table.RequestLeave(player) });
            case XDCommands.CancelLeaveTable:
                return AtOwn(session, table => table.CancelLeave(player));
            case XDCommands.IdleCheck:
                return Act(table => table.AnswerIdleCheck(player, Json.Read<Misc_IdleCheck_Request>(data).stillPlaying));
            case XDCommands.Chat:
                var said = Json.Read<Misc_Chat_Request>(data);
                // What Check returns replaces the content, so the others read that and not the
                // text as it was sent.
                said.content = talk.Check(player, said.chatType, said.content);
                return Act(table => table.Chat(player, said));
            default:
                throw new Refusal(Refusal.NotSupported, $"\"{name}\" isn't answered here.");
        }

        object Act(Action<XiDachTable> act)
        {
            // Commands without a result of their own are still answered, with an empty object.
            AtOwn(session, act);
            return new EmptyRpcData();
        }
    }

    /// <summary>A seat where others wait or play already, or at a new table.</summary>
    JoinTable_Response Match(SocketSession session, JoinTestTable_Request wish)
    {
        var tier = Array.Find(tiers, tier => tier.id == wish.betLevel) ?? throw Refusal.BadInput("There are no such tables.");
        // A wish with sheets opens a table for the chosen cards at once. The search below passes
        // over such tables.
        if (wish.sheets != null) return Enter(session, Open(TestDeals.For(Ledger, session.UserId, wish.sheets, CardSheet.XiDachSeats, XDUtils.MaxCards)), Sit);
        return EnterAny(session, table => table.Tier == tier && !table.IsTest, () => Open(null), Sit);

        XiDachTable Open(TestDeals? deals)
        {
            var id = Guid.NewGuid().ToString("N");
            var opened = new XiDachTable(id, tier, this, deals == null ? new XiDachBooks(Ledger, id) : testBooks, Services.NewRandom(), deals);
            // The local function hides the inherited Open, so this call needs the qualifier.
            this.Open(opened);
            return opened;
        }

        JoinTable_Response Sit(XiDachTable table) => table.Join(session.UserId);
    }
}
