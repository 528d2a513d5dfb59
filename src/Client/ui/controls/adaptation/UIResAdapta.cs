using Engine.UI;

namespace Client;

/// <summary>Keeps a picture covering the whole screen, whatever its shape.</summary>
public class UIResAdapta : UIResAdaptaBase
{
    public enum AdaptaType
    {
        /// <summary>Covers the canvas and keeps the picture's proportions.</summary>
        MatchScale,

        /// <summary>Takes the canvas's size.</summary>
        Extend,
    }

    public AdaptaType m_default;

    /// <summary>Raised once, after the first sizing. Who comes later finds <see cref="Inited"/> set.</summary>
    public event Action? OnInitCallback;

    [NotCopied]
    private bool m_inited;

    public bool Inited
    {
        get => m_inited;
        set => m_inited = value;
    }

    public override void UpdateSize()
    {
        var canvas = m_cacheCanvasSize;
        var picture = PictureSize();
        var covers = m_default == AdaptaType.MatchScale && picture.X > 0 && picture.Y > 0;
        Object.Rect()?.Size = covers ? picture * MathF.Max(canvas.X / picture.X, canvas.Y / picture.Y) : canvas;
    }

    protected override void OnStart()
    {
        base.OnStart();
        Guard.Each(OnInitCallback);
        Inited = true;
    }

    // A sprite's texture may be a whole atlas, so the sprite's own size gives the proportions.
    private Vector2 PictureSize() =>
        Get<Image>()?.Sprite?.Size ?? (Get<RawImage>()?.Texture is { } texture ? new Vector2(texture.Width, texture.Height) : Vector2.Zero);
}
