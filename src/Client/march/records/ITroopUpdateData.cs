// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Carries the changes of a troop to its formation, its labels and its lines.</summary>
public interface ITroopUpdateData : IBaseUpdateData
{
    void UpdateCollectRuneTime(long id, long time);

    void UpdateTroopSoldiers(long id, Dictionary<long, SoldierInfo> soldiers);

    void UpdateGuildAddName(long id);

    void UpdateAttackCount(long id, int count);

    void SetAOITroopLines(long id);

    void UpdateAOITroopLines(long id);

    void UpdateAOITroopLinesColor();

    void UpdateHeroLevel(long id, int heroId);

    void CheckAngerMax(long id);

    void DeleteAOITroopLines(long id);
}
