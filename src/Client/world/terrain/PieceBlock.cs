namespace Client;

/// <summary>Three by three pieces around the view's middle. Those that it leaves behind are emptied and serve at its front.</summary>
internal sealed class PieceBlock<TPiece>(SceneObject root, string name, Func<Rect, List<TerrainTileObjectData>> recordsIn)
    where TPiece : TerrainPiece, new()
{
    /// <summary>The middle is loaded first.</summary>
    private static readonly (int X, int Z)[] s_steps = [(0, 0), (-1, 0), (1, 0), (0, 1), (0, -1), (-1, -1), (1, -1), (-1, 1), (1, 1)];

    private readonly Queue<TPiece> m_free = new(s_steps.Select(_ => TerrainPiece.Make<TPiece>(root, $"{name}_unused")));
    private readonly Dictionary<(int X, int Z), TPiece> m_inUse = [];
    private (int X, int Z)? m_middle;

    public IEnumerable<TPiece> InUse => m_inUse.Values;

    /// <summary>Whether the piece there has loaded. Those beside it then have too, or lie behind the edge of the screen.</summary>
    public bool StandsAt(Vector2 place, float width) => m_inUse.GetValueOrDefault(CellOf(place.X, place.Y, width)) is { HasLoaded: true };

    public void LayOut(float x, float z, float width, bool isAnew)
    {
        var middle = CellOf(x, z, width);
        if (isAnew)
            Clear();
        if (middle != m_middle)
            MoveTo(middle, width);
    }

    public void Clear()
    {
        m_inUse.Keys.ToList().ForEach(Free);
        m_middle = null;
    }

    private static (int X, int Z) CellOf(float x, float z, float width) => ((int)(x / width), (int)(z / width));

    private void MoveTo((int X, int Z) middle, float width)
    {
        m_middle = middle;
        var wanted = Array.ConvertAll(s_steps, step => (X: middle.X + step.X, Z: middle.Z + step.Z));
        m_inUse.Keys.Except(wanted).ToList().ForEach(Free);
        foreach (var place in wanted.Except(m_inUse.Keys).ToList())
        {
            var piece = m_inUse[place] = m_free.Dequeue();
            piece.Object.Name = $"{name}_{place.X}_{place.Z}";
            recordsIn(new Rect(place.X * width, place.Z * width, width, width)).ForEach(piece.AddObject);
        }
    }

    private void Free((int X, int Z) place)
    {
        m_inUse.Remove(place, out var piece);
        piece!.ClearAll();
        piece.Object.Name = $"{name}_unused";
        m_free.Enqueue(piece);
    }
}
