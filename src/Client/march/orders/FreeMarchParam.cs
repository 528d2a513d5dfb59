namespace Client;

/// <summary>A march that is under way and has been chosen for a new target.</summary>
public sealed class FreeMarchParam
{
    /// <summary>The target.</summary>
    public long objectId;
    public int armyIndex;
    public OpenPanelType panelType;

    /// <summary>The rally that is joined.</summary>
    public long rid;
    public bool isCheckWar;

    /// <summary>It was chosen for a mine that was free then. It fights nobody over it.</summary>
    public bool isGathering;
}
