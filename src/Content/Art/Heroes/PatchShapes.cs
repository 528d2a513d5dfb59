/*
 * Turns the shape settings of a recipe step into Skia paths. Make gathers outlines from the shape
 * keys, fringes each one where tufts or lobes are set, and closes them into paths. Pattern works
 * apart from that: it lays small strokes over an area in a grid and returns dark and light marks
 * separately. Both read curves through Curves and end in PathOf, which gives all outlines the same
 * direction.
 */
using SkiaSharp;

namespace Content;

/// <summary>Makes the shapes that a line of a hero's recipe describes, and the marks of the pattern on them.</summary>
internal static class PatchShapes
{
    public static readonly string[] Keys =
        ["shape", "half", "poly", "limb", "band", "stroke", "plait", "dots", "oval", "path", "w", "tufts", "lobes", "below"];

    /// <summary>A shape for each curve between the bars of a setting, or one for all with the word <c>join</c>.</summary>
    public static List<SKPath> Make(KitStep step)
    {
        // A path setting wins over every other shape key: it is taken whole, and neither fringes
        // nor join apply to it.
        if (step.Has("path"))
            return [step.Text("path", Paints.Outline)];
        var outlines = Outlines(step).Select(outline => Fringed(step, outline)).ToList();
        if (outlines.Count == 0)
            throw step.Line.Error("a shape is needed: shape, half, poly, limb, band, stroke, plait, dots, oval or path");
        return step.Is("join") ? [PathOf(outlines)] : outlines.ConvertAll(outline => PathOf([outline]));
    }

    /// <summary>The dark and the light marks of <c>pattern=</c> over an area.</summary>
    public static (SKPath Dark, SKPath Light) Pattern(KitStep step, SKRect area)
    {
        // The curves, the row height and the stroke widths are in units of one cell and are
        // multiplied by the size at the end. With the default size of 12, a width of 0.12 becomes
        // 1.44.
        var (size, weave) = (step.Number("size", 12), step.Choice<Weave>("pattern"));
        var (dark, light, rowHeight) = weave switch
        {
            Weave.Scales => ("-0.54,-0.2 -0.36,0.34 0,0.58 0.36,0.34 0.54,-0.2", "-0.24,-0.08 -0.18,0.18 0,0.34", 0.72f),
            Weave.Quilt => ("-0.56,-0.06 0.06,0.56 | 0.56,-0.06 -0.06,0.56", "-0.26,0 0,-0.26", 0.5f),
            Weave.Plates => ("-0.5,-0.85 -0.5,0.85 | -0.6,0.75 0.6,0.75", "-0.2,-0.55 -0.2,0.45", 1.5f),
            Weave.Fur => ("-0.2,-0.3 -0.14,0.1 0.02,0.4 | 0.2,-0.1 0.16,0.15 0.02,0.4", "-0.05,-0.4 0,0.05", 0.9f),
            _ => ("0,-0.22 0,0.2 | -0.1,-0.02 0,0.24 | 0.1,-0.02 0,0.24", "", 0.8f),
        };
        return (Marks(dark, weave == Weave.Quilt ? 0.07f : 0.12f), Marks(light, 0.16f));

        SKPath Marks(string curves, float width)
        {
            var strokes = Curves(curves).Select(knots => Contours.Stroke(knots, width)).ToList();
            // The two spare rows and columns make up for rounding down and for odd rows, which
            // start half a cell to the left. An area 30 high with scales of size 12 gives
            // (int)3.47 + 2 = 5 rows, 8.64 apart.
            return PathOf(
                from row in Enumerable.Range(0, (int)(area.Height / size / rowHeight) + 2)
                from column in Enumerable.Range(0, (int)(area.Width / size) + 2)
                let stray = weave == Weave.Fur ? new Vector2(Noise.Hash(row, column), Noise.Hash(column, row, 1)) * 0.6f : default
                let cell = new Vector2(column - row % 2 * 0.5f, row * rowHeight) + stray
                from stroke in strokes
                select stroke.ConvertAll(point => new Vector2(area.Left, area.Top) + (cell + point) * size));
        }
    }

    private static IEnumerable<List<Vector2>> Outlines(KitStep step)
    {
        var width = step.Number("w", 2);
        // Three numbers give a circle and four an ellipse, because the last number is the vertical
        // radius either way: 10,20,5 has radius 5 both ways, while 10,20,5,8 is 8 from middle to
        // bottom.
        float[][] ovals = step.Has("oval") ? [step.Numbers("oval", 3, 4)] : [];
        return
        [
            .. Of("limb").Select(knots => Contours.Trace(Contours.Curve(knots, isClosed: false))),
            .. Of("shape").Select(Contours.Shape),
            .. Of("half").Select(Contours.Symmetric),
            .. Of("poly").Select(knots => knots.Select(knot => knot.Value.AsVector2()).ToList()),
            .. Of("band").Select(knots => Contours.Band(knots, width)),
            .. Of("stroke").Select(knots => Contours.Stroke(knots, width)),
            .. Of("plait").SelectMany(knots => Contours.Plait(Contours.Curve(knots, isClosed: false))),
            .. Of("dots").SelectMany(knots => knots).Select(knot => Contours.Oval(knot.Value.AsVector2(), new(width / 2))),
            .. ovals.Select(oval => Contours.Oval(new(oval), new(oval[2], oval[^1]))),
        ];

        Knot[][] Of(string key) => step.Text(key, Curves, "");
    }

    private static Knot[][] Curves(string text) => Array.ConvertAll(text.Split('|', StringSplitOptions.RemoveEmptyEntries), Knot.ParseAll);

    private static List<Vector2> Fringed(KitStep step, List<Vector2> outline)
    {
        // When both are set, tufts decides the size and the kind of fringe, and lobes is ignored.
        // A size of zero or less leaves the outline as it is.
        var size = step.Number("tufts", step.Number("lobes", 0));
        return size > 0 ? Contours.Fringed(outline, size, step.Has("tufts"), step.Number("below", float.MinValue)) : outline;
    }

    private static SKPath PathOf(IEnumerable<List<Vector2>> outlines)
    {
        using var builder = new SKPathBuilder();
        // One direction for all matters when outlines are joined: under the winding fill rule,
        // overlapping outlines that run in opposite ways would cancel out and leave a hole.
        foreach (var outline in outlines)
            builder.AddPoly([.. Contours.Clockwise(outline).Select(point => new SKPoint(point.X, point.Y))], true);
        return builder.Detach();
    }

    private enum Weave
    {
        Scales,
        Quilt,
        Plates,
        Fur,
        /// <summary>
        /// Drawn by the default arm in Pattern, so a new weave without an arm of its own would get
        /// these marks too.
        /// </summary>
        Ermine,
    }
}
