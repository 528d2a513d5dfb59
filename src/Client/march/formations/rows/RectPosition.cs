namespace Client;

/// <summary>One cell of an unevenly cut area. Its corner counts from the area's front left, to the right and backwards.</summary>
internal sealed class RectPosition(Vector2 corner, Vector2 size)
{
    private static readonly float[] s_halves = [0, 0.5f, 1], s_thirds = [0, 0.333f, 0.666f, 1];

    /// <summary>Its middle, from the area's.</summary>
    public Vector3 m_pos;

    /// <summary>How far a cell at the front steps aside in a fight.</summary>
    public float m_fixX;

    public Vector2 Corner => corner;

    public Vector2 Size => size;

    private float Area => size.X * size.Y;

    /// <summary>Cuts the largest cell in two or three until there are so many, or all are small enough. The largest come first.</summary>
    public static List<RectPosition> BlockRect(Vector2 area, Vector2 smallEnough, int wanted)
    {
        List<RectPosition> pending = [new(Vector2.Zero, area)], cells = [];
        while (pending.Count + cells.Count is var count && count < wanted && pending is [var largest, .. var rest])
        {
            var (width, depth) = (largest.Size.X, largest.Size.Y);
            var isAcross = width <= smallEnough.X || (depth > smallEnough.Y && width < depth);
            foreach (var piece in largest.Cut(wanted - count == 1 || Dice.Range(0, 2) == 0 ? s_halves : s_thirds, isAcross))
                (piece.Size.X <= smallEnough.X && piece.Size.Y <= smallEnough.Y ? cells : rest).Add(piece);
            pending = [.. rest.OrderByDescending(cell => cell.Area)];
        }

        cells.AddRange(pending);
        RectPosition[] front = [.. cells.Where(cell => cell.Corner.Y == 0).OrderBy(cell => cell.Corner.X)];
        foreach (var (place, cell) in front.Index())
            cell.m_fixX = place < Mathf.RoundToInt(front.Length / 2f) ? -0.5f : 0.5f;
        foreach (var cell in cells)
        {
            var middle = cell.Corner + ((cell.Size - area) / 2);
            cell.m_pos = new Vector3(middle.X, 0, -middle.Y);
        }

        return [.. cells.OrderByDescending(cell => cell.Area)];
    }

    private IEnumerable<RectPosition> Cut(float[] shares, bool isAcross)
    {
        var along = size * (isAcross ? Vector2.UnitY : Vector2.UnitX);
        return shares.Zip(shares[1..], (from, to) => new RectPosition(corner + (along * from), size - (along * (1 - (to - from)))));
    }
}
