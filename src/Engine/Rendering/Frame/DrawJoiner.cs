namespace Engine;

/// <summary>
/// Sprites of several pictures that stand among each other would need a draw at each change of picture. Here every quad goes into the
/// earliest draw of its kind after which nothing is drawn where it lies. So few draws are left, and each pixel is as it was.
/// </summary>
internal sealed class DrawJoiner
{
    private const int PerQuad = 6;

    /// <summary>Beyond that, as among marching crowds, finding their places would take longer than the draws that it saves.</summary>
    private const int MostIndices = 8000 * PerQuad;

    /// <summary>The screen's cells, of some 30 pixels.</summary>
    private const int Columns = 64, Rows = 36;

    /// <summary>In cells: how far a shader may sway what it draws.</summary>
    private const float Margin = 0.1f;

    private static readonly Vector2 s_lastCell = new(Columns - 1, Rows - 1);

    private readonly int[] _latest = new int[Columns * Rows];
    private readonly List<int> _alike = [];
    private readonly NativeBuffer<int> _indices = new();
    private GrowingBuffer<DrawList.Draw> _draws = new();
    private GrowingBuffer<Run> _runs = new();
    private GrowingBuffer<int> _ends = new();

    public ReadOnlySpan<DrawList.Draw> Draws => _draws.Items;

    public ReadOnlySpan<int> Indices => _indices.Items;

    /// <param name="list">Has the vertices and states of the draws.</param>
    /// <param name="draws">In their order. Meshes, and so many of the first, stay where they are.</param>
    public void Join(DrawList list, ReadOnlySpan<DrawList.Draw> draws, int opaque, ReadOnlySpan<int> indices)
    {
        if (indices.Length > MostIndices)
            opaque = draws.Length;
        _draws.Clear();
        _runs.Clear();
        Array.Clear(_latest);
        var (first, toClip) = (0, list.ViewProjection);
        var end = draws.Length;
        while (end > opaque && !HasEarlierLike(list, draws[..end], opaque))
            end--;
        for (var i = 0; i < draws.Length; i++)
        {
            var draw = draws[i];
            if (i < opaque || i >= end || draw.Mesh != DrawList.Draw.NoMesh)
            {
                first = _draws.Add(draw with { IndexCount = 0 }) + 1;
                AddTo(first - 1, draw.FirstIndex, draw.IndexCount);
                continue;
            }

            _alike.Clear();
            for (var other = first; other < _draws.Count; other++)
            {
                if (list.AreAlike(_draws[other].State, draw.State))
                    _alike.Add(other);
            }

            for (var at = draw.FirstIndex; at < draw.FirstIndex + draw.IndexCount; at += PerQuad)
            {
                var count = Math.Min(PerQuad, draw.FirstIndex + draw.IndexCount - at);
                AddTo(Choose(CellsUnder(indices.Slice(at, count), list.Vertices, toClip), first, draw.State), at, count);
            }
        }

        Arrange(indices);
    }

    /// <summary>Whether the last draw could join one before it.</summary>
    private static bool HasEarlierLike(DrawList list, ReadOnlySpan<DrawList.Draw> draws, int opaque)
    {
        var last = draws[^1];
        for (var other = draws.Length - 2; last.Mesh == DrawList.Draw.NoMesh && other >= opaque; other--)
        {
            if (draws[other].Mesh != DrawList.Draw.NoMesh)
                return false;
            if (list.AreAlike(draws[other].State, last.State))
                return true;
        }

        return false;
    }

    private static Cells CellsUnder(ReadOnlySpan<int> quad, ReadOnlySpan<Vertex> vertices, in Matrix4x4 toClip)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < quad.Length; i++)
        {
            // The second triangle of a quad shares two corners with the first.
            if (i is 3 or 4 && (quad[i] == quad[0] || quad[i] == quad[2]))
                continue;

            var clip = Vector4.Transform(vertices[quad[i]].Position, toClip);
            if (clip.W <= 0)
                return new Cells(0, 0, Columns, Rows);

            var place = clip.AsVector2() / clip.W;
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }

        var half = new Vector2(Columns, Rows) / 2;
        min = Vector2.Clamp((min * half) + half - new Vector2(Margin), Vector2.Zero, s_lastCell);
        max = Vector2.Clamp((max * half) + half + new Vector2(Margin), Vector2.Zero, s_lastCell);
        return new Cells((int)min.X, (int)min.Y, (int)max.X + 1, (int)max.Y + 1);
    }

    private int Choose(Cells cells, int first, int state)
    {
        for (var row = cells.Bottom; row < cells.Top; row++)
        {
            foreach (var latest in RowOf(cells, row))
                first = Math.Max(first, latest);
        }

        var place = 0;
        while (place < _alike.Count && _alike[place] < first)
            place++;
        if (place == _alike.Count)
            _alike.Add(_draws.Add(new DrawList.Draw(state, DrawList.Draw.NoMesh, 0, 0)));
        for (var row = cells.Bottom; row < cells.Top; row++)
            RowOf(cells, row).Fill(_alike[place]);
        return _alike[place];
    }

    private Span<int> RowOf(Cells cells, int row) => _latest.AsSpan((row * Columns) + cells.Left, cells.Right - cells.Left);

    private void AddTo(int draw, int firstIndex, int count)
    {
        _draws[draw].IndexCount += count;
        var last = _runs.Count - 1;
        if (last >= 0 && _runs[last].Draw == draw && _runs[last].FirstIndex + _runs[last].Count == firstIndex)
            _runs[last].Count += count;
        else
            _runs.Add(new Run(draw, firstIndex, count));
    }

    /// <summary>Puts the indices of each draw together.</summary>
    private void Arrange(ReadOnlySpan<int> indices)
    {
        _indices.Clear();
        _ends.Clear();
        var arranged = _indices.Append(indices.Length);
        var end = 0;
        foreach (ref var draw in _draws.Items)
        {
            draw.FirstIndex = _ends[_ends.Add(end)];
            end += draw.IndexCount;
        }

        foreach (ref readonly var run in _runs.Items)
        {
            indices.Slice(run.FirstIndex, run.Count).CopyTo(arranged[_ends[run.Draw]..]);
            _ends[run.Draw] += run.Count;
        }
    }

    private readonly record struct Cells(int Left, int Bottom, int Right, int Top);

    /// <summary>Neighbouring indices that go into the same draw.</summary>
    private record struct Run(int Draw, int FirstIndex, int Count);
}
