namespace Tolvix.Core;

public enum ATTPermission
{
    NOT_DETERMINED = 0,
    RESTRICTED = 1,
    DENIED = 2,
    AUTHORIZED = 3,
}

/// <summary>Asks whether the player may be followed across programs.</summary>
public interface IATTServices
{
    AsyncAction<ATTPermission> AskATT();
}

/// <summary>For platforms that have no such question.</summary>
public sealed class ATTServices : IATTServices
{
    public AsyncAction<ATTPermission> AskATT() => AsyncAction<ATTPermission>.FromResult(true, ATTPermission.AUTHORIZED);
}
