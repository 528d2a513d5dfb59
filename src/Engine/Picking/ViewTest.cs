namespace Engine;

/// <summary>Tells for many positions at once whether they lie in the part of the ground that is in view.</summary>
public static class ViewTest
{
    // Waking another thread costs more than testing this many.
    private const int ChunkSize = 4096;

    /// <summary>
    /// Writes for each position whether its x and z lie strictly inside the area. Long lists are tested in parallel; all results stand
    /// when the call returns.
    /// </summary>
    public static void Run(ReadOnlyMemory<Vector3> positions, Rect area, Memory<bool> inView)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(inView.Length, positions.Length);
        if (positions.Length <= ChunkSize)
            Test(positions.Span, area, inView.Span);
        else
            RunInParallel(positions, area, inView);
    }

    private static void RunInParallel(ReadOnlyMemory<Vector3> positions, Rect area, Memory<bool> inView) =>
        Workers.For((positions.Length + ChunkSize - 1) / ChunkSize, chunk =>
        {
            var first = chunk * ChunkSize;
            Test(positions.Span.Slice(first, Math.Min(ChunkSize, positions.Length - first)), area, inView.Span[first..]);
        });

    private static void Test(ReadOnlySpan<Vector3> positions, Rect area, Span<bool> inView)
    {
        for (var i = 0; i < positions.Length; i++)
            inView[i] = positions[i].X > area.X && positions[i].X < area.XMax && positions[i].Z > area.Y && positions[i].Z < area.YMax;
    }
}
