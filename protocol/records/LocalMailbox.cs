namespace Tolvix.Protocol;

/// <summary>An e-mail with a code that a server on this machine would have sent.</summary>
public sealed record LocalMail(string To, string Text, string Code);

/// <summary>Where people find their codes when the server is a part of their own program and can't send e-mails.</summary>
public sealed class LocalMailbox(Func<IReadOnlyList<LocalMail>?> read)
{
    /// <summary>Newest first; null when the server is somewhere else. Another list after every new mail.</summary>
    public IReadOnlyList<LocalMail>? Mails => read();
}
