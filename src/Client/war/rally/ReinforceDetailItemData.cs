using Protomsg;

namespace Client;

/// <summary>A row of the list of a city's reinforcements.</summary>
public sealed partial class ReinforceDetailItemData
{
    /// <summary>0 is an army, 1 up to four of the troops of an unfolded army.</summary>
    public int prefab_index;

    public bool isSelected;
    public ReenforceArmyData? reinforceData;
    public long armyCount;
    public bool arrived;
    public List<Protomsg.TroopData>? soldierInfos;
}
