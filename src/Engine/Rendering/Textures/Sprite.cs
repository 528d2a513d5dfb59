namespace Engine;

/// <summary>A rectangle of a texture, with the point it is held by and the margins that keep their size when it is stretched.</summary>
public sealed class Sprite
{
    /// <summary>Logical pixels for each unit of the scene.</summary>
    public const float PixelsPerUnit = 100;

    /// <summary>The whole texture, held by the middle unless a pivot is given.</summary>
    public Sprite(Texture texture, Vector2? pivot = null)
        : this(texture, new Rect(0, 0, texture.Width, texture.Height), pivot ?? new Vector2(0.5f))
    {
        Name = texture.Name;
    }

    public Sprite(Texture texture, Rect rect, Vector2 pivot, Vector4 border = default, float density = 1)
    {
        Texture = texture;
        Rect = rect;
        Pivot = pivot;
        Border = border;
        Density = density;
        Size = new Vector2(rect.Width, rect.Height) / density;
        UvMin = new Vector2(rect.X, rect.Y) / texture.Size;
        UvMax = new Vector2(rect.X + rect.Width, rect.Y + rect.Height) / texture.Size;
        LocalMin = -pivot * Size / PixelsPerUnit;
        LocalMax = LocalMin + Size / PixelsPerUnit;
    }

    public string Name { get; set; } = "";

    public Texture Texture { get; }

    /// <summary>In texture pixels, from the bottom left.</summary>
    public Rect Rect { get; }

    /// <summary>As a share of the rectangle, from its bottom left.</summary>
    public Vector2 Pivot { get; }

    /// <summary>The nine-slice margins in texture pixels: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>Texture pixels for each logical pixel.</summary>
    public float Density { get; }

    /// <summary>In logical pixels, which are canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>The texture coordinates of the bottom left corner.</summary>
    public Vector2 UvMin { get; }

    /// <summary>The texture coordinates of the top right corner.</summary>
    public Vector2 UvMax { get; }

    public Rect UvRect => new(UvMin.X, UvMin.Y, UvMax.X - UvMin.X, UvMax.Y - UvMin.Y);

    /// <summary>The bottom left corner in scene units, from the pivot.</summary>
    public Vector2 LocalMin { get; }

    /// <summary>The top right corner in scene units, from the pivot.</summary>
    public Vector2 LocalMax { get; }

    /// <summary>In scene units, from the pivot.</summary>
    public Bounds Bounds => new(new Vector3((LocalMin + LocalMax) / 2, 0), new Vector3(LocalMax - LocalMin, 0));

    /// <summary>The texture coordinates of a corner: 0 top left, 1 top right, 2 bottom left, 3 bottom right.</summary>
    public Vector2 CornerUv(int corner) => new(corner % 2 == 0 ? UvMin.X : UvMax.X, corner < 2 ? UvMax.Y : UvMin.Y);

    public override string ToString() => $"{Name} (Sprite)";
}
