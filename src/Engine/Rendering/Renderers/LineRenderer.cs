using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Draws a band through points. Its texture runs along it in x and across it in y; the second coordinates are the distance from the
/// start and the whole length.
/// </summary>
public sealed class LineRenderer : Renderer
{
    // A corner sharper than this many widths is blunted, or it would end in a long spike.
    private const float LongestMitre = 2;

    [Copied]
    private List<Vector3> _points = [];

    [Copied]
    private Bounds _aroundPoints;

    /// <summary>The band as it was last built: most lines lie still for many frames.</summary>
    [NotCopied]
    private readonly List<Vertex> _band = [];

    [NotCopied]
    private Look _builtFor;

    /// <summary>In world units, whatever the object's scale.</summary>
    public float Width { get; set; } = 1;

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.White;

    /// <summary>Whether the points are in the world; else they move with the object.</summary>
    public bool UseWorldSpace { get; set; } = true;

    /// <summary>Whether the band lies flat on the ground; else it turns towards the camera.</summary>
    public bool Flat { get; set; }

    /// <summary>The length after which the texture repeats; 0 stretches it over the whole line.</summary>
    public float TileLength { get; set; }

    /// <summary>Shown in place of the material's main texture.</summary>
    public Texture? Texture { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (_points.Count == 0)
                return base.Bounds;

            var bounds = UseWorldSpace ? _aroundPoints : _aroundPoints.Transformed(Object.LocalToWorld);
            return bounds with { Size = bounds.Size + new Vector3(Width * LongestMitre) };
        }
    }

    protected internal override Vector3 SortPoint => Bounds.Center;

    public void SetPoints(params ReadOnlySpan<Vector3> points)
    {
        _points.Clear();
        _points.AddRange(points);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var point in points)
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        (_builtFor, _aroundPoints) = (default, Bounds.FromCorners(min, max));
    }

    protected internal override void Submit(DrawList list)
    {
        if (_points.Count < 2 || !list.Frustum.Sees(Bounds))
            return;

        var eye = Flat ? Vector3.Zero : list.Camera.Orthographic ? list.Camera.Object.Forward : list.Camera.Object.Position;
        var look = new Look(Width, StartColor, EndColor, TileLength, eye, UseWorldSpace ? Matrix4x4.Identity : Object.LocalToWorld);
        if (!look.Bytes.SequenceEqual(_builtFor.Bytes))
            Build(list.Camera);
        _builtFor = look;
        CollectionsMarshal.AsSpan(_band).CopyTo(list.AddQuads(StateFor(Texture), _band.Count / 4));
    }

    private void Build(Camera camera)
    {
        _band.Clear();
        using var _ = PooledList.Rent(out List<Vector3> path);
        var (length, distance) = (TracePath(path), 0f);
        for (var i = 0; i < path.Count && path.Count > 1; i++)
        {
            distance += i == 0 ? 0 : Vector3.Distance(path[i - 1], path[i]);
            var side = SideAt(path, i, camera) * (Width / 2);
            Color32 color = Color.Lerp(StartColor, EndColor, distance / length);
            var u = distance / (TileLength > 0 ? TileLength : length);
            var lower = new Vertex(path[i] - side, color, new Vector2(u, 0), new Vector2(distance, length));
            var upper = new Vertex(path[i] + side, color, new Vector2(u, 1), new Vector2(distance, length));
            if (i > 0)
                _band.AddRange(upper, lower);
            if (i < path.Count - 1)
                _band.AddRange(lower, upper);
        }
    }

    private Vector3 WorldPoint(int index) => UseWorldSpace ? _points[index] : Object.TransformPoint(_points[index]);

    /// <summary>Lists the points in the world, without repeats, which have no direction. Gives the length.</summary>
    private float TracePath(List<Vector3> path)
    {
        var length = 0f;
        path.Add(WorldPoint(0));
        for (var i = 1; i < _points.Count; i++)
        {
            var step = Vector3.Distance(path[^1], WorldPoint(i));
            if (step < 1e-4f)
                continue;

            length += step;
            path.Add(WorldPoint(i));
        }

        return length;
    }

    /// <summary>From a point to the band's upper edge, in half widths: longer at corners, so that both segments keep their width.</summary>
    private Vector3 SideAt(List<Vector3> path, int index, Camera camera)
    {
        var view = Flat ? -Vector3.UnitY : camera.Orthographic ? camera.Object.Forward : path[index] - camera.Object.Position;
        var before = Math.Max(index - 1, 0);
        var after = Math.Min(index, path.Count - 2);
        var first = Vector3.Cross(view, path[before + 1] - path[before]).Normalized();
        var second = Vector3.Cross(view, path[after + 1] - path[after]).Normalized();
        var mitre = (first + second).Normalized();
        return mitre == Vector3.Zero ? first : mitre / MathF.Max(Vector3.Dot(mitre, first), 1 / LongestMitre);
    }

    /// <summary>All but the points that the band depends on.</summary>
    private readonly record struct Look(float Width, Color Start, Color End, float TileLength, Vector3 Eye, Matrix4x4 Place)
    {
        [UnscopedRef]
        public ReadOnlySpan<byte> Bytes => MemoryMarshal.AsBytes(new ReadOnlySpan<Look>(in this));
    }
}
