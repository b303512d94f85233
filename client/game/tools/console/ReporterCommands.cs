using System.Globalization;
using System.Reflection;

namespace Tolvix.Game;

/// <summary>What can be typed into the console: its own public methods are the commands.</summary>
public sealed class ReporterCommands(ReporterCanvasDrawer console)
{
    const BindingFlags Commands = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    public void CopyLog()
    {
        if (console.Selected is { } entry) Utils.CopyToClipboard(entry.Text);
    }

    public void CopyStack()
    {
        if (console.Selected is { } entry) Utils.CopyToClipboard(entry.StackTrace);
    }

    /// <summary>Sends the entry to the team's chat, if there is one.</summary>
    public void SendCopyLogToDiscord()
    {
        if (console.Selected is { Text: not "" } entry) DiscordAnalytic.SendFileAnalytic("Reporter", entry.Text, null);
    }

    /// <summary>Runs a line such as "copylog". "_" stands for a space in its words; an unknown line does nothing.</summary>
    internal void Execute(string line)
    {
        var words = line.Trim().Split(' ');
        var command = Array.Find(typeof(ReporterCommands).GetMethods(Commands), method => method.Name.Equals(words[0], StringComparison.OrdinalIgnoreCase));
        if (command?.GetParameters() is not { } parameters || parameters.Length != words.Length - 1) return;
        try
        {
            command.Invoke(this, [.. parameters.Zip(words.Skip(1), static (parameter, word) => Convert.ChangeType(word.Replace('_', ' '), parameter.ParameterType, CultureInfo.InvariantCulture))]);
        }
        catch (Exception exception)
        {
            Log.Error($"Reporter exception: {(exception.InnerException ?? exception).Message}, <b>params:</b> ({string.Join(", ", parameters.Select(static parameter => parameter.ParameterType))})");
        }
    }
}
