namespace Engine.UI;

/// <summary>Draws a texture, such as a camera's picture or a film.</summary>
public class RawImage : Graphic
{
    public Texture? Texture
    {
        get;
        set
        {
            if (Change(ref field, value))
                SetMaterialDirty();
        }
    }

    /// <summary>The part of the texture that is shown.</summary>
    public Rect UvRect { get; set => SetMeshValue(ref field, value); } = new(0, 0, 1, 1);

    public override Texture? MainTexture => Texture;

    public virtual void SetNativeSize()
    {
        if (Texture != null)
            RectTransform.Size = new Vector2(Texture.Width, Texture.Height) * UvRect.Size;
    }

    protected override void BuildMesh(GraphicMesh mesh) =>
        mesh.AddQuad(RectTransform.Rect.Min, RectTransform.Rect.Max, Color, UvRect.Min, UvRect.Max);
}
