using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>The triangles of one graphic, in the coordinates of its rectangle: the pivot is the origin, y is up.</summary>
public sealed class GraphicMesh
{
    private readonly List<Vertex> _vertices = [];
    private readonly List<int> _indices = [];
    private List<Section>? _sections;
    private Rect? _bounds;

    public int VertexCount => _vertices.Count;

    /// <summary>The vertices so far, to read or change. Adding more invalidates the span.</summary>
    public Span<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);

    /// <summary>The rectangle around all vertices of the finished mesh.</summary>
    internal Rect Bounds => _bounds ??= MeasureBounds();

    internal int SectionCount => 1 + (_sections?.Count ?? 0);

    /// <summary>Draws the triangles added from now on with another texture or material; null means the graphic's own.</summary>
    public void BeginSection(Texture? texture, Material? material = null) =>
        (_sections ??= []).Add(new Section(_indices.Count, texture, material));

    public void Clear()
    {
        _bounds = null;
        _sections?.Clear();
        _vertices.Clear();
        _indices.Clear();
    }

    /// <summary>Makes room at once for so many more quads.</summary>
    public void Reserve(int quads)
    {
        _vertices.EnsureCapacity(_vertices.Count + (quads * 4));
        _indices.EnsureCapacity(_indices.Count + (quads * 6));
    }

    public void AddVertex(Vector2 position, Color32 color, Vector2 uv) =>
        _vertices.Add(new Vertex { Position = new Vector3(position, 0), Color = color, Uv = uv });

    public void AddTriangle(int a, int b, int c) => _indices.AddRange(a, b, c);

    /// <summary>Adds four vertices that go round a quad, either way, and its two triangles.</summary>
    public void AddQuad(ReadOnlySpan<Vertex> corners)
    {
        _vertices.AddRange(corners[..4]);
        CloseQuad();
    }

    /// <summary>Adds an upright quad; its vertices are top left, top right, bottom right, bottom left.</summary>
    public void AddQuad(Vector2 min, Vector2 max, Color32 color, Vector2 uvMin, Vector2 uvMax)
    {
        AddVertex(new Vector2(min.X, max.Y), color, new Vector2(uvMin.X, uvMax.Y));
        AddVertex(max, color, uvMax);
        AddVertex(new Vector2(max.X, min.Y), color, new Vector2(uvMax.X, uvMin.Y));
        AddVertex(min, color, uvMin);
        CloseQuad();
    }

    /// <summary>Puts a shifted copy of the mesh in one colour behind it for each offset. The copies fade with their vertices.</summary>
    public void AddCopiesBehind(ReadOnlySpan<Vector2> offsets, Color32 color)
    {
        var (vertexCount, indexCount) = (_vertices.Count, _indices.Count);
        CollectionsMarshal.SetCount(_vertices, vertexCount * (offsets.Length + 1));
        CollectionsMarshal.SetCount(_indices, indexCount * (offsets.Length + 1));
        RepeatSections(offsets.Length, indexCount);
        var vertices = Vertices;
        var indices = CollectionsMarshal.AsSpan(_indices);
        for (var copy = 1; copy <= offsets.Length; copy++)
        {
            vertices[..vertexCount].CopyTo(vertices[(copy * vertexCount)..]);
            for (var i = 0; i < indexCount; i++)
                indices[copy * indexCount + i] = indices[i] + copy * vertexCount;
        }
        for (var copy = 0; copy < offsets.Length; copy++)
        {
            foreach (ref var vertex in vertices.Slice(copy * vertexCount, vertexCount))
            {
                vertex.Position += new Vector3(offsets[copy], 0);
                vertex.Color = new Color32(color.R, color.G, color.B, (byte)(color.A * vertex.Color.A / 255));
            }
        }
    }

    internal ReadOnlySpan<int> GetSection(int number, out Texture? texture, out Material? material)
    {
        (var first, texture, material) = number == 0 ? default : _sections![number - 1];
        return Indices[first..(number + 1 < SectionCount ? _sections![number].FirstIndex : _indices.Count)];
    }

    private void RepeatSections(int copies, int indexCount)
    {
        if (_sections is not { Count: > 0 and var count })
            return;
        for (var copy = 1; copy <= copies; copy++)
        {
            _sections.Add(new Section(copy * indexCount, null, null));
            for (var i = 0; i < count; i++)
                _sections.Add(_sections[i] with { FirstIndex = _sections[i].FirstIndex + copy * indexCount });
        }
    }

    private Rect MeasureBounds()
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var vertex in Vertices)
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        return Rect.FromCorners(min.AsVector2(), max.AsVector2());
    }

    private void CloseQuad()
    {
        var first = _vertices.Count - 4;
        _indices.AddRange(first, first + 1, first + 2, first + 2, first + 3, first);
    }

    private readonly record struct Section(int FirstIndex, Texture? Texture, Material? Material);
}
