namespace Engine;

/// <summary>Draws a tinted sprite in its object's x-y plane. The second texture coordinates run from 0 to 1 across it.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Color _color = Color.White;

    // Packed on first use: a copy of this component gets only the colour itself.
    private Color32? _packedColor;

    public Sprite? Sprite { get; set; }

    public Color Color
    {
        get => _color;
        set => (_color, _packedColor) = (value, null);
    }

    /// <summary>Mirrors the picture about its pivot, without touching the object's children or colliders.</summary>
    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    public override Bounds Bounds => Sprite is null
        ? base.Bounds
        : (Sprite.Bounds with { Center = Sprite.Bounds.Center * new Vector3(Flips, 1) }).Transformed(Object.LocalToWorld);

    private Vector2 Flips => new(FlipX ? -1 : 1, FlipY ? -1 : 1);

    protected internal override void Submit(DrawList list)
    {
        if (Sprite is not { } sprite || _color.A <= 0)
            return;

        // Four-wide vectors throughout: this runs for tens of thousands of sprites in each frame.
        ref readonly var world = ref Object.LocalToWorld;
        var xAxis = FlipX ? -world.X : world.X;
        var yAxis = FlipY ? -world.Y : world.Y;
        var corner = world.W + xAxis * sprite.LocalMin.X + yAxis * sprite.LocalMin.Y;
        var right = xAxis * (sprite.LocalMax.X - sprite.LocalMin.X);
        var up = yAxis * (sprite.LocalMax.Y - sprite.LocalMin.Y);
        if (!list.Frustum.SeesQuad(corner, right, up))
            return;

        var color = _packedColor ??= _color;
        var (min, max) = (sprite.UvMin, sprite.UvMax);
        var quad = list.AddSprite(sprite.Texture, SharedMaterial, PropertiesInUse, Rank, world.W);
        quad[0] = Vertex.Pack(corner, color, new Vector4(min, 0, 0));
        quad[1] = Vertex.Pack(corner + up, color, new Vector4(min.X, max.Y, 0, 1));
        quad[2] = Vertex.Pack(corner + right + up, color, new Vector4(max, 1, 1));
        quad[3] = Vertex.Pack(corner + right, color, new Vector4(max.X, min.Y, 1, 0));
    }
}
