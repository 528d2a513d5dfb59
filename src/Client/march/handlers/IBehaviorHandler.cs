namespace Client;

/// <summary>Makes an object's formation walk, fight or stand, as its status says.</summary>
public interface IBehaviorHandler : IBaseHandler
{
    void ChageState(long id, long armyStatus);
}
