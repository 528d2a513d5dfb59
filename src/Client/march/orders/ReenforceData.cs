namespace Client;

/// <summary>A reinforcement that was dragged onto its target, while the server is asked how much room there is.</summary>
public sealed class ReenforceData(long reenId, ArmyLandObjData? armyData)
{
    /// <summary>The target.</summary>
    public long reenId = reenId;

    /// <summary>The march; none when the drag began at the city.</summary>
    public ArmyLandObjData? armyData = armyData;
    public TroopPosInfo? posInfo = new();
    public DragReenType reenType = DragReenType.Troop;

    /// <summary>Asked when the answer is there.</summary>
    public Func<bool> IsWanted = () => true;
}
