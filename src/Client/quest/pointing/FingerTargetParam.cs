namespace Client;

/// <summary>What the pointing finger shall frame: <see cref="UIHelper.ShowFinger"/>.</summary>
public sealed class FingerTargetParam
{
    /// <summary>The <see cref="NodeType"/> of a widget.</summary>
    public const int Widget = 1;

    /// <summary>The <see cref="NodeType"/> of an object of the city or the map.</summary>
    public const int WorldObject = 2;

    /// <summary>The <see cref="ArrowDirection"/> that covers least of what lies around a button.</summary>
    public const int AtCorner = 7;

    public SceneObject? AreaTarget;
    public int NodeType = Widget;

    /// <summary>The size of the frame, if <see cref="IsUseRect"/>.</summary>
    public Vector2 AreaRect;

    public bool IsUseRect;

    /// <summary>Factors for the size of a widget, if <see cref="IsScale"/>.</summary>
    public Vector2 ScaleSize;

    public bool IsScale;

    /// <summary>
    /// Where the hand is, clockwise: 1 at the lower right, 2 below, 4 left, 6 above, 7 at the upper right, 8 right. 9 shows only the frame.
    /// </summary>
    public int ArrowDirection;

    /// <summary>Where the fingertip lies, in shares of the frame, if not at its edge.</summary>
    public Vector2? FingerPlace;

    /// <summary>It goes after five seconds.</summary>
    public bool IsAutoClose = true;

    /// <summary>It goes with the next touch.</summary>
    public bool IsClickClose = true;
}
