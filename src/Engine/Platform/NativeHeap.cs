using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The memory that decoders and the graphics driver take from the C library.</summary>
internal static class NativeHeap
{
    private const int MappingThreshold = -3, LargeBytes = 2 << 20;

    /// <summary>Left alone, Linux's C library keeps a freed picture's worth of memory for each thread that has ever decoded one.</summary>
    public static void ReturnLargeBlocks()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                _ = SetOption(MappingThreshold, LargeBytes);
        }
        catch (EntryPointNotFoundException)
        {
            // The libraries without that call return such blocks anyway.
        }
    }

    /// <summary>
    /// Gives back what nobody uses any more. The C library returns only the end of its heaps by itself, and the collector comes too rarely
    /// for pictures on the graphics card that have been forgotten without being destroyed. Other threads go on meanwhile.
    /// </summary>
    public static void ReturnUnused()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        try
        {
            if (OperatingSystem.IsLinux())
                _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint keptBytes);

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
