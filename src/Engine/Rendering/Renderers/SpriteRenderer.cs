namespace Engine;

/// <summary>Draws a tinted sprite in its object's x-y plane. The second texture coordinates run from 0 to 1 across it.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Color _color = Color.White;

    // Packed on first use: a copy of this component gets only the colour itself.
    private Color32? _packedColor;
    private SceneObject? _carrier;
    private Vector4 _fromCarrier, _xAxis, _yAxis;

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

    /// <summary>
    /// From now on it is drawn as it is now, only shifted as far as the carrier moves. Its own object is no longer asked, which spares
    /// a moving crowd the work on the objects in between. Null ends it; call it again after any other change of place, turn or size.
    /// </summary>
    public void Ride(SceneObject? carrier)
    {
        if ((_carrier = carrier) == null)
            return;

        ref readonly var world = ref Object.LocalToWorld;
        (_fromCarrier, _xAxis, _yAxis) = (world.W - carrier!.LocalToWorld.W, world.X, world.Y);
    }

    protected internal override void Submit(DrawList list)
    {
        if (Sprite is not { } sprite || _color.A <= 0)
            return;

        ref readonly var world = ref (_carrier ?? Object).LocalToWorld;
        var (pivot, x, y) = _carrier == null ? (world.W, world.X, world.Y) : (world.W + _fromCarrier, _xAxis, _yAxis);
        SpriteQuad.Add(list, this, PropertiesInUse, sprite, pivot, FlipX ? -x : x, FlipY ? -y : y, _packedColor ??= _color);
    }
}
