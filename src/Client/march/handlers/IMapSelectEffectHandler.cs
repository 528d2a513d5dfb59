namespace Client;

/// <summary>Flashes a ring on the target to which a march has been sent.</summary>
public interface IMapSelectEffectHandler : IBaseHandler
{
    void Play(long id, long targetId);

    void Remove();
}
