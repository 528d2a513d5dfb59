using SkiaSharp;

namespace Content;

/// <summary>Where a recipe line puts its shape or part, and how often. Shapes are moved before they are lit, so the sun stays put.</summary>
internal static class KitPlacement
{
    public static readonly string[] Keys = ["at", "scale", "turn", "mirror", "around", "step"];

    /// <summary>The transform of each copy of something of size <paramref name="own"/> in a drawing of size <paramref name="room"/>.</summary>
    public static IEnumerable<SKMatrix> Copies(KitStep step, SKSize own, SKSize room)
    {
        var (x, y) = (room.Width / 2, room.Height / 2);
        var at = step.Has("at") ? step.Numbers("at", 2) : [x, y];
        var scale = step.Has("scale") ? step.Numbers("scale", 1) : [1];
        var placed = SKMatrix.CreateTranslation(-own.Width / 2, -own.Height / 2)
            .PostConcat(SKMatrix.CreateScale(scale[0], scale[^1]))
            .PostConcat(SKMatrix.CreateRotationDegrees(step.Number("turn", 0)))
            .PostConcat(SKMatrix.CreateTranslation(at[0], at[1]));
        var stride = step.Has("step") ? step.Numbers("step", 3) : [0, 0, 1];
        var turns = (int)step.Number("around", 1);
        var mirror = step.Text("mirror", "");
        return
            from index in Enumerable.Range(0, (int)stride[2])
            from turn in Enumerable.Range(0, turns)
            from across in Sides(mirror.Contains('x'))
            from down in Sides(mirror.Contains('y'))
            select placed.PostConcat(SKMatrix.CreateTranslation(index * stride[0], index * stride[1]))
                .PostConcat(SKMatrix.CreateRotationDegrees(360f * turn / turns, x, y))
                .PostConcat(SKMatrix.CreateScale(across, down, x, y));
    }

    private static int[] Sides(bool isMirrored) => isMirrored ? [1, -1] : [1];
}
