namespace Client;

/// <summary>What a help tip shows, where, and what closes it.</summary>
public sealed class HelpTipData
{
    public bool hasTipObj;
    public SceneObject? tipObj;
    public Vector2 childSize;
    public string? tipStr;
    public Style style;

    /// <summary>The target, in the canvas's own space.</summary>
    public Vector2 position;

    /// <summary>Finds the target again after the window has got another size. What was only a point, or has gone, has no place then.</summary>
    public Func<Vector2?>? locate;

    /// <summary>The gap between the target and the arrow.</summary>
    public float offset;

    /// <summary>Of the text; 0 for as wide as it needs, up to <see cref="max_width"/>.</summary>
    public float width;

    public float max_width = 550;
    public bool touchClose = true;
    public bool touchOneselfClose;
    public bool FilterPerFrame;
    public FilterType AutoFilter;

    /// <summary>Where the bubble may lie, in pixels: the least and greatest x, then y.</summary>
    public Vector4 m_border = new(0, Screen.Width, 0, Screen.Height);

    /// <summary>Where the arrow points; the bubble lies on the other side.</summary>
    public enum Style
    {
        arrowDown,
        arrowUp,
        arrowRight,
        arrowLeft,
        autoFilter,
    }

    /// <summary>Along which axis a bubble that leaves its area flips to the target's other side.</summary>
    public enum FilterType
    {
        None,
        Horizontal,
        Vertical,
    }
}
