/*
 * Measures the living particles and turns them into textured quads. Submit tests the box from
 * Bounds against the camera's frustum, reserves four vertices for each particle and has WriteQuads
 * fill them. Width, angle, colour and sheet frame are worked out from a particle's age at every
 * draw, so drawing changes nothing in the simulation's state.
 */
using Engine.UI;

namespace Engine;

public sealed partial class ParticleEmitter
{
    public override Bounds Bounds
    {
        get
        {
            if (Count == 0)
                return base.Bounds;

            var toWorld = WorldSpace ? Matrix4x4.Identity : Object.LocalToWorld;
            // The limits start crossed, so that the first particle sets both; the early return for
            // no particles keeps them from getting out like that.
            var (min, max, widest) = (new Vector3(float.MaxValue), new Vector3(float.MinValue), 0f);
            foreach (ref readonly var particle in Particles)
            {
                var middle = Vector3.Transform(particle.Position, toWorld);
                (min, max) = (Vector3.Min(min, middle), Vector3.Max(max, middle));
                // A negative size mirrors the picture but takes up as much room.
                widest = MathF.Max(widest, MathF.Abs(WidthOf(particle)));
            }

            // Half of this is added on each side of the outermost middles, so the box has room for
            // a quad's corners however it is turned. A width of 2 with aspect 1 and scale 1 gives
            // 2 × 1.41 × 1.73, about 4.9.
            var diagonal = widest * float.Hypot(1, Aspect) * Object.WorldScale.Length();
            return new Bounds((min + max) / 2, max - min + new Vector3(diagonal));
        }
    }

    internal Texture Texture => Picture.Texture;

    protected override Material DefaultMaterial => Additive ? Material.Additive : Material.Default;

    private Sprite Picture => Sprite ?? SoftDot.Sprite;

    /// <summary>Writes four corners in the world for each particle, as seen by a camera with these axes.</summary>
    internal void WriteQuads(Span<Vertex> vertices, Vector3 viewRight, Vector3 viewUp)
    {
        ref readonly var localToWorld = ref Object.LocalToWorld;
        var toWorld = WorldSpace ? Matrix4x4.Identity : localToWorld;
        // Taken from the object even when particles live in the world, so its scale along x still
        // sizes their pictures.
        var xAxis = Vector3.TransformNormal(Vector3.UnitX, localToWorld);
        var (right, up) = Facing switch
        {
            ParticleFacing.Plane => (xAxis, Vector3.TransformNormal(Vector3.UnitY, localToWorld)),
            ParticleFacing.Ground => (xAxis, Vector3.TransformNormal(Vector3.UnitZ, localToWorld)),
            _ => (viewRight * xAxis.Length(), viewUp * xAxis.Length()),
        };

        foreach (ref readonly var particle in Particles)
        {
            // Stays below 1, because MoveParticles removes a particle once its age reaches its
            // life.
            var share = particle.Age / particle.Life;
            var angle = float.DegreesToRadians(particle.Rotation + particle.Spin * particle.Age);
            if (Facing == ParticleFacing.Motion)
            {
                var velocity = Vector3.TransformNormal(particle.Velocity, toWorld);
                // Turns the picture's top to the flight as seen on the quad's plane: flying along
                // up adds 0, flying along right adds -90 degrees, which makes the top point right.
                angle += MathF.Atan2(-Vector3.Dot(velocity, right), Vector3.Dot(velocity, up));
            }

            var (sin, cos) = MathF.SinCos(angle);
            var half = WidthOf(particle) / 2;
            var across = (right * cos + up * sin) * half;
            var along = (up * cos - right * sin) * (half * Aspect);
            var middle = Vector3.Transform(particle.Position, toWorld);
            Color32 color = particle.Color * (ColorOverLife?.Evaluate(share) ?? Color.White);
            var (min, max) = FrameOf(particle.Age, share);
            // The corners run lower left, upper left, upper right, lower right, and each texture
            // corner must keep to its place in that order.
            vertices[0] = new Vertex(middle - across - along, color, min);
            vertices[1] = new Vertex(middle - across + along, color, new Vector2(min.X, max.Y));
            vertices[2] = new Vertex(middle + across + along, color, max);
            vertices[3] = new Vertex(middle + across - along, color, new Vector2(max.X, min.Y));
            vertices = vertices[4..];
        }
    }

    protected internal override void Submit(DrawList list)
    {
        // Where a ParticleGraphic is found, nothing is submitted here. The reserved count must
        // match Count, since WriteQuads moves on by four vertices for each particle.
        if (Count > 0 && Get<ParticleGraphic>() is null && list.Frustum.Sees(Bounds))
            WriteQuads(list.AddQuads(StateFor(Texture), Count), list.Camera.Object.Right, list.Camera.Object.Up);
    }

    private float WidthOf(in Particle particle) => particle.Size * (SizeOverLife?.Evaluate(particle.Age / particle.Life) ?? 1);

    private (Vector2 Min, Vector2 Max) FrameOf(float age, float share)
    {
        var (columns, rows) = (Math.Max((int)Sheet.X, 1), Math.Max((int)Sheet.Y, 1));
        // With a frame rate the sheet repeats; without one it plays once over the life. On a sheet
        // of 4 by 2, half a life gives frame 4, and an age of 1 second at rate 10 gives 10 % 8 =
        // 2.
        var frame = (int)(FrameRate > 0 ? age * FrameRate : share * columns * rows) % (columns * rows);
        var size = (Picture.UvMax - Picture.UvMin) / new Vector2(columns, rows);
        // Frames count from the row with the highest v downwards: on 4 by 2, frame 5 is column 1
        // of the row at v offset 0.
        var min = Picture.UvMin + size * new Vector2(frame % columns, rows - 1 - frame / columns);
        return (min, min + size);
    }
}
