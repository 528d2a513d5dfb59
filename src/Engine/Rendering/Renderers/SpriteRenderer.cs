using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Draws a tinted sprite in its object's x-y plane. The second texture coordinates run from 0 to 1 across it.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Color _color = Color.White;

    // Packed on first use: a copy of this component gets only the colour itself.
    private Color32? _packedColor;
    private SceneObject? _carrier;
    private StrongBox<float>? _size;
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
        : (Sprite.Bounds with { Center = Sprite.Bounds.Center * new Vector3(Flips, 1) }).Transformed(Drawn);

    private Matrix4x4 Drawn => _carrier == null
        ? Object.LocalToWorld
        : Matrix4x4.Create(_xAxis * _size!.Value, _yAxis * _size.Value, Vector4.Zero, _carrier.LocalToWorld.W + _fromCarrier);

    private Vector2 Flips => new(FlipX ? -1 : 1, FlipY ? -1 : 1);

    /// <summary>
    /// From now on it is drawn as it is now, only shifted as far as the carrier moves. Its own object is no longer asked, which spares
    /// a moving crowd the work on the objects in between. Call it again after any other change of its place or turn.
    /// </summary>
    /// <param name="carrier">What it moves with.</param>
    /// <param name="size">It grows and shrinks about its pivot in proportion to this number.</param>
    public void Ride(SceneObject carrier, StrongBox<float> size)
    {
        ref readonly var world = ref Object.LocalToWorld;
        (_carrier, _size) = (carrier, size);
        (_fromCarrier, _xAxis, _yAxis) = (world.W - carrier.LocalToWorld.W, world.X / size.Value, world.Y / size.Value);
        Running.Update(this, carrier);
    }

    public void Dismount()
    {
        _carrier = null;
        Running.Update(this, Object);
    }

    internal override void OnLayerChanged() => Running.Update(this, _carrier ?? Object);

    protected internal override void Submit(DrawList list)
    {
        if (Sprite is not { } sprite || _color.A <= 0)
            return;

        ref readonly var world = ref (_carrier ?? Object).LocalToWorld;
        var (pivot, x, y) = _carrier == null
            ? (world.W, world.X, world.Y)
            : (world.W + _fromCarrier, _xAxis * _size!.Value, _yAxis * _size.Value);
        SpriteQuad.Add(list, this, PropertiesInUse, sprite, pivot, FlipX ? -x : x, FlipY ? -y : y, _packedColor ??= _color);
    }
}
