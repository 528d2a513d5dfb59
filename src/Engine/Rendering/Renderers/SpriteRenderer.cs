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
        SpriteQuad.Add(list, this, PropertiesInUse, sprite, world.W, FlipX ? -world.X : world.X, FlipY
            ? -world.Y : world.Y, _packedColor ??= _color);
    }
}
