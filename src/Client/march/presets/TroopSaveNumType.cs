namespace Client;

/// <summary>The colour groups of march presets, five slots each.</summary>
public enum TroopSaveNumType
{
    None,
    Blue,
    Yellow,
    Red,
}
