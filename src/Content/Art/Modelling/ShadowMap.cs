/*
 * Draws the model's depth from the sun's side and tells how much sun reaches a spot. The
 * constructor fits a flat view of the model into a map and so settles Size. Draw must then fill
 * the map before Sunshine can read it.
 */
namespace Content;

/// <summary>The model as the sun sees it.</summary>
internal sealed class ShadowMap
{
    private const float LargestSide = 4000;

    private readonly Model _model;
    private readonly int _width;
    private readonly int _height;
    private readonly Matrix4x4 _toSun;
    private readonly float _softness;
    private readonly float _lift;
    private DepthMap _map = null!;

    public ShadowMap(Model model, Lens lens)
    {
        _model = model;
        // Depth grows away from the sun, as the view looks against lens.Sun, which must not lie
        // along Z, the up axis here.
        var view = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, -lens.Sun, Vector3.UnitZ);
        var (least, most) = (Vector3.Zero, Vector3.Zero);
        foreach (var corner in model.Corners)
        {
            var point = Vector3.Transform(corner.Position, view);
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, point));
        }

        var size = most - least;
        // A quarter finer than the picture, unless the longer side would pass 4000 pixels: at 50
        // pixels per unit and 100 units, 40 wins over 62.5.
        var scale = Math.Min(lens.PixelsPerUnit * 1.25f, LargestSide / Math.Max(size.X, size.Y));
        // Scales depth as well, so that it too is in map pixels.
        _toSun = view * Matrix4x4.CreateTranslation(-least) * Matrix4x4.CreateScale(scale);
        _softness = lens.Softness * scale / lens.PixelsPerUnit;
        _lift = (_softness + 1) / scale;
        (_width, _height) = ((int)(size.X * scale) + 1, (int)(size.Y * scale) + 1);
    }

    /// <summary>The bytes that <see cref="Draw"/> takes.</summary>
    public long Size => (long)_width * _height * sizeof(float);

    public void Draw(DrawingMemory memory)
    {
        _map = new DepthMap(memory, _width, _height, hasOwners: false);
        var points = _model.Corners.ConvertAll(corner => Vector3.Transform(corner.Position, _toSun));
        foreach (var (a, b, c, part) in _model.Triangles)
        {
            if (_model.Parts[part].CastsShadow)
                _map.Fill(points[a], points[b], points[c], part);
        }
    }

    /// <summary>The share of two probes, on either side of a spot, that the sun reaches.</summary>
    public float Sunshine(Vector3 position, Vector3 normal, Vector2 probe)
    {
        // Lifting the spot off its surface keeps the surface from shading itself.
        var point = Vector3.Transform(position + normal * _lift, _toSun);
        probe *= _softness;
        // A probe is lit unless something lies a map pixel or more nearer the sun: at depth 100,
        // 99.5 lights it and 98 shades it.
        return (_map.DepthAt(point.X + probe.X, point.Y + probe.Y) > point.Z - 1 ? 0.5f : 0)
            + (_map.DepthAt(point.X - probe.X, point.Y - probe.Y) > point.Z - 1 ? 0.5f : 0);
    }
}
