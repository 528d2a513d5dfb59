namespace Client;

// Sending a scout, what that costs, and what is checked before.
public sealed partial class ScoutProxy
{
    public void ScoutMoveBack(int scoutIndex) => Unbuilt.Step();

    public void CheckScoutCondition(long id, Action callback) => Unbuilt.Step();
}
