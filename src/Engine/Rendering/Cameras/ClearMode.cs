namespace Engine;

/// <summary>What a camera wipes before it draws.</summary>
public enum ClearMode
{
    /// <summary>Everything: the picture starts as the background colour.</summary>
    Color,

    /// <summary>Depth and stencil: it draws over the picture of the cameras before it.</summary>
    Depth,

    None,
}
