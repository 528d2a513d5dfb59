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

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
