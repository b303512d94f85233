namespace Tolvix.Core;

/// <summary>Questions that a sign-in has for the user.</summary>
public interface IAuthActionHandler
{
    /// <summary>The provider's token has run out. Success means: try again.</summary>
    AsyncAction RevokedTokenAskToRetryMessage();
}
