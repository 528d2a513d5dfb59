/*
 * Collects placing attributes such as size, left or fill, and solves them for each axis on its
 * own. Read fills the two axes from the attributes of one layer, Override lays a later layer over
 * an earlier one, and ApplyTo writes the solved result to the rectangle. Null means "not given"
 * throughout, which lets Solve choose its defaults by what is there.
 */
using Engine.UI;

namespace Engine;

/// <summary>Gathers the short-hands that place a rectangle and turns them into anchors, pivot, position and size.</summary>
internal struct Placement
{
    private const float DefaultSize = 100;

    private Axis _x;
    private Axis _y;

    /// <summary>Takes one attribute; false if it is not about placing.</summary>
    public bool Read(string name, string text)
    {
        switch (name)
        {
            case "size": (_x.Size, _y.Size) = Split(TextValues.Pair(text)); break;
            case "w": _x.Size = TextValues.Number(text); break;
            case "h": _y.Size = TextValues.Number(text); break;
            case "pos": (_x.Offset, _y.Offset) = Split(TextValues.Pair(text)); break;
            case "x": _x.Offset = TextValues.Number(text); break;
            case "y": _y.Offset = TextValues.Number(text); break;
            case "anchor": (_x.Anchor, _y.Anchor) = Split(Point(text)); break;
            case "pivot": (_x.Pivot, _y.Pivot) = Split(Point(text)); break;
            case "left": _x.Low = Edge.Parse(text); break;
            case "right": _x.High = Edge.Parse(text); break;
            case "bottom": _y.Low = Edge.Parse(text); break;
            case "top": _y.High = Edge.Parse(text); break;
            case "fill": Fill(text); break;
            default: return false;
        }

        return true;
    }

    public void Override(Placement later)
    {
        _x.Override(later._x);
        _y.Override(later._y);
    }

    /// <summary>
    /// Writes all five values even if nothing was read: an empty placement becomes a 100 by 100
    /// rectangle in the middle of its parent.
    /// </summary>
    public readonly void ApplyTo(RectTransform rect)
    {
        var (x, y) = (_x.Solve(), _y.Solve());
        rect.AnchorMin = new Vector2(x.AnchorMin, y.AnchorMin);
        rect.AnchorMax = new Vector2(x.AnchorMax, y.AnchorMax);
        rect.Pivot = new Vector2(x.Pivot, y.Pivot);
        rect.SizeDelta = new Vector2(x.Size, y.Size);
        rect.AnchoredPosition = new Vector2(x.Position, y.Position);
    }

    private static (float, float) Split(Vector2 pair) => (pair.X, pair.Y);

    private static Vector2 Point(string text) => text switch
    {
        "center" => new Vector2(0.5f),
        "left" => new Vector2(0, 0.5f),
        "right" => new Vector2(1, 0.5f),
        "top" => new Vector2(0.5f, 1),
        "bottom" => new Vector2(0.5f, 0),
        "top-left" => new Vector2(0, 1),
        "top-right" => new Vector2(1, 1),
        "bottom-left" => new Vector2(0, 0),
        "bottom-right" => new Vector2(1, 0),
        _ => TextValues.Pair(text),
    };

    /// <summary>An edge that is given by its own name wins, whichever is written first.</summary>
    private void Fill(string text)
    {
        var margins = Array.ConvertAll(TextValues.Items(text), Edge.Parse);
        if (margins.Length is not (1 or 2 or 4))
            throw new FormatException($"\"{text}\" is not one, two or four margins.");

        // The order is left, top, right, bottom, and the remainder repeats a short list: margins
        // 10 and 20 give 10 left and right, 20 top and bottom. An edge already given stays; one
        // read later overwrites the margin.
        _x.Low ??= margins[0];
        _y.High ??= margins[1 % margins.Length];
        _x.High ??= margins[2 % margins.Length];
        _y.Low ??= margins[3 % margins.Length];
    }

    /// <summary>A distance inwards from an edge of the parent: a share of the parent plus canvas units.</summary>
    private readonly record struct Edge(float Share, float Units)
    {
        /// <summary>
        /// "25%10" is a quarter of the parent plus 10 units, "25%" the quarter alone, and "10" just
        /// the units.
        /// </summary>
        public static Edge Parse(string text) => text.Split('%') switch
        {
            [var percent, var units] => new Edge(TextValues.Number(percent) / 100, units.Length == 0 ? 0 : TextValues.Number(units)),
            _ => new Edge(0, TextValues.Number(text)),
        };
    }

    private struct Axis
    {
        public Edge? Low;
        public Edge? High;
        public float? Anchor;
        public float? Offset;
        public float? Size;
        public float? Pivot;

        public void Override(Axis later)
        {
            // Edges, anchor and offset only make sense together, so a later layer that gives one
            // of them clears the rest: x=5 over left=10 loses the left edge.
            var isPlaced = later.Low != null || later.High != null || later.Anchor != null || later.Offset != null;
            // Solve ignores the size between two edges, so a later size must remove both to have
            // an effect.
            var endsStretch = later.Size != null && Low != null && High != null;
            if (isPlaced || endsStretch)
                (Low, High, Anchor, Offset) = (later.Low, later.High, later.Anchor, later.Offset);

            Size = later.Size ?? Size;
            Pivot = later.Pivot ?? Pivot;
        }

        public readonly (float AnchorMin, float AnchorMax, float Pivot, float Position, float Size) Solve()
        {
            var offset = Offset ?? 0;
            if (Low is { } from && High is { } to)
            {
                // The size is relative to the stretched anchors and so mostly negative: edges of
                // 10 and 20 with pivot 0.5 give size -30 and position 10 - 15 = -5.
                var (middle, delta) = (Pivot ?? 0.5f, -from.Units - to.Units);
                return (from.Share, 1 - to.Share, middle, from.Units + (delta * middle) + offset, delta);
            }

            var size = Size ?? DefaultSize;
            if (Low is { } low)
                return (low.Share, low.Share, Pivot ?? 0, low.Units + (size * (Pivot ?? 0)) + offset, size);
            // Measured back from the high edge: 10 units, size 100 and pivot 0.5 give -10 - 50 =
            // -60. The default pivot of 1 gives -10.
            if (High is { } high)
                return (1 - high.Share, 1 - high.Share, Pivot ?? 1, offset - high.Units - (size * (1 - (Pivot ?? 1))), size);

            // The pivot follows the anchor, so a rectangle anchored at a corner lies inside the
            // parent, touching that corner.
            var anchor = Anchor ?? 0.5f;
            return (anchor, anchor, Pivot ?? anchor, offset, size);
        }
    }
}
