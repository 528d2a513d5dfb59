namespace Content;

/// <summary>The model as the sun sees it.</summary>
internal sealed class ShadowMap : IDisposable
{
    private const float LargestSide = 4000;

    private readonly DepthMap _map;
    private readonly Matrix4x4 _toSun;
    private readonly float _softness;
    private readonly float _lift;

    public ShadowMap(Model model, Lens lens)
    {
        var view = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, -lens.Sun, Vector3.UnitZ);
        var (least, most) = (Vector3.Zero, Vector3.Zero);
        foreach (var corner in model.Corners)
        {
            var point = Vector3.Transform(corner.Position, view);
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, point));
        }

        var size = most - least;
        var scale = Math.Min(lens.PixelsPerUnit * 1.25f, LargestSide / Math.Max(size.X, size.Y));
        _toSun = view * Matrix4x4.CreateTranslation(-least) * Matrix4x4.CreateScale(scale);
        _softness = lens.Softness * scale / lens.PixelsPerUnit;
        _lift = (_softness + 1) / scale;
        _map = new DepthMap((int)(size.X * scale) + 1, (int)(size.Y * scale) + 1);
        var points = model.Corners.ConvertAll(corner => Vector3.Transform(corner.Position, _toSun));
        foreach (var (a, b, c, part) in model.Triangles)
        {
            if (model.Parts[part].CastsShadow)
                _map.Fill(points[a], points[b], points[c], part);
        }
    }

    /// <summary>The share of two probes, on either side of a spot, that the sun reaches.</summary>
    public float Sunshine(Vector3 position, Vector3 normal, Vector2 probe)
    {
        // Lifting the spot off its surface keeps the surface from shading itself.
        var point = Vector3.Transform(position + normal * _lift, _toSun);
        probe *= _softness;
        return (_map.DepthAt(point.X + probe.X, point.Y + probe.Y) > point.Z - 1 ? 0.5f : 0)
            + (_map.DepthAt(point.X - probe.X, point.Y - probe.Y) > point.Z - 1 ? 0.5f : 0);
    }

    public void Dispose() => _map.Dispose();
}
