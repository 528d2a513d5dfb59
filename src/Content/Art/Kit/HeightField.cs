namespace Content;

/// <summary>Raises a flat mask into a relief.</summary>
internal static class HeightField
{
    /// <summary>What depths and heights take of a drawing's memory.</summary>
    public const int BytesOfPixel = 3 * sizeof(float);

    /// <summary>For each pixel, how far it lies inside the mask, whose outermost pixels must be empty.</summary>
    public static Span<float> Depths(DrawingMemory memory, ReadOnlySpan<byte> mask, int width, int height)
    {
        const float Diagonal = 1.4142f;
        var depths = memory.Take<float>(width * height).Span;
        for (var i = width + 1; i < depths.Length - width - 1; i++)
        {
            if (mask[i] < 255)
            {
                depths[i] = mask[i] / 255f;
                continue;
            }

            var straight = float.MinNative(depths[i - 1], depths[i - width]) + 1;
            depths[i] = float.MinNative(straight, float.MinNative(depths[i - width - 1], depths[i - width + 1]) + Diagonal);
        }

        for (var i = depths.Length - width - 2; i > width; i--)
        {
            var straight = float.MinNative(depths[i + 1], depths[i + width]) + 1;
            var slanted = float.MinNative(depths[i + width + 1], depths[i + width - 1]) + Diagonal;
            depths[i] = float.MinNative(depths[i], float.MinNative(straight, slanted));
        }

        return depths;
    }

    /// <summary>The heights of a shape whose edge slopes up over <paramref name="bevel"/> pixels.</summary>
    public static Span<float> Heights(DrawingMemory memory, Span<float> depths, int width, float bevel, bool isCut)
    {
        var deepest = 0f;
        foreach (var depth in depths)
            deepest = float.MaxNative(deepest, depth);
        bevel = Math.Clamp(deepest, 0.5f, Math.Max(bevel, 0.5f));
        var heights = memory.Take<float>(depths.Length).Span;
        for (var i = 0; i < heights.Length; i++)
        {
            var rest = 1 - float.MinNative(depths[i] / bevel, 1);
            heights[i] = bevel * (isCut ? 0.75f * (1 - rest) : 0.8f * (1 - rest * rest));

            // The slope goes on below the ground, so that smoothing does not flatten the very edge.
            if (depths[i] == 0)
                heights[i] = -0.5f;
        }

        var radius = isCut ? 1 : Math.Clamp((int)(bevel / 5), 1, 6);
        var spare = memory.Take<float>(heights.Length).Span;
        for (var pass = 0; pass < (radius > 1 ? 2 : 1); pass++)
        {
            Smooth(heights, spare, 1, radius);
            Smooth(spare, heights, width, radius);
        }

        return heights;
    }

    private static void Smooth(Span<float> from, Span<float> to, int stride, int radius)
    {
        to.Clear();
        var reach = radius * stride;
        var share = 1f / (2 * radius + 1);
        for (var offset = -reach; offset <= reach; offset += stride)
        {
            var (i, end) = (Math.Max(0, -offset), Math.Min(to.Length, to.Length - offset));
            for (; i + Vector<float>.Count <= end; i += Vector<float>.Count)
                (new Vector<float>(to[i..]) + new Vector<float>(from[(i + offset)..]) * share).CopyTo(to[i..]);
            for (; i < end; i++)
                to[i] += from[i + offset] * share;
        }
    }
}
