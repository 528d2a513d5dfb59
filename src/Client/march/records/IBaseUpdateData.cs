// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The changes that troops, monsters and buildings all show.</summary>
public interface IBaseUpdateData
{
    void UpdateAttackTargetId(long id, long targetId);

    void UpdateMovePath(MapObjectInfo info);

    void UpdateHp(long id, int hp);

    void UpdateBuff(long id, List<BattleBuffDetail> buffs);

    void ClearMovePath(long id);

    void ClearData();
}
