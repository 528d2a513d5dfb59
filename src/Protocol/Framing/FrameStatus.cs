namespace Protocol;

/// <summary>What stands at the start of the received bytes.</summary>
public enum FrameStatus
{
    /// <summary>Less than a frame: wait for more.</summary>
    Incomplete,

    Complete,

    /// <summary>A frame of length 2 or 3, too short for an id. The client steps over it; the server closes the connection.</summary>
    Runt,

    /// <summary>A length of 0 or 1, less than the length field itself. The next frame cannot be found: close the connection.</summary>
    Broken,
}
