namespace Client;

/// <summary>A march that is under way and has been chosen for a new target.</summary>
public sealed class FreeMarchParam
{
    /// <summary>The target: the rally that is joined, or an object of the map.</summary>
    public long objectId;
    public LandObjDataBase? target;
    public int armyIndex;
    public OpenPanelType panelType;

    /// <summary>The rally that is joined.</summary>
    public long rid;
    public bool isCheckWar;

    /// <summary>What it was chosen for, and whom it is to attack. Others may have taken the target since.</summary>
    public TroopAttackType order;
    public long enemyId;
}
