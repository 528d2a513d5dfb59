// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Shows a building's share of a fight.</summary>
public interface IMapBuildingFightHandler : IBaseHandler
{
    void PlaySkills(long id, long targetId, int skillId);

    void StopSkill(long id);

    void PlayBuildingHud(long id);

    void StopBuildingHud(long id);

    void UpdateWorldHud(long id, bool isFighting);

    void PlayBurning(long id);

    void StopBurning(long id);
}
