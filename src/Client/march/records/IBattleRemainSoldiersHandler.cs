// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Keeps, for each object in a fight, the soldiers that each role has left in it.</summary>
public interface IBattleRemainSoldiersHandler : IBaseHandler
{
    void AddBattleRemainSoldiersInfo(long objectId, Dictionary<long, BattleRemainSoldiers> infos);

    Dictionary<long, BattleRemainSoldiers>? GetBattleRemainSoldiers(long objectId);
}
