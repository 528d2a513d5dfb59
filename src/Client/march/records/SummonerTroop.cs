// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>
/// The player's troops of the world that have been entered here. The live map enters none: it has <see cref="TroopProxy"/>.
/// </summary>
public sealed class SummonerTroop : IGameModeTroop
{
    private readonly Dictionary<RssType, List<ArmyLandObjData>> m_byKind =
        new() { [RssType.Troop] = [], [RssType.Scouts] = [], [RssType.Transport] = [] };
    private readonly List<ArmyLandObjData> m_all = [];

    private List<ArmyLandObjData> Marches => m_byKind[RssType.Troop];

    public void Init() => Clear();

    public void Clear()
    {
        foreach (var troops in m_byKind.Values)
            troops.Clear();
    }

    public void UpdateSummonerArmyData(RssType kind, ArmyLandObjData army)
    {
        if (m_byKind.TryGetValue(kind, out var troops) && !troops.Exists(other => other.objectId == army.objectId))
            troops.Add(army);
    }

    /// <summary>Any march of the map, whatever the kind.</summary>
    public ArmyLandObjData? GetArmyDataByObjectId(RssType kind, long id) => TroopHelp.GetArmyLandObjData(id);

    public ArmyLandObjData? GetArmyDataByObjectId(long id) =>
        id == 0 ? null : m_byKind.Values.SelectMany(troops => troops).FirstOrDefault(army => army.objectId == id);

    /// <summary>The list is filled anew by the next call.</summary>
    public List<ArmyLandObjData> GetSummonerArmyDatas()
    {
        m_all.Clear();
        foreach (var troops in m_byKind.Values)
            m_all.AddRange(troops);
        return m_all;
    }

    /// <returns>The slot of the march that was sent there; 0 for none.</returns>
    public int GetStationingArmyId(long objectId) => Marches.Find(army => army.marchTargetId == objectId)?.armyIndex ?? 0;

    public bool CheckIsMyTroopGarrisoning(int x, int y) => Marches.Exists(army => army.objectPos == new Vector2(x, y));

    public void UpdateCollectTroop(MapObjectInfoEntity? point)
    {
        if (point is { armyCountMax: > 0 })
            Marches.FindAll(army => army.armyIndex == point.armyIndex).ForEach(army => army.UpdateArmyAcount(point.armyCount));
    }

    public bool HaveTroopInBattle() => Marches.Exists(army => army.targetId != 0 && TroopHelp.IsPlayBattleBgm(army.targetId));
}
