namespace Client;

/// <summary>Shows the order and the distance at the end of a drag.</summary>
public interface IMapTouchHandler : IBaseHandler
{
    void Play(long targetId, Vector2 startPos);

    void Play(Vector2 startPos, Vector2 targetPos);

    void Stop();

    void StopSpace();
}
