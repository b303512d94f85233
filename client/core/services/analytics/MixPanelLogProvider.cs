/*
 * Records analytics events as tagged lines in the game log while the MixPanel constant in the
 * configuration is 1.
 */
namespace Tolvix.Core;

/// <summary>Product analytics. Without an account there, events end in the log. A constant turns it on.</summary>
public sealed class MixPanelLogProvider : ILogProvider
{
    public bool IsReady { get; private set; }

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    bool IsEnabled => Config.ConfigConstants.GetInt(ConstantEnums.Analytic_MixPanel_Android) == 1;

    public AsyncAction Start()
    {
        // Start reports success either way, so only IsReady shows whether the constant was on. It
        // keeps that moment's value, while Log and IdentifyUser read the constant anew.
        IsReady = IsEnabled;
        Write(IsReady ? "Start done" : "config does not enable");
        return AsyncAction.FromResult(true, message: "Start done");
    }

    public void Log(LogEvent log)
    {
        if (IsEnabled) Write(log);
    }

    public void IdentifyUser(string userId)
    {
        if (IsEnabled) Write($"IdentifyUser: {userId}");
    }

    static void Write(object text) => GameLogger.I.Log($"<b><color=#55aabb>[MixPanel]</color></b> {text}");
}
