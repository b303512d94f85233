namespace Tolvix.Core;

/// <summary>What the user may do, as far as buttons ask.</summary>
public interface IUserRights
{
    bool HasActiveVip { get; }

    /// <param name="tell">Also tells the user, when it is so.</param>
    bool IsBanned(string key, bool tell);
}
