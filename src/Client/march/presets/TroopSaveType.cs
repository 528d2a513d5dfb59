namespace Client;

/// <summary>Whether a tap on a preset's slot applies the preset or stores one.</summary>
public enum TroopSaveType
{
    None,
    Read,
    Save,
}
