namespace Client;

/// <summary>The classes of temples and passes. The window has a section for each temple's class and one for all passes.</summary>
public enum StrongHoldGroup
{
    HolyPlace = 1,
    Chancel,
    Shrine,
    Fane,
    Level1 = 10,
    Level2,
    Level3,
}
