// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <inheritdoc cref="IBuildingFightUpdateData"/>
public sealed class BuildingFightUpdateData : IBuildingFightUpdateData
{
    public void UpdateHpMax(long id, long hpMax) => Building(id)?.HPMax = hpMax;

    public void UpdateHp(long id, int hp) => Building(id)?.HP = hp;

    public void UpdateHead(long id)
    {
        if (Building(id) != null)
            Notify(CmdConstant.MapUpdateBuildingHead, id);
    }

    public void UpdateBuff(long id, List<BattleBuffDetail> buffs) => RecordFights.ShowBuffs(Building(id));

    // A building neither aims nor moves, and nothing is kept here.
    public void UpdateAttackTargetId(long id, long targetId)
    {
    }

    public void UpdateMovePath(MapObjectInfo info)
    {
    }

    public void ClearMovePath(long id)
    {
    }

    public void ClearData()
    {
    }

    private static MapObjectInfoEntity? Building(long id) =>
        RecordFights.RecordOf(id) is { } record && MapBuildingFightHandler.IsBuilding((RssType)record.objectType) ? record : null;
}
