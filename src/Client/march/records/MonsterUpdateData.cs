// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Carries the changes of a monster's record to its formation.</summary>
public sealed class MonsterUpdateData : IBaseUpdateData
{
    /// <summary>
    /// Does nothing for an id that has a formation in TroopMgr, because RecordOf gives null for it.
    /// </summary>
    public void UpdateAttackTargetId(long id, long targetId)
    {
        if (RecordFights.RecordOf(id) is not { } record)
            return;

        // A record that isn't in battle can't keep a target: it is set to 0 whatever id was sent.
        if (!TroopHelp.IsHaveState(record.status, ArmyStatus.BATTLEING))
        {
            record.atkId = 0;
            Log.Warning($"服务器发错数值：客户端兼容处理:{targetId}");
            return;
        }

        // Stores the target and tests it in one step. A 0 is stored too, but leaves the status as
        // it is.
        if ((record.atkId = targetId) != 0)
        {
            if (TroopHelp.IsHaveState(record.status, ArmyStatus.PATROL))
                Log.Warning($"服务器忘记去掉巡逻，客户端兼容处理{targetId}");
            // Clears only the patrol bit and keeps the others, then hands the new status on, so
            // that record and behaviour agree.
            WorldMapLogicMgr.Instance.BehaviorHandler?.ChageState(id, record.status &= ~(long)ArmyStatus.PATROL);
        }

        Log.Info($"更新野蛮人攻击对象id{targetId}");
    }

    public void UpdateMovePath(MapObjectInfo info)
    {
        if (info.objectPath == null || RecordFights.RecordOf(info.objectId) is not { } record)
            return;

        record.ClearMovePath();
        record.path.AddRange(info.objectPath.Select(PosHelper.ServerPosToClientV2));
        (record.startTime, record.arrivalTime) = (info.startTime, info.arrivalTime);
        // Asked for only once the new path and both times are in the record.
        record.autoMoveIndex = record.GetMoveIndex();
        AutoMoveMgr.Instance.Insert(info.objectId);
    }

    public void UpdateHp(long id, int hp) => Monster(id)?.HP = hp;

    /// <summary>
    /// The buffs come from the record's own battleBuff and not from the argument, so the record
    /// must hold the new ones before this call.
    /// </summary>
    public void UpdateBuff(long id, List<BattleBuffDetail> buffs) => RecordFights.ShowBuffs(Monster(id));

    public void ClearMovePath(long id)
    {
        // Matches only a path that is present and empty. With a null objectPath the client path
        // stays.
        if (RecordFights.RecordOf(id) is { objectPath: [] } record)
            record.path.Clear();
    }

    /// <summary>Nothing is kept here.</summary>
    public void ClearData()
    {
    }

    private static MapObjectInfoEntity? Monster(long id) =>
        RecordFights.RecordOf(id) is { } record && TroopHelp.IsMonsterType(record.rssType) ? record : null;
}
