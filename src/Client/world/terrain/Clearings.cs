namespace Client;

/// <summary>The circles around buildings in which no tree stands, kept by squares: every tree that is planted asks.</summary>
internal sealed class Clearings
{
    private const float Square = 32;

    private readonly Dictionary<string, TerrainBuildingItem> m_byId = [];
    private readonly Dictionary<(int, int), List<TerrainBuildingItem>> m_bySquare = [];

    public IEnumerable<string> Ids => m_byId.Keys;

    /// <returns>False if it is known at that place already; then it keeps its first radius.</returns>
    public bool Add(string id, TerrainBuildingItem clearing)
    {
        if (m_byId.GetValueOrDefault(id)?.m_pos == clearing.m_pos)
            return false;

        Remove(id);
        foreach (var square in SquaresOf(m_byId[id] = clearing))
        {
            if (!m_bySquare.TryGetValue(square, out var touching))
                m_bySquare[square] = touching = [];
            touching.Add(clearing);
        }

        return true;
    }

    public void Remove(string id)
    {
        if (!m_byId.Remove(id, out var clearing))
            return;

        foreach (var square in SquaresOf(clearing))
        {
            m_bySquare[square].Remove(clearing);
            if (m_bySquare[square].Count == 0)
                m_bySquare.Remove(square);
        }
    }

    public void Clear()
    {
        m_byId.Clear();
        m_bySquare.Clear();
    }

    /// <param name="point">In client units.</param>
    /// <param name="isUndergrowth">Whether it is asked for a bush or a flower, which come nearer than trees.</param>
    public bool Contains(Vector2 point, bool isUndergrowth = false)
    {
        if (!m_bySquare.TryGetValue(SquareOf(point), out var touching))
            return false;

        foreach (var clearing in touching)
        {
            if (Vector2.Distance(point, clearing.m_pos) <= (isUndergrowth ? clearing.m_footing : clearing.m_remove_grove_distance))
                return true;
        }

        return false;
    }

    private static (int X, int Y) SquareOf(Vector2 point) => (Mathf.FloorToInt(point.X / Square), Mathf.FloorToInt(point.Y / Square));

    private static IEnumerable<(int, int)> SquaresOf(TerrainBuildingItem clearing)
    {
        var reach = new Vector2(clearing.m_remove_grove_distance);
        var (first, last) = (SquareOf(clearing.m_pos - reach), SquareOf(clearing.m_pos + reach));
        for (var x = first.X; x <= last.X; x++)
        {
            for (var y = first.Y; y <= last.Y; y++)
                yield return (x, y);
        }
    }
}
