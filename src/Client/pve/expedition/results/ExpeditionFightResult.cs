namespace Client;

/// <summary>How a battle of the expedition has ended.</summary>
public enum ExpeditionFightResult
{
    TimeoutFail,
    FightFail,
    Win,
}
