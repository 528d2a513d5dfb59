namespace Client;

/// <summary>Shows the effect of one battle buff on an object.</summary>
public interface IBattleBuffHandler : IBaseHandler
{
    void CreateBuffGo(long id, int buffId, SceneObject parent);

    void ClearBuff(long id);
}
