using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics.X86;

namespace Engine;

/// <summary>Asks the processor to fetch an object ahead of its use. It is only a hint: a stale or null address does no harm.</summary>
internal static unsafe class Prefetch
{
    private const int CacheLine = 64;

    /// <summary>Fetches the first four cache lines, which is about the size of a scene object or a renderer.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Object(object? thing)
    {
        if (!Sse.IsSupported)
            return;

        var address = (byte*)Unsafe.As<object?, nint>(ref thing);
        Sse.Prefetch0(address);
        Sse.Prefetch0(address + CacheLine);
        Sse.Prefetch0(address + 2 * CacheLine);
        Sse.Prefetch0(address + 3 * CacheLine);
    }
}
