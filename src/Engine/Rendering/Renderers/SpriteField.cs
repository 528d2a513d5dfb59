using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Many sprites that stand still, without an object each. All lie parallel to its x-y plane; each is sorted by its own place.
/// </summary>
public sealed class SpriteField : Renderer
{
    [NotCopied]
    private readonly List<Standing> _sprites = [];

    [NotCopied]
    private Bounds _bounds;

    /// <summary>Where each sprite is drawn, from its place and for scale 1. Set it before sprites are added.</summary>
    [NotCopied]
    public Vector3[] Around { get; set; } = [Vector3.Zero];

    public int Count => _sprites.Count;

    public override Bounds Bounds => Count > 0 ? _bounds : base.Bounds;

    public IEnumerable<(Sprite Sprite, Vector3 Place)> Sprites => _sprites.Select(each => (each.Sprite, each.Place.AsVector3()));

    /// <summary>The place is in the world, wherever the field's object is.</summary>
    public void Add(Sprite sprite, Vector3 place, float scale = 1)
    {
        var reach = new Vector3(Vector2.Max(Vector2.Abs(sprite.LocalMin), Vector2.Abs(sprite.LocalMax)).Length() * scale);
        _bounds = Count > 0 ? _bounds : new Bounds(place, Vector3.Zero);
        foreach (var offset in Around)
            _bounds = _bounds.Including(place + (offset * scale) - reach).Including(place + (offset * scale) + reach);
        _sprites.Add(new Standing(sprite, new Vector4(place, 1), scale));
    }

    public void RemoveAll(Func<Vector3, bool> isUnwanted) => _sprites.RemoveAll(each => isUnwanted(each.Place.AsVector3()));

    public void RemoveWithin(Vector3 middle, float radius)
    {
        if (!_bounds.Intersects(new Bounds(middle, new Vector3(2 * radius))))
            return;

        var sprites = CollectionsMarshal.AsSpan(_sprites);
        var kept = 0;
        foreach (ref readonly var each in sprites)
        {
            if (Vector3.DistanceSquared(each.Place.AsVector3(), middle) > radius * radius)
                sprites[kept++] = each;
        }

        _sprites.RemoveRange(kept, Count - kept);
    }

    public void Clear() => _sprites.Clear();

    protected internal override void Submit(DrawList list)
    {
        if (Count == 0 || !list.Frustum.Sees(_bounds))
            return;

        ref readonly var world = ref Object.LocalToWorld;
        Color32 white = Color.White;
        foreach (ref readonly var each in CollectionsMarshal.AsSpan(_sprites))
        {
            var (right, up) = (world.X * each.Scale, world.Y * each.Scale);
            foreach (var offset in Around)
                SpriteQuad.Add(list, this, PropertiesInUse, each.Sprite, each.Place + new Vector4(offset * each.Scale, 0), right, up, white);
        }
    }

    private readonly record struct Standing(Sprite Sprite, Vector4 Place, float Scale);
}
