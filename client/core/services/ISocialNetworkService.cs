namespace Tolvix.Core;

/// <summary>An outside service that vouches for a person.</summary>
public interface ISocialNetworkService
{
    bool IsLogin { get; }

    string? UserId { get; }

    /// <summary>What the game's server takes as the proof.</summary>
    string? Token { get; }

    /// <summary>After a success the token is good to use.</summary>
    AsyncAction Login();

    AsyncAction LoginSilently();

    AsyncAction Logout();
}

public interface IFacebookService : ISocialNetworkService
{
    string UserName { get; }

    string Avatar { get; }

    string Payload { get; }

    /// <param name="callback">Gets whether the link was shared; null when it could not be offered at all.</param>
    void ShareLink(string? contentURL, string? contentTitle, string? contentDescription, string? photoURL, Action<bool?>? callback);
}

public interface IGoogleGameSigin : ISocialNetworkService;

public interface IAppleSignInService : ISocialNetworkService;
