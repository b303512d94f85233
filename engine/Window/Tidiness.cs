using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>
/// Left to itself, the program would keep all memory that it ever needed at once. Others want to use the machine too.
/// </summary>
public static partial class Tidiness
{
    const long MuchGarbage = 12 << 20, MuchRoom = 16 << 20;
    const int Interval = 3000;
    const int LargestInHeap = 192 << 10, RoomInHeap = 8 << 20;

    static long next, kept = long.MaxValue;

    /// <summary>
    /// The C library on Linux gives pictures places among small things, and then can't return them when they go. To be
    /// called before there are any.
    /// </summary>
    public static void KeepTexturesApart()
    {
        const int trimThreshold = -1, mapThreshold = -3;
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetAllocator(mapThreshold, LargestInHeap);
            _ = SetAllocator(trimThreshold, RoomInHeap);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, with habits of its own.
        }
    }

    /// <summary>To be called between frames. Looks for garbage beside them, so that none of them waits.</summary>
    public static void Keep()
    {
        if (Environment.TickCount64 < next) return;
        next = Environment.TickCount64 + Interval;
        var held = GC.GetTotalMemory(false);
        kept = Math.Min(kept, held);
        if (held - kept < MuchGarbage) return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, false);
        // What is left is known the next time.
        kept = long.MaxValue;
    }

    /// <summary>Gives empty room back to the system. Takes some frames' time, so only where the whole picture changes, and only when there is much.</summary>
    public static void GiveBack()
    {
        if (GC.GetGCMemoryInfo().TotalCommittedBytes - GC.GetTotalMemory(false) > MuchRoom) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, true, true);
        if (OperatingSystem.IsLinux()) Task.Run(TrimHeaps);
    }

    /// <summary>The C library keeps empty pages between others that are in use.</summary>
    static void TrimHeaps()
    {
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
