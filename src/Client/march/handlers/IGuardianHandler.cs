namespace Client;

/// <summary>Drives the formations of the guardians of holy places.</summary>
public interface IGuardianHandler : IBaseHandler
{
    // Later(world): SetStates(Guardian, ENMU_FORMATION_STATE, Vector2 current, Vector2 target, float speed), FadeOut_S(Guardian),
    // TriggerSkillS(Guardian, string), GetFormationGuardian(long id).
}
