/*
 * Builds the outlines of drawings as polygons, from knots whose x and y are a place and whose z is
 * a brush radius. Curve turns knots into a dense line; Shape closes it, while Trace walks along
 * both sides of an open one to give it width. Band, Stroke and Plait set the radii and leave the
 * rest to Trace. Plait and Fringed first use Spaced to put marks along a line. As y runs down, an
 * outline with a positive area is clockwise.
 */
namespace Content;

/// <summary>A point that a curve runs through, with the half width of a brush there. The curve bends sharply at a corner.</summary>
internal readonly record struct Knot(Vector3 Value, bool IsCorner = false)
{
    /// <summary>Reads <c>x,y[,radius][!]</c>, with spaces between the knots.</summary>
    public static Knot[] ParseAll(string text)
    {
        var knots = Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), Parse);
        return knots.Length > 0 ? knots : throw new FormatException("a curve needs points");
    }

    /// <summary>
    /// The mark is cut off before the numbers are read and tested on the full text: '10,20,3!' is a
    /// corner at (10, 20) with radius 3.
    /// </summary>
    private static Knot Parse(string text) => Array.ConvertAll(text.TrimEnd('!').Split(','), RecipeLine.ToNumber) switch
    {
        [var x, var y] => new(new(x, y, 0), text.EndsWith('!')),
        [var x, var y, var radius] => new(new(x, y, radius), text.EndsWith('!')),
        _ => throw new FormatException($"'{text}' is no point"),
    };
}

/// <summary>Makes closed polygons, fine enough to pass for curves, from a few knots.</summary>
internal static class Contours
{
    private const int StepsPerSpan = 10;

    /// <summary>
    /// Gives 10 points per span. A closed curve has a span back to the first knot and does not
    /// repeat that point, so 4 knots make 40 points; an open one ends with its last knot and makes
    /// 31.
    /// </summary>
    public static List<Vector3> Curve(Knot[] knots, bool isClosed)
    {
        var points = new List<Vector3>();
        for (var span = 0; span < (isClosed ? knots.Length : knots.Length - 1); span++)
        {
            var (from, to) = (At(span).Value, At(span + 1).Value);
            var length = (to - from).AsVector2().Length();
            var (leaving, arriving) = (Slope(span, to - from) * length, Slope(span + 1, to - from) * length);
            for (var step = 0; step < StepsPerSpan; step++)
            {
                var t = (float)step / StepsPerSpan;
                // A cubic Hermite curve: it meets both knots with the given slopes. Between two
                // corners both slopes equal the chord and the formula comes down to an even,
                // straight line. The radius in z follows the same curve.
                points.Add(Vector3.Lerp(from, to, t * t * (3 - 2 * t)) + leaving * (t * (1 - t) * (1 - t)) - arriving * (t * t * (1 - t)));
            }
        }

        if (!isClosed)
            points.Add(knots[^1].Value);
        return points;

        Knot At(int index) => knots[(index + knots.Length) % knots.Length];

        Vector3 Slope(int index, Vector3 chord)
        {
            if (At(index).IsCorner || !isClosed && (index == 0 || index == knots.Length - 1))
                return Unit(chord);
            // Both neighbouring chords count equally, whatever their length, so a short span next
            // to a long one still steers the curve.
            return Unit(Unit(At(index).Value - At(index - 1).Value) + Unit(At(index + 1).Value - At(index).Value));
        }

        // Length is measured without the radius, and its floor avoids a division by zero for knots
        // that coincide.
        static Vector3 Unit(Vector3 way) => way / Math.Max(1e-4f, way.AsVector2().Length());
    }

    public static List<Vector2> Shape(Knot[] knots) => Curve(knots, isClosed: true).ConvertAll(point => point.AsVector2());

    /// <summary>A shape from its right half, given from top to bottom.</summary>
    public static List<Vector2> Symmetric(Knot[] half) => Shape(
    [
        .. half,
        .. half.Reverse().Where(knot => knot.Value.X != 0).Select(knot => knot with { Value = knot.Value * new Vector3(-1, 1, 1) }),
    ]);

    public static List<Vector2> Oval(Vector2 centre, Vector2 radii) =>
        [.. Enumerable.Range(0, 48).Select(step => centre + Heading(step * MathF.Tau / 48) * radii)];

    /// <summary>The trace of a round brush whose radius is each point's z.</summary>
    public static List<Vector2> Trace(List<Vector3> spine, bool hasRoundEnds = true)
    {
        var outline = new List<Vector2>();
        AddSide(spine);
        AddSide([.. Enumerable.Reverse(spine)]);
        return outline;

        void AddSide(List<Vector3> points)
        {
            var angle = 0f;
            for (var index = 0; index < points.Count; index++)
            {
                // The direction at a point comes from its two neighbours, or from one at either
                // end.
                var way = points[Math.Min(index + 1, points.Count - 1)] - points[Math.Max(index - 1, 0)];
                angle = MathF.Atan2(way.Y, way.X) - MathF.PI / 2;
                outline.Add(points[index].AsVector2() + Heading(angle) * Math.Max(0, points[index].Z));
            }

            // Turns from one side to the other in steps of 15 degrees round the last point. The
            // angle is the one the loop above left behind, and the reversed spine makes the cap at
            // the start.
            for (var step = 1; hasRoundEnds && step < 12; step++)
                outline.Add(points[^1].AsVector2() + Heading(angle + step * MathF.PI / 12) * points[^1].Z);
        }
    }

