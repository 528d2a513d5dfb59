namespace Client;

/// <summary>What a speech bubble says, where, and for how long.</summary>
public sealed class TalkTipData
{
    public bool isHeroDialog;
    public string? tipStr;
    public Style style;

    /// <summary>The target, in the canvas's own space.</summary>
    public Vector2 position;

    public float offset;

    /// <summary>Of the text; 0 for 550.</summary>
    public float width;

    /// <summary>In seconds; 0 for 2.</summary>
    public float time;

    /// <summary>Where the ordinary bubble has its arrow.</summary>
    public enum Style
    {
        arrowDownLeft,
        arrowDownRight,
        arrowRight,
        arrowLeft,
    }
}
