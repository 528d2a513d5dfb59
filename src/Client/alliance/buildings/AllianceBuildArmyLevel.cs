using Protomsg;

namespace Client;

/// <summary>A row of the list of a building's garrison.</summary>
public sealed class AllianceBuildArmyLevel
{
    /// <summary>0 is the row that invites to join, 1 a march, 2 some of the troops of an unfolded march.</summary>
    public int prefab_index;

    public bool isSelected;
    public ReenforceArmyData? LevelMember;
    public long armyCount;
    public long playerId;
    public List<Protomsg.TroopData>? subItemData;
}
