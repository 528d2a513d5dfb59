namespace Engine.UI;

/// <summary>How an image covers its rectangle.</summary>
public enum ImageType
{
    /// <summary>The sprite's border keeps its size and the rest stretches; a sprite without border is drawn plain.</summary>
    Sliced,
    Plain,
    Tiled,
    Filled,
}

/// <summary>The way in which a filled image appears as its amount grows.</summary>
public enum ImageFill
{
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,
    CounterClockwise,
}

/// <summary>Draws a sprite, or a plain colour when it has none.</summary>
public partial class Image : Graphic, ILayoutItem
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (!Change(ref field, value))
                return;
            SetMeshDirty();
            SetLayoutDirty();
        }
    }

    public ImageType Type { get; set => SetMeshValue(ref field, value); }

    /// <summary>A plain or filled sprite keeps its proportions inside the rectangle.</summary>
    public bool PreserveAspect { get; set => SetMeshValue(ref field, value); }

    /// <summary>False leaves the middle of a sliced sprite open.</summary>
    public bool FillCenter { get; set => SetMeshValue(ref field, value); } = true;

    /// <summary>Enlarges the borders of a sliced sprite and the tiles of a tiled one.</summary>
    public float SpriteScale { get; set => SetMeshValue(ref field, value); } = 1;

    public ImageFill FillMethod { get; set => SetMeshValue(ref field, value); }
    public float FillAmount { get; set => SetMeshValue(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>Where a round fill starts, in degrees clockwise from the top.</summary>
    public float FillStartAngle { get; set => SetMeshValue(ref field, value); }

    public override Texture? MainTexture => ShownSprite?.Texture;

    /// <summary>Set by a control that shows its state with a sprite.</summary>
    internal Sprite? StateSprite { get; set => SetMeshValue(ref field, value); }

    protected Sprite? ShownSprite => StateSprite ?? Sprite;

    /// <summary>Gives the rectangle the sprite's own size.</summary>
    public virtual void SetNativeSize()
    {
        if (Sprite != null)
            RectTransform.Size = Sprite.Size;
    }

    public virtual LayoutSize Measure(Axis axis)
    {
        if (Sprite == null)
            return new LayoutSize(0, 0, -1);
        var (low, high) = Borders(Sprite);
        var size = Type == ImageType.Sliced && low + high != Vector2.Zero ? (low + high) * SpriteScale : Sprite.Size;
        return new LayoutSize(0, size[(int)axis], -1);
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        var sprite = ShownSprite;
        var rect = RectTransform.Rect;
        if (rect.IsEmpty)
            return;
        var uv = sprite?.UvRect ?? new Rect(0, 0, 1, 1);
        if (sprite != null && Type == ImageType.Sliced && sprite.Border != Vector4.Zero)
            BuildSliced(mesh, rect, sprite);
        else if (sprite != null && Type == ImageType.Tiled)
            BuildTiled(mesh, rect, sprite);
        else if (Type == ImageType.Filled && FillAmount < 1)
            BuildFilled(mesh, Fitted(rect, sprite), uv);
        else
            AddPart(mesh, Fitted(rect, sprite), uv, Vector2.Zero, Vector2.One);
    }
}
