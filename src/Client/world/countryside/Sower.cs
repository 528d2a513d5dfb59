/*
 * Turns a plot into a patch: strips of crop are laid first, then whatever stands on or around
 * them. One draw picks the kind of field, and the helpers go on drawing from the same generator,
 * so a draw added or moved shifts those after it. Stacks, buildings, trees and hedges gather in
 * one shared list, which is sorted, handed to the patch and emptied before the patch is returned,
 * so a sower can do only one plot at a time.
 */
namespace Client;

/// <summary>Decides what grows on a field, and draws it with its hedges and farms.</summary>
internal sealed class Sower(FarmlandArt art)
{
    private const float HedgeStep = 0.33f, TreeStep = 0.66f;

    private static readonly string[] s_hedges = ["hedge_1", "hedge_2", "hedge_3"];
    private static readonly string[] s_crops = ["rows", "grain", "soil", "garden", "rows", "stubble", "grain"];
    private static readonly Vector2[] s_corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    private readonly List<(string Name, Vector2 Place, float Scale)> m_standing = [];

    public Patch Sow(Plot plot)
    {
        var (patch, luck) = (new Patch(plot.Middle), Luck.Of(plot.Middle));
        // Of a hundred fields about 50 mix their crops, 18 have a single one, 12 are stubble with
        // stacks, 10 lie fallow with perhaps a building, and 10 are orchards.
        switch (luck.NextSingle())
        {
            case < 0.5f:
                var first = luck.Next(s_crops.Length);
                // Seven entries taken in steps of two are all used before one repeats: from 5 the
                // order is 5, 0, 2, 4, 6, 1, 3. A list of even length would leave out half of its
                // entries.
                AddStrips(patch, plot, luck, strip => s_crops[(first + (strip * 2)) % s_crops.Length]);
                break;
            case < 0.68f:
                var crop = luck.Has(0.5f) ? "grain" : "rows";
                AddStrips(patch, plot, luck, _ => crop);
                break;
            case < 0.8f:
                AddStrips(patch, plot, luck, _ => "stubble");
                for (var left = luck.Next(2, 5); left > 0; left--)
                    m_standing.Add(("stack", plot.At(luck.Between(-0.7f, 0.7f), luck.Between(-0.7f, 0.7f)), luck.Between(0.85f, 1.15f)));
                break;
            case < 0.9f:
                AddStrips(patch, plot, luck, _ => "fallow");
                if (luck.Has(0.5f))
                    m_standing.Add((luck.Has(0.4f) ? "mill" : "barn", plot.At(luck.Between(-0.5f, 0.5f), luck.Between(-0.3f, 0.5f)), 1));
                break;
            default:
                AddStrips(patch, plot, luck, _ => "fallow");
                AddOrchard(plot, luck);
                break;
        }

        AddHedges(plot, luck);
        Take(patch, plot);
        // Larger Y goes to the patch first, in whatever order the helpers added things.
        m_standing.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
        foreach (var (name, place, scale) in m_standing)
            patch.Stand(art.At(plot.Middle, name), place, scale);
        m_standing.Clear();
        return patch;
    }

    /// <summary>Their lines are not quite straight, and they do not end all at once.</summary>
    private void AddStrips(Patch patch, Plot plot, Random luck, Func<int, string> cropOf)
    {
        // A plot with a Y size of 4 and a draw of 0.8 gets 5 strips; a very shallow one still gets
        // one.
        var strips = Math.Max(1, (int)MathF.Round(plot.Size.Y / luck.Between(0.6f, 1)));
        var (near, far) = (-1f, -1f);
        for (var strip = 0; strip < strips; strip++)
        {
            // Two separate draws make the border slant. The next strip starts from the same
            // border, so no gap opens between them.
            var (nextNear, nextFar) = (LineAfter(strip), LineAfter(strip));
            var (start, end) = (-1 + luck.Between(0, 0.14f), 1 - luck.Between(0, 0.14f));
            patch.Lay(art.At(plot.Middle, cropOf(strip)),
                new(plot.At(start, near), plot.At(start, nextNear), 0), new(plot.At(end, far), plot.At(end, nextFar), 1));
            (near, far) = (nextNear, nextFar);
        }

        // With 5 strips the first border lies at -0.6, moved by at most 0.04, and the second at
        // -0.2, so borders can't cross.
        float LineAfter(int strip) => (2 * (strip + 1f) / strips) - 1 + (luck.Between(-0.2f, 0.2f) / strips);
    }

    private void AddOrchard(Plot plot, Random luck)
    {
        // A plot's own measure runs from -1 to 1, hence the doubling. A size of 4 gives a step of
        // 0.33 and six places, the first at -0.835.
        var step = new Vector2(2 * TreeStep) / plot.Size;
        for (var along = -1 + (step.X / 2); along < 1; along += step.X)
        {
            for (var across = -1 + (step.Y / 2); across < 1; across += step.Y)
            {
                var tree = plot.At(along + luck.Between(-0.04f, 0.04f), across + luck.Between(-0.04f, 0.04f));
                if (luck.Has(0.9f))
                    m_standing.Add(("tree", tree, luck.Between(0.7f, 0.95f)));
            }
        }
    }

    /// <summary>Along some sides, with a gap, and a tree at some corners.</summary>
    private void AddHedges(Plot plot, Random luck)
    {
        var reach = Vector2.One + (new Vector2(0.2f) / plot.Size);
        for (var side = 0; side < s_corners.Length; side++)
        {
            var (from, to) = (CornerAt(side), CornerAt((side + 1) % s_corners.Length));
            // Each corner begins one side, so it gets one chance of a tree, even where that side
            // stays bare.
            if (luck.Has(0.3f))
                m_standing.Add(("tree", from, luck.Between(1, 1.5f)));
            if (!luck.Has(0.5f))
                continue;

            // The gap is a share of the side. On a side 4 long, 0.5 keeps hedges out from 1.52 to
            // 2.48; close to a corner the opening is narrower.
            var (length, gap) = (Vector2.Distance(from, to), luck.NextSingle());
            for (var done = HedgeStep / 2; done < length; done += HedgeStep * luck.Between(0.85f, 1.15f))
            {
                var hedge = s_hedges[luck.Next(s_hedges.Length)];
                if (MathF.Abs((done / length) - gap) > 0.12f)
                    m_standing.Add((hedge, Vector2.Lerp(from, to, done / length), luck.Between(0.75f, 1.1f)));
            }
        }

        Vector2 CornerAt(int corner) => plot.At(s_corners[corner].X * reach.X, s_corners[corner].Y * reach.Y);
    }

    /// <summary>With so much around it that flowers do not grow in over the hedges.</summary>
    private static void Take(Patch patch, Plot plot)
    {
        const float Verge = 1.2f;
        var reach = new Vector2(plot.Radius + Verge);
        var (low, high) = (plot.Middle - reach, plot.Middle + reach);
        // Steps through the middles of unit squares, so that each point falls clearly within one
        // square.
        for (var x = MathF.Floor(low.X) + 0.5f; x <= high.X; x++)
        {
            for (var z = MathF.Floor(low.Y) + 0.5f; z <= high.Y; z++)
            {
                if (plot.Contains(new Vector2(x, z), Verge))
                    patch.Squares.Add(Squares.At(new Vector2(x, z)));
            }
        }
    }
}
