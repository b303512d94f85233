using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>
/// Left to itself, the program would keep all memory that it ever needed at once. Others want to use the machine too.
/// </summary>
public static partial class Tidiness
{
    const long MuchGarbage = 10 << 20, MuchRoom = 20 << 20;
    const int Interval = 3000, Opening = 1500;
    const int LargestInHeap = 192 << 10, RoomInHeap = 8 << 20, Heaps = 2;

    static long next, tidied, kept;
    static int drawn;

    /// <summary>
    /// The C library on Linux gives pictures places among small things, and then can't return them when they go. To be
    /// called before there are any.
    /// </summary>
    public static void KeepTexturesApart()
    {
        const int trimThreshold = -1, mapThreshold = -3, heaps = -8;
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetAllocator(mapThreshold, LargestInHeap);
            _ = SetAllocator(trimThreshold, RoomInHeap);
            _ = SetAllocator(heaps, Heaps);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, with habits of its own.
        }
    }

    /// <summary>
    /// To be called between frames. A new screen's drawings leave much behind; once they are there, empty room goes back to
    /// the system. For the program's own heap that takes some frames' time, so it happens only when there is much; the place of
    /// young garbage is used again before, which nobody notices.
    /// </summary>
    public static void Keep()
    {
        if (Environment.TickCount64 < next || !Sprites.IsReady) return;
        next = Environment.TickCount64 + Interval;
        if (drawn != Sprites.Finished) Task.Run(ForgetDrawing);
        drawn = Sprites.Finished;
        if (GC.GetGCMemoryInfo().TotalCommittedBytes - tidied >= MuchRoom)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, true, true);
            tidied = GC.GetGCMemoryInfo().TotalCommittedBytes;
        }
        else if (GC.GetTotalMemory(false) - kept >= MuchGarbage) GC.Collect(0);
        else return;
        kept = GC.GetTotalMemory(false);
    }

    /// <summary>Somebody has pressed something, and what comes of it shall come without a jerk.</summary>
    public static void Wait() => next = Math.Max(next, Environment.TickCount64 + Opening);

    /// <summary>The drawing library keeps up to 96 MB of what it once needed, and the C library empty pages between others.</summary>
    static void ForgetDrawing()
    {
        SkiaSharp.SKGraphics.PurgeAllCaches();
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = TrimAllocator(0);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetAllocator(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int TrimAllocator(nint room);
}
