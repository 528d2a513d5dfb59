// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Finds the guardians among the map's records, and passes orders on to their formations.</summary>
public sealed class GuardianHandler : IGuardianHandler
{
    public void Init() => (WorldMapLogicMgr.Instance.BehaviorHandler as BehaviorMgr)?.Add(BehaviorType.GuardianBehavior, new GuardianBehavior());

    public void Clear()
    {
    }

    public void SetStates(Guardian guardian, ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed) =>
        guardian.SetState(state, current, target, speed);

    public void FadeOut_S(Guardian guardian) => guardian.FadeOut();

    public void TriggerSkillS(Guardian? guardian, string parameter) => MapFormation.TriggerSkillS(guardian, parameter);

    public Guardian? GetFormationGuardian(long id) =>
        Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id) is { rssType: RssType.Guardian } record
            ? record.gameobject.OrNull()?.Get<Guardian>()
            : null;
}
