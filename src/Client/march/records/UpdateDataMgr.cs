// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <inheritdoc cref="IUpdateDataMgr"/>
public sealed class UpdateDataMgr : IUpdateDataMgr
{
    private readonly MonsterUpdateData m_monsters = new();
    private readonly BuildingFightUpdateData m_buildings = new();
    private TroopUpdateData m_troops = new();

    /// <summary>
    /// Makes a new object with empty line stubs, while those for monsters and buildings stay the
    /// same. Callers should ask UpdateTroopData each time, for a kept reference would point to the
    /// old one.
    /// </summary>
    public void Init() => m_troops = new();

    public void Clear()
    {
        m_troops.ClearData();
        UpdateMonsterData().ClearData();
        UpdateBuildingFightData().ClearData();
    }

    public ITroopUpdateData UpdateTroopData() => m_troops;

    public IBaseUpdateData UpdateMonsterData() => m_monsters;

    public IBuildingFightUpdateData UpdateBuildingFightData() => m_buildings;

    public void UpdateAttackTargetId(RssType type, long id, long targetId) => Fighter(type).UpdateAttackTargetId(id, targetId);

    public void UpdateBuff(RssType type, long id, List<BattleBuffDetail> buffs) => Fighter(type).UpdateBuff(id, buffs);

    public void UpdateMovePath(RssType type, MapObjectInfo info) => Walker(type).UpdateMovePath(info);

    public void ClearMovePath(RssType type, long id) => Walker(type).ClearMovePath(id);

    /// <summary>The strength of a march is read from its own data.</summary>
    public void UpdateHp(RssType type, MapObjectInfo info)
    {
        // Saturating keeps a huge count from wrapping into a negative one: 3000000000 becomes
        // 2147483647.
        if (type is not (RssType.Troop or RssType.Expedition))
            Other(type).UpdateHp(info.objectId, int.CreateSaturating(info.armyCount));
    }

    /// <summary>
    /// Kinds are tried in the order troop, monster, building, and the last takes whatever is left.
    /// </summary>
    private IBaseUpdateData Fighter(RssType type) => TroopHelp.IsTroopType(type) ? m_troops : Other(type);

    /// <summary>
    /// Has no branch for buildings: any kind that isn't a troop goes to the monster data, which
    /// ignores an id without a record.
    /// </summary>
    private IBaseUpdateData Walker(RssType type) => TroopHelp.IsTroopType(type) ? m_troops : UpdateMonsterData();

    private IBaseUpdateData Other(RssType type) => TroopHelp.IsMonsterType(type) ? UpdateMonsterData() : UpdateBuildingFightData();
}
