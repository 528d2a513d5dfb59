// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Routes the change of a map object by its kind: to the troops, the monsters or the buildings.</summary>
public interface IUpdateDataMgr : IBaseHandler
{
    ITroopUpdateData UpdateTroopData();

    IBaseUpdateData UpdateMonsterData();

    IBuildingFightUpdateData UpdateBuildingFightData();

    void UpdateAttackTargetId(RssType type, long id, long targetId);

    void UpdateMovePath(RssType type, MapObjectInfo info);

    void ClearMovePath(RssType type, long id);

    void UpdateBuff(RssType type, long id, List<BattleBuffDetail> buffs);

    void UpdateHp(RssType type, MapObjectInfo info);
}
