using System.CommandLine;
using Tolvix.Core;
using Tolvix.Game;

namespace Tolvix.Desktop;

/// <summary>Makes the asset packs, for a server to offer or for a program to bring along.</summary>
static class Pack
{
    public static Command Command()
    {
        var folder = new Argument<DirectoryInfo?>("folder") { Arity = ArgumentArity.ZeroOrOne, Description = "Where to put them; else where a program looks that brings its packs along" };
        var command = new Command("pack", "Makes the asset packs and their manifest") { folder };
        command.SetAction(result =>
        {
            var target = result.GetValue(folder)?.FullName ?? StreamingResourceManager.Folder;
            Console.WriteLine($"{GamePacks.Write(target, "../packs/")} packs in {target}");
        });
        return command;
    }
}
