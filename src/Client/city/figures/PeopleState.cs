namespace Client;

/// <summary>What a worker or a drilling soldier is about.</summary>
public enum PeopleState
{
    IDLE,
    WalkAround,
    WorkBuilding,
    GotoCarry,
    BackCarry,
    FindHome,
    RunAway,
}
