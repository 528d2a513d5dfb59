/*
 * Works out the matrices that put copies of a shape or part into its room. Copies builds one
 * placement from at, scale and turn, lets Strewn multiply it at random, then repeats the result by
 * step, around and mirror. Matrices are joined with PostConcat, so a later one acts on the outcome
 * of those before it.
 */
using SkiaSharp;

namespace Content;

/// <summary>Where a recipe line puts its shape or part, and how often. Shapes are lit afterwards, so the sun stays put.</summary>
internal static class KitPlacement
{
    public static readonly string[] Keys = ["at", "scale", "turn", "mirror", "around", "step", "scatter"];

    /// <summary>The transform of each copy of a thing of size <paramref name="own"/> in <paramref name="room"/>.</summary>
    public static IEnumerable<SKMatrix> Copies(KitStep step, SKSize own, SKSize room)
    {
        var (x, y) = (room.Width / 2, room.Height / 2);
        var at = step.Has("at") ? step.Numbers("at", 2) : [x, y];
        var scale = step.Has("scale") ? step.Numbers("scale", 1, 2) : [1];
        // The thing's middle goes to the origin first, so that it scales and turns about itself
        // before it moves to its point. A single scale serves both directions, as scale[^1] is
        // then scale[0].
        var placed = SKMatrix.CreateTranslation(-own.Width / 2, -own.Height / 2)
            .PostConcat(SKMatrix.CreateScale(scale[0], scale[^1]))
            .PostConcat(SKMatrix.CreateRotationDegrees(step.Number("turn", 0)))
            .PostConcat(SKMatrix.CreateTranslation(at[0], at[1]));
        var stride = step.Has("step") ? step.Numbers("step", 3) : [0, 0, 1];
        var turns = (int)step.Number("around", 1);
        var mirror = step.Text("mirror", "");
        // The counts multiply: step=10,0,3 with mirror=x gives six copies, at shifts of 0, 10 and
        // 20, each followed by its reflection. Turning and mirroring use the middle of the room,
        // not of the thing.
        return
            from strewn in Strewn(step, placed, at)
            from index in Enumerable.Range(0, (int)stride[2])
            from turn in Enumerable.Range(0, turns)
            from across in Sides(mirror.Contains('x'))
            from down in Sides(mirror.Contains('y'))
            select strewn.PostConcat(SKMatrix.CreateTranslation(index * stride[0], index * stride[1]))
                .PostConcat(SKMatrix.CreateRotationDegrees(360f * turn / turns, x, y))
                .PostConcat(SKMatrix.CreateScale(across, down, x, y));
    }

    /// <summary><c>scatter=radiusX,radiusY,count[,degrees]</c>: copies at random in an oval, the lower ones larger and in front.</summary>
    private static IEnumerable<SKMatrix> Strewn(KitStep step, SKMatrix placed, float[] at)
    {
        if (!step.Has("scatter"))
            return [placed];
        var scatter = step.Numbers("scatter", 3, 4);
        // The seed comes from the written settings, so changing the count or the point can
        // reshuffle all copies.
        var seed = Noise.Seed(step.Text("scatter") + step.Text("at", ""));
        // The square root keeps spots from crowding at the middle. With a size hash of 0.5 the
        // scale is 1 in the middle and 1.2 at the lowest rim.
        return
            from index in Enumerable.Range(0, (int)scatter[2])
            let angle = Noise.Hash(index, 0, seed) * MathF.Tau
            let spot = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * MathF.Sqrt(Noise.Hash(index, 1, seed))
            let scale = 0.75f + 0.5f * Noise.Hash(index, 2, seed) + 0.2f * spot.Y
            let turn = (2 * Noise.Hash(index, 3, seed) - 1) * scatter.ElementAtOrDefault(3)
            orderby spot.Y
            select placed.PostConcat(SKMatrix.CreateScale(scale, scale, at[0], at[1]))
                .PostConcat(SKMatrix.CreateRotationDegrees(turn, at[0], at[1]))
                .PostConcat(SKMatrix.CreateTranslation(spot.X * scatter[0], spot.Y * scatter[1]));
    }

    private static int[] Sides(bool isMirrored) => isMirrored ? [1, -1] : [1];
}
