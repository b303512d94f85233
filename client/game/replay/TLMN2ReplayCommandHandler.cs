/*
 * Plays recorded commands through the live command handler, but answers joining, leaving guests, a
 * cancelled countdown and the idle check with Nothing(). Commands that are not overridden here go
 * the way of the base class. The queue in TLMN2ReplayData makes it, which needs the replay server
 * and the table data to be set before.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Shows a recorded match like a live one, without what only concerns those who are there.</summary>
public sealed class TLMN2ReplayCommandHandler(ITLMN2ActionHandler handler, ITLMN2Server server, ITime trustedTime, ITLMN2Data match, string mainPlayerId)
    : TLMN2CommandHandler(handler, server, trustedTime, match, mainPlayerId)
{
    protected override IEnumerator Handle_JoinSpecificTable(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_GuestJoinTable(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_GuestLeave(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_ManualJoinTable(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_JoinTable(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_CancelCountdown(ITLMN2GameCommand command) => Nothing();

    protected override IEnumerator Handle_IdleCheck(ITLMN2GameCommand command) => Nothing();
}
