// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Drives the formations of the guardians of holy places.</summary>
public interface IGuardianHandler : IBaseHandler
{
    void SetStates(Guardian guardian, ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed);

    void FadeOut_S(Guardian guardian);

    void TriggerSkillS(Guardian? guardian, string parameter);

    Guardian? GetFormationGuardian(long id);
}
