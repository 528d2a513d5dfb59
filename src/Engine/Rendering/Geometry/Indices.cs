using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Sums over the vertex numbers of triangles, many at a time: a screen full of labels has a hundred thousand.</summary>
internal static class Indices
{
    /// <summary>-1 if there are none.</summary>
    public static int Highest(ReadOnlySpan<int> indices)
    {
        var highests = new Vector<int>(-1);
        foreach (var block in MemoryMarshal.Cast<int, Vector<int>>(indices))
            highests = Vector.Max(highests, block);

        var highest = -1;
        for (var i = 0; i < Vector<int>.Count; i++)
            highest = Math.Max(highest, highests[i]);
        foreach (var index in indices[^(indices.Length % Vector<int>.Count)..])
            highest = Math.Max(highest, index);
        return highest;
    }

    public static void Shift(Span<int> indices, int by)
    {
        foreach (ref var block in MemoryMarshal.Cast<int, Vector<int>>(indices))
            block += new Vector<int>(by);
        foreach (ref var index in indices[^(indices.Length % Vector<int>.Count)..])
            index += by;
    }
}
