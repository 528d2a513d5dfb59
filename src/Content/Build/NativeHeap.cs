using System.Runtime.InteropServices;

namespace Content;

/// <summary>The heap of the C library, in which all pictures lie.</summary>
internal static unsafe class NativeHeap
{
    private const int LeastMappedSize = -3;

    /// <summary>
    /// Has the system take large blocks back as soon as they are freed. The GNU library keeps those below 32 MB for each thread, which
    /// comes to a gigabyte; others have no such option.
    /// </summary>
    public static void KeepLittle()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "mallopt", out var setOption))
            _ = ((delegate* unmanaged<int, int, int>)setOption)(LeastMappedSize, 4 << 20);
    }
}
