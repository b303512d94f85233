using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>Decides what is passed on at tables: lines, moods and things thrown, none too often, and no lines of somebody who is banned.</summary>
sealed class TableTalk(Ledger ledger, TableServices services)
{
    const int LongestContent = 1000;

    /// <summary>It hangs over the table. Clients take 120 letters.</summary>
    const int LongestLine = 150;

    /// <summary>Clients keep the pauses themselves, but one message may travel faster than the one before it.</summary>
    const long Tolerance = 700;

    readonly ConcurrentDictionary<(string Player, string Type), long> last = [];

    /// <returns>What the others get to read.</returns>
    public string Check(string player, string? type, string? content)
    {
        var pause = type switch
        {
            TableChatType.Chat => ConstantEnums.InGameChatInterval,
            TableChatType.Emote => ConstantEnums.IngameEmojiInterval,
            TableChatType.Throw => ConstantEnums.InGameInteractionInterval,
            _ => throw Refusal.BadInput("Nobody would understand that."),
        };
        if (content is not { Length: > 0 and <= LongestContent }) throw Refusal.BadInput("That is too long, or nothing.");
        if (type == TableChatType.Chat) ledger.Do(work => Bans.Check(work, player, UserBanCode.BAN_CHAT, UserBanCode.SEND_CHAT));
        var now = services.Clock.Now;
        if (now < last.GetValueOrDefault((player, type)) + services.Config.Constants.GetInt(pause, 2) * Times.Second - Tolerance) throw new Refusal("error.too_fast", "Not so fast.");
        last[(player, type)] = now;
        if (type != TableChatType.Chat) return content;
        return ledger.Do(work =>
        {
            Deeds.Count(work, player, Deed.Talk);
            if (Json.Parse(content) is not JObject said) throw Refusal.BadInput("Nobody would understand that.");
            ChatRooms.Sign(work, said, player);
            if (ChatRooms.TidyText(said).Length > LongestLine) throw Refusal.BadInput("That is too long.");
            return Json.Write(said);
        });
    }
}
