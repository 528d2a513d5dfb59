using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Triangles that stay on the graphics card and are uploaded again only after a change. Many objects can share one mesh.</summary>
public sealed class Mesh : GpuResource
{
    private static readonly Vertex s_blank = new(Vector3.Zero, Color32.White, Vector2.Zero);

    private readonly List<Vertex> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<int> _triangles = [];
    private Bounds? _bounds;
    private int _highestIndex = -1;

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>One for each vertex, or none: then all point up.</summary>
    public ReadOnlySpan<Vector3> Normals => CollectionsMarshal.AsSpan(_normals);

    /// <summary>Three vertex numbers for each triangle, clockwise from the front.</summary>
    public ReadOnlySpan<int> Triangles => CollectionsMarshal.AsSpan(_triangles);

    /// <summary>The box around all vertices. One that is set holds until the positions change.</summary>
    public Bounds Bounds
    {
        get => _bounds ??= MeasureBounds();
        set => _bounds = value;
    }

    internal bool VerticesChanged { get; set; }

    internal bool TrianglesChanged { get; set; }

    /// <summary>False while it is empty, or its triangles name vertices that it does not have.</summary>
    internal bool IsDrawable => _triangles.Count > 0 && _highestIndex < _vertices.Count;

    /// <summary>Joins placed copies of meshes into a new one.</summary>
    public static Mesh Combine(IEnumerable<(Mesh Mesh, Matrix4x4 Placement)> parts)
    {
        var whole = new Mesh();
        foreach (var (part, placement) in parts)
            whole.Append(part, placement);
        return whole;
    }

    public void SetVertices(ReadOnlySpan<Vertex> vertices)
    {
        Resize(vertices.Length);
        vertices.CopyTo(EditVertices(vertices.Length));
    }

    /// <summary>Sets the number of vertices and their positions. Vertices that are new are white.</summary>
    public void SetPositions(ReadOnlySpan<Vector3> positions)
    {
        Resize(positions.Length);
        var vertices = EditVertices(positions.Length);
        for (var i = 0; i < vertices.Length; i++)
            vertices[i].Position = positions[i];
    }

    public void SetColors(ReadOnlySpan<Color> colors)
    {
        var vertices = EditVertices(colors.Length);
        for (var i = 0; i < vertices.Length; i++)
            vertices[i].Color = colors[i];
    }

    public void SetSecondUvs(ReadOnlySpan<Vector2> coordinates)
    {
        var vertices = EditVertices(coordinates.Length);
        for (var i = 0; i < vertices.Length; i++)
            vertices[i].Uv2 = coordinates[i];
    }

    public void SetNormals(ReadOnlySpan<Vector3> normals)
    {
        EditVertices(normals.Length);
        CollectionsMarshal.SetCount(_normals, normals.Length);
        normals.CopyTo(CollectionsMarshal.AsSpan(_normals));
    }

    /// <summary>Replaces the triangles and leaves the vertices where they are, on the graphics card too.</summary>
    public void SetTriangles(ReadOnlySpan<int> indices)
    {
        if (indices.Length % 3 != 0 || indices.ContainsAnyExceptInRange(0, int.MaxValue))
            throw new ArgumentException("Triangles are vertex numbers in threes.", nameof(indices));

        CollectionsMarshal.SetCount(_triangles, indices.Length);
        indices.CopyTo(CollectionsMarshal.AsSpan(_triangles));
        _highestIndex = Indices.Highest(indices);
        TrianglesChanged = true;
    }

    /// <summary>Gives each vertex the mean direction of the triangles that meet in it.</summary>
    public void RecalculateNormals()
    {
        var normals = new Vector3[_vertices.Count];
        for (var i = 0; i < _triangles.Count; i += 3)
        {
            var corner = _vertices[_triangles[i]].Position;
            var face = Vector3.Cross(_vertices[_triangles[i + 1]].Position - corner, _vertices[_triangles[i + 2]].Position - corner);
            foreach (var index in Triangles.Slice(i, 3))
                normals[index] += face;
        }

        SetNormals(Array.ConvertAll(normals, normal => normal == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(normal)));
    }

    public void Clear()
    {
        SetTriangles([]);
        SetVertices([]);
    }

    /// <summary>
    /// For what is made anew in many frames: gives the lists themselves to be filled, which spares the copies. Nothing is drawn until
    /// <see cref="EndRewrite"/>.
    /// </summary>
    internal (List<Vertex> Vertices, List<int> Triangles) BeginRewrite()
    {
        (_bounds, _highestIndex) = (null, int.MaxValue);
        _normals.Clear();
        _vertices.Clear();
        _triangles.Clear();
        return (_vertices, _triangles);
    }

    /// <summary>The triangles name only vertices that are there.</summary>
    internal void EndRewrite()
    {
        _highestIndex = _vertices.Count - 1;
        VerticesChanged = TrianglesChanged = true;
    }

    private protected override void ReleaseMemory()
    {
        Clear();
        _vertices.TrimExcess();
        _normals.TrimExcess();
        _triangles.TrimExcess();
    }

    private void Resize(int count)
    {
        _bounds = null;
        var before = _vertices.Count;
        if (count == before)
            return;

        _normals.Clear();
        CollectionsMarshal.SetCount(_vertices, count);
        if (count > before)
            CollectionsMarshal.AsSpan(_vertices)[before..].Fill(s_blank);
    }

    private Span<Vertex> EditVertices(int count)
    {
        if (count != _vertices.Count)
            throw new ArgumentException($"{this} has {_vertices.Count} vertices, not {count}.", nameof(count));

        VerticesChanged = true;
        return CollectionsMarshal.AsSpan(_vertices);
    }

    private void Append(Mesh part, Matrix4x4 placement)
    {
        var first = _vertices.Count;
        Matrix4x4.Invert(placement, out var inverse);
        var turnNormal = Matrix4x4.Transpose(inverse);
        for (var i = 0; i < part._vertices.Count; i++)
        {
            _vertices.Add(part._vertices[i] with { Position = Vector3.Transform(part._vertices[i].Position, placement) });
            var normal = Vector3.TransformNormal(part._normals.Count > 0 ? part._normals[i] : Vector3.UnitY, turnNormal);
            _normals.Add(normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY);
        }

        // A mirrored copy would show its inside unless its corners run the other way round.
        var (second, third) = placement.GetDeterminant() < 0 ? (2, 1) : (1, 2);
        for (var i = 0; i < part._triangles.Count; i += 3)
            _triangles.AddRange(first + part._triangles[i], first + part._triangles[i + second], first + part._triangles[i + third]);
        _highestIndex = Math.Max(_highestIndex, first + part._highestIndex);
    }

    private Bounds MeasureBounds()
    {
        if (_vertices.Count == 0)
            return default;

        var (min, max) = (_vertices[0].Position, _vertices[0].Position);
        foreach (ref readonly var vertex in Vertices)
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        return new Bounds((min + max) / 2, max - min);
    }
}
