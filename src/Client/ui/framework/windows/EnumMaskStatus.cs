namespace Client;

/// <summary>What lies behind a window. With any value but the first, opening the window closes the map's pop-ups.</summary>
public enum EnumMaskStatus
{
    kNone,

    /// <summary>Dark; a tap does nothing.</summary>
    kOnlyShow,

    /// <summary>Dark; a tap closes the window.</summary>
    kTouchClose,

    /// <summary>Invisible; a tap closes the window.</summary>
    kTouchCloseAlpha,

    /// <summary>Invisible; a tap does nothing.</summary>
    kNoMaskNoTouch,

    /// <summary>No mask.</summary>
    KNoMaskTouchScale,
}
