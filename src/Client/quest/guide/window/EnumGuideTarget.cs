namespace Client;

/// <summary>What a step of the guide points at, and so what its hole is like and who tells that it is done.</summary>
public enum EnumGuideTarget
{
    None,

    /// <summary>A button of a window or of the main screen: its tap is relayed.</summary>
    Button,

    /// <summary>A child of a list's item.</summary>
    ListItem,

    /// <summary>A part of a window. The game tells when it has been used.</summary>
    Area,

    Building,

    /// <summary>A monster on the map.</summary>
    Monster,
}