    /// <summary>A strap of even width with square ends.</summary>
    public static List<Vector2> Band(Knot[] knots, float width) =>
        Trace(Curve(knots, isClosed: false).ConvertAll(point => point with { Z = width / 2 }), hasRoundEnds: false);

    /// <summary>A stroke that swells in the middle and ends in two points.</summary>
    public static List<Vector2> Stroke(Knot[] knots, float width)
    {
        var spine = Curve(knots, isClosed: false);
        // The offsets keep the share strictly between 0 and 1, so the sine stays positive and the
        // power is defined. With 11 points the ends have a share of 0.028 and the sixth has 0.5,
        // the full width.
        return Trace([.. spine.Select((point, index) => point with { Z = width / 2 * Swell((index + 0.3f) / (spine.Count - 0.4f)) })]);

        static float Swell(float share) => MathF.Pow(MathF.Sin(share * MathF.PI), 0.75f);
    }

    /// <summary>The strands of a plait along a spine, from its tip to its root.</summary>
    public static IEnumerable<List<Vector2>> Plait(List<Vector3> spine)
    {
        // Spaced carries the radius along, so the links move closer together as the plait thins,
        // down to a gap of 2.
        var links = Spaced(spine, point => Math.Max(2, point.Z * 0.85f));
        // Each strand reaches over two gaps and so overlaps the next, on alternating sides. Five
        // links give three strands; fewer than three give none.
        for (var index = links.Count - 3; index >= 0; index--)
        {
            var (from, to) = (links[index], links[index + 2]);
            var across = Vector3.Normalize(new(from.Y - to.Y, to.X - from.X, 0)) * (index % 2 == 0 ? from.Z : -from.Z);
            Knot[] strand =
            [
                new((from + across * 0.5f) with { Z = from.Z * 0.45f }),
                new(((from + to) / 2 + across * 0.42f) with { Z = from.Z * 0.62f }),
                new((to - across * 0.15f) with { Z = from.Z * 0.25f }),
            ];
            yield return Trace(Curve(strand, isClosed: false));
        }
    }

    /// <summary>Cuts an outline into hanging tufts, or into round lobes, wherever it lies lower than <paramref name="below"/>.</summary>
    public static List<Vector2> Fringed(List<Vector2> outline, float size, bool isPointed, float below)
    {
        // The outline must be clockwise for 'outwards' below to point out of the shape. Above the
        // limit, marks 3 apart keep the contour close to the original line; below it, the gap is
        // the size of a tuft, which must be more than 0.
        var marks = Spaced([.. Clockwise(outline).Select(point => new Vector3(point, 0))], point => point.Y < below ? 3 : size);
        var fringed = new List<Vector2>();
        for (var index = 0; index < marks.Count; index++)
        {
            var (from, to) = (marks[index].AsVector2(), marks[(index + 1) % marks.Count].AsVector2());
            fringed.Add(from);
            if (from.Y < below)
                continue;
            var outwards = new Vector2(to.Y - from.Y, from.X - to.X);
            if (!isPointed)
            {
                // The curve goes half as far as its pull point, so a gap of 10 makes a lobe 3.5
                // deep.
                AddArc(from, (from + to) / 2 + outwards * 0.7f, to);
                continue;
            }

            // Tufts hang down, except on edges that face almost straight up, where the droop would
            // push them back into the shape.
            var droop = new Vector2(0, outwards.Y < -0.8f * size ? 0 : size);
            var reach = (outwards + droop) * 0.42f * (0.7f + 0.7f * Noise.Hash(index, 7));
            var tip = (from + to) / 2 + reach;
            AddArc(from, from + outwards * 0.28f + reach * 0.25f, tip);
            AddArc(tip, to + outwards * 0.12f + reach * 0.25f, to);
        }

        return fringed;

        // A quadratic curve in six steps. It leaves out its start, which the outline already
        // holds.
        void AddArc(Vector2 start, Vector2 pull, Vector2 end) => fringed.AddRange(
            from step in Enumerable.Range(1, 6)
            let t = step / 6f
            select Vector2.Lerp(Vector2.Lerp(start, pull, t), Vector2.Lerp(pull, end, t), t));
    }

    /// <summary>Polygons that all run the same way add up when they are filled together; others cut holes.</summary>
    public static List<Vector2> Clockwise(List<Vector2> outline)
    {
        // The shoelace sum, twice the signed area: a unit square run right, then down, gives 2 and
        // is returned as the same list, not a copy.
        var area = outline.Select((point, index) => Vector2.Cross(point, outline[(index + 1) % outline.Count])).Sum();
        return area >= 0 ? outline : [.. Enumerable.Reverse(outline)];
    }

    /// <summary>
    /// 'due' is the way left to the next mark and carries over from piece to piece. With a gap of 4
    /// on pieces 3 long, 1 is left after the first, so the mark falls a third into the second. The
    /// line needs at least one point and gaps must be above 0, or the loop would not end.
    /// </summary>
    private static List<Vector3> Spaced(List<Vector3> line, Func<Vector3, float> gapAfter)
    {
        var marks = new List<Vector3> { line[0] };
        var due = gapAfter(line[0]);
        foreach (var (from, to) in line.Zip(line.Skip(1)))
        {
            var length = (to - from).AsVector2().Length();
            for (; due < length; due += gapAfter(marks[^1]))
                marks.Add(Vector3.Lerp(from, to, due / length));
            due -= length;
        }

        return marks;
    }

    private static Vector2 Heading(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
}
