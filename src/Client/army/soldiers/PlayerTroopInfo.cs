namespace Client;

/// <summary>A group of rows in the troops' overview: a march with its heroes, or the soldiers of the city or the hospital.</summary>
public sealed class PlayerTroopInfo
{
    /// <summary>0 for a group that is no march.</summary>
    public long armyIndex;

    public long mainHeroID, deputyHeroId;
    public List<SoldierData> soldierInfo = [];

    /// <summary>The row is the group's header, not its soldiers.</summary>
    public bool isTopHead;

    /// <summary>The group is unfolded.</summary>
    public bool isSelected;

    /// <summary>The group cannot be folded.</summary>
    public bool isHideSelected;

    public long woundNum;

    public PlayerTroopInfo()
    {
    }

    public PlayerTroopInfo(IEnumerable<SoldiersInfo> soldiers) => AddSoldier(soldiers);

    public PlayerTroopInfo(ArmyLandObjData army)
        : this(army.soldiers.Where(kind => kind.Value >= 1).Select(kind => new SoldiersInfo(kind.Key, kind.Value))) =>
        (armyIndex, mainHeroID, deputyHeroId) = (army.armyIndex, army.mainHeroId, army.deputyHeroId);

    /// <summary>The higher rank first, then by id.</summary>
    public static int SoldierSort(SoldierData first, SoldierData second) => (second.level, first.ID).CompareTo((first.level, second.ID));

    /// <summary>Replaces the cells by one for each kind.</summary>
    public void AddSoldier(IEnumerable<SoldiersInfo> soldiers)
    {
        soldierInfo = [.. soldiers.GroupBy(entry => entry.id)
            .Select(kind => new SoldierData(kind.Key, kind.Sum(entry => entry.num), kind.First().level))];
        soldierInfo.Sort(SoldierSort);
    }
}
