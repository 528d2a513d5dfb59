namespace Engine.UI;

/// <summary>Draws a texture, such as a camera's picture or a film.</summary>
public class RawImage : Graphic
{
    public Texture? Texture
    {
        get;
        set
        {
            if (!Change(ref field, value))
                return;

            SetMaterialDirty();
            SetMeshDirty();
        }
    }

    /// <summary>The part of the texture that is shown.</summary>
    public Rect UvRect { get; set => SetMeshValue(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>The texture keeps its proportions, and what stands over at two sides is left out.</summary>
    public bool Covers { get; set => SetMeshValue(ref field, value); }

    public override Texture? MainTexture => Texture;

    public virtual void SetNativeSize()
    {
        if (Texture != null)
            RectTransform.Size = new Vector2(Texture.Width, Texture.Height) * UvRect.Size;
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        var shown = Covers ? PartThatCovers() : UvRect;
        mesh.AddQuad(RectTransform.Rect.Min, RectTransform.Rect.Max, Color, shown.Min, shown.Max);
    }

    private Rect PartThatCovers()
    {
        if (Texture is not { Width: > 0, Height: > 0 } texture || RectTransform.Size is not { X: > 0, Y: > 0 } size)
            return UvRect;

        var picture = new Vector2(texture.Width, texture.Height) * UvRect.Size;
        var part = UvRect.Size * size / picture / MathF.Max(size.X / picture.X, size.Y / picture.Y);
        return new Rect(UvRect.Center - (part / 2), part);
    }
}
