namespace Client;

/// <summary>Shows the order and the distance at the end of a drag.</summary>
public interface IMapTouchHandler : IBaseHandler
{
    void Play(long targetId, Vector3 startPos);

    void Play(Vector3 startPos, Vector3 targetPos);

    void Stop();

    void StopSpace();
}
