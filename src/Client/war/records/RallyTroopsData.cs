// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>A march for the rally requests of the record schema.</summary>
public sealed class RallyTroopsData
{
    public int mainHeroId;
    public int viceId;
    public Dictionary<long, SprotoType.SoldierInfo> soldierInfo = [];
    public long targetIndext;

    /// <summary>The index of the chosen waiting time.</summary>
    public int rallyTimes;

    public long joinRid;
    public long armyObjectIndex;
    public long reinforceObjectIndex;
}

public sealed partial class ReinforceDetailItemData
{
    public List<SprotoType.SoldierInfo>? subItemData;
}
