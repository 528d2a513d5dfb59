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

        ref readonly var world = ref Object.LocalToWorld;
        var xAxis = FlipX ? -world.X.AsVector3() : world.X.AsVector3();
        var yAxis = FlipY ? -world.Y.AsVector3() : world.Y.AsVector3();
        var origin = world.Translation;
        var size = sprite.LocalMax - sprite.LocalMin;
        var right = xAxis * size.X;
        var up = yAxis * size.Y;
        var corner = origin + xAxis * sprite.LocalMin.X + yAxis * sprite.LocalMin.Y;
        if (!list.Frustum.Sees(corner + (right + up) * 0.5f, right * 0.5f, up * 0.5f))
            return;

        var color = _packedColor ??= _color;
        var (min, max) = (sprite.UvMin, sprite.UvMax);
        var quad = list.AddSprite(sprite.Texture, SharedMaterial, PropertiesInUse, Rank, origin);
        quad[3] = new Vertex(corner + right, color, new Vector2(max.X, min.Y), Vector2.UnitX);
        quad[2] = new Vertex(corner + right + up, color, max, Vector2.One);
        quad[1] = new Vertex(corner + up, color, new Vector2(min.X, max.Y), Vector2.UnitY);
        quad[0] = new Vertex(corner, color, min, Vector2.Zero);
    }
}
