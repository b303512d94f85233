/*
 * Collects the gallery entries of the engine, Tolvix.Core, Tolvix.Game and this program once, at
 * first use.
 */
using System.Reflection;
using Tolvix.Engine;

namespace Tolvix.Desktop;

/// <summary>Everything that the gallery can show.</summary>
public static class Entries
{
    public static List<GalleryEntry> All { get; } =
        GalleryEntry.FindAll(typeof(World).Assembly, Assembly.Load("Tolvix.Core"), Assembly.Load("Tolvix.Game"), typeof(Entries).Assembly);
}
