using System.Collections.Immutable;

namespace Tolvix.Server;

public sealed record OutboxMail(string To, string Title, string Text, DateTimeOffset Time);

/// <summary>The e-mails that this server would send. They stay on this machine, where the program can show them.</summary>
public sealed class Outbox
{
    const int Kept = 50;
    ImmutableList<OutboxMail> mails = [];

    /// <summary>Newest first.</summary>
    public IReadOnlyList<OutboxMail> Mails => mails;

    /// <summary>Raised on one of the server's threads.</summary>
    public event Action<OutboxMail>? Sent;

    internal void Send(OutboxMail mail)
    {
        ImmutableInterlocked.Update(ref mails, list => (list.Count < Kept ? list : list.RemoveAt(Kept - 1)).Insert(0, mail));
        Sent?.Invoke(mail);
    }
}
