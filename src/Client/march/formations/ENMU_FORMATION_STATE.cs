namespace Client;

/// <summary>What the figures of a formation are shown doing.</summary>
public enum ENMU_FORMATION_STATE
{
    IDLE,
    MOVE,
    FIGHT,
    DEAD,
    AROUND,
}
