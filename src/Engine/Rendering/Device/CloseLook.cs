namespace Engine;

/// <summary>
/// Finds the pictures that are seen at no more than half their size. A quarter of their pixels will do, until something brings them
/// nearer.
/// </summary>
internal sealed class CloseLook
{
    /// <summary>From so many picture pixels to one of the screen on, the half-size level is drawn.</summary>
    private const float FarEnough = 1.87f;

    /// <summary>Once a picture is drawn, each frame looks only at this share of its draws.</summary>
    private const int Turns = 8;

    private int _turn;

    /// <summary>Call it before the list is drawn.</summary>
    /// <param name="size">Of the target, in pixels.</param>
    public void Take(DrawList list, Vector2 size)
    {
        _turn = (_turn + 1) % Turns;
        var draws = list.Draws;
        for (var i = 0; i < draws.Length; i++)
        {
            var texture = list.States[draws[i].State].Texture;
            if (texture?.Source is not { MayBeHalved: true } || texture.Copy is { IsHalved: false })
                continue;
            if (texture.Copy != null && i % Turns != _turn)
                continue;

            if (IsNear(list, draws[i], texture.Size, size / 2))
                Approach(texture, texture.Source);
            else
                texture.IsSeenClosely ??= false;
        }
    }

    private static void Approach(Texture texture, PictureFile file)
    {
        if (texture.Copy == null)
        {
            // What is there already is shown at once, and the rest of it follows.
            texture.IsSeenClosely = !file.IsReadHalved;
            return;
        }

        if (!file.IsWholeReady())
            return;
        texture.Copy.Retire();
        (texture.Copy, texture.IsSeenClosely) = (null, true);
    }

    private static bool IsNear(DrawList list, in DrawList.Draw draw, Vector2 texels, Vector2 half)
    {
        var sharpness = (list.States[draw.State].Material ?? Material.Default).Shader.DefaultOf(ShaderProperty.Sharpness).X;
        var farEnough = FarEnough * MathF.Pow(2, -sharpness);
        if (draw.Mesh == DrawList.Draw.NoMesh)
        {
            var indices = list.Indices.Slice(draw.FirstIndex, draw.IndexCount);
            return IsNear(list.Vertices, indices, list.ViewProjection, texels, half, farEnough);
        }

        var mesh = list.Meshes[draw.Mesh];
        var triangles = mesh.Mesh.Triangles.Slice(mesh.FirstIndex, mesh.IndexCount);
        return mesh.Instances > 0
            || IsNear(mesh.Mesh.Vertices, triangles, list.Matrices[mesh.Matrix] * list.ViewProjection, texels, half, farEnough);
    }

    /// <summary>One triangle tells for both of a quad.</summary>
    private static bool IsNear(
        ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Matrix4x4 toClip, Vector2 texels, Vector2 half, float farEnough)
    {
        const int PerQuad = 6;
        for (var i = 0; i + 2 < indices.Length; i += PerQuad)
        {
            var (one, corner, other) = (vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]);
            var at = ToScreen(corner.Position, toClip, half);
            var (first, last) = (ToScreen(one.Position, toClip, half), ToScreen(other.Position, toClip, half));
            var (along, across) = ((first - at).Length() * farEnough, (last - at).Length() * farEnough);
            if (((one.Uv - corner.Uv) * texels).Length() < along && ((other.Uv - corner.Uv) * texels).Length() < across
                && IsInView(Vector2.Min(at, Vector2.Min(first, last)), Vector2.Max(at, Vector2.Max(first, last)), half))
            {
                return true;
            }
        }

        return false;
    }

    private static bool IsInView(Vector2 min, Vector2 max, Vector2 half) =>
        min.X < half.X && min.Y < half.Y && max.X > -half.X && max.Y > -half.Y;

    private static Vector2 ToScreen(Vector3 position, in Matrix4x4 toClip, Vector2 half)
    {
        var clip = Vector4.Transform(position, toClip);
        return new Vector2(clip.X, clip.Y) / clip.W * half;
    }
}
