namespace Content;

/// <summary>A corner of a model's triangle; <paramref name="Uv"/> places the pattern, in model units.</summary>
internal readonly record struct ModelCorner(Vector3 Position, Vector3 Normal, Vector2 Uv);

/// <summary>Three corners and the part that they belong to. Lines are drawn between parts.</summary>
internal readonly record struct ModelTriangle(int A, int B, int C, int Part);

/// <summary>
/// Solid parts in the game's space: x to the right, y up, z away from the viewer, the ground at y = 0. Angles are degrees.
/// Every transform holds until its scope ends: <c>using (model.At(hip, yaw: 30)) model.Capsule(...)</c>.
/// </summary>
public sealed partial class Model
{
    private Matrix4x4 _transform = Matrix4x4.Identity;
    private Matrix4x4 _normalTransform = Matrix4x4.Identity;
    private bool _joining;

    /// <summary>The inputs that a maker gains by drawing models.</summary>
    public static IEnumerable<string> Inputs => ["src/Content/Art/Modelling", .. AtlasWriter.Inputs];

    /// <summary>The sides of round shapes that name no number of their own; 8 is enough for small figures.</summary>
    public int Sides { get; set; } = 14;

    internal List<ModelCorner> Corners { get; } = [];

    internal List<ModelTriangle> Triangles { get; } = [];

    internal List<Surface> Parts { get; } = [];

    internal List<(Vector3 Position, float Reach)> Lamps { get; } = [];

    /// <summary>Scales, rolls about z, pitches about x (top away from the viewer), yaws clockwise seen from above, then moves.</summary>
    public Scope At(Vector3 position, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1) => With(
        Matrix4x4.CreateScale(scale)
        * Matrix4x4.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), float.DegreesToRadians(roll))
        * Matrix4x4.CreateTranslation(position));

    /// <summary>A negative factor mirrors.</summary>
    public Scope Scaled(float x, float y, float z) => With(Matrix4x4.CreateScale(x, y, z));

    public Scope With(Matrix4x4 transform)
    {
        var scope = new Scope(this, _transform, _joining);
        SetTransform(transform * _transform);
        return scope;
    }

    /// <summary>Shapes of one surface that follow each other in this scope are one part, with no lines where they meet.</summary>
    public Scope Joined()
    {
        var scope = new Scope(this, _transform, _joining);
        _joining = true;
        return scope;
    }

    /// <summary>Where a point of the present scope lies in the whole model.</summary>
    public Vector3 Place(Vector3 point) => Vector3.Transform(point, _transform);

    /// <summary>A light that falls on what is near it at night: the blue of the mask.</summary>
    public void Lamp(Vector3 position, float reach) =>
        Lamps.Add((Place(position), reach * Vector3.TransformNormal(Vector3.UnitX, _transform).Length()));

    private void SetTransform(Matrix4x4 transform)
    {
        _transform = transform;
        _normalTransform = Matrix4x4.Invert(transform, out var inverse) ? Matrix4x4.Transpose(inverse) : transform;
    }

    private void BeginPart(Surface surface)
    {
        if (!_joining || Parts.Count == 0 || !ReferenceEquals(Parts[^1], surface))
            Parts.Add(surface);
    }

    private void AddCorner(Vector3 position, Vector3 normal, Vector2 uv) =>
        Corners.Add(new(Place(position), Unit(Vector3.TransformNormal(normal, _normalTransform)), uv));

    private void AddTriangle(int a, int b, int c) => Triangles.Add(new(a, b, c, Parts.Count - 1));

    private static Vector3 Unit(Vector3 vector) => vector.LengthSquared() > 1e-20f ? Vector3.Normalize(vector) : Vector3.UnitY;

    /// <summary>Puts the model's transform back when it ends.</summary>
    public readonly struct Scope(Model model, Matrix4x4 before, bool joining) : IDisposable
    {
        public void Dispose()
        {
            model.SetTransform(before);
            model._joining = joining;
        }
    }
}
