using System.Collections.Immutable;

namespace Tolvix.Server;

/// <summary>The e-mails that this server would send. They stay on this machine, where the program can show them.</summary>
public sealed class Outbox
{
    const int Kept = 50;
    ImmutableList<LocalMail> mails = [];

    /// <summary>Newest first.</summary>
    public IReadOnlyList<LocalMail> Mails => mails;

    /// <summary>Raised on one of the server's threads.</summary>
    public event Action<LocalMail>? Sent;

    internal void Send(LocalMail mail)
    {
        ImmutableInterlocked.Update(ref mails, list => (list.Count < Kept ? list : list.RemoveAt(Kept - 1)).Insert(0, mail));
        Sent?.Invoke(mail);
    }
}
