namespace Client;

/// <summary>The steps that end when the game has done something, and not with the player's tap: their ids in the guide's table.</summary>
internal static class AwaitedStep
{
    public const int Farm = 104, Soldiers = 204, Wall = 304, FirstHero = 401, Tavern = 406, Monster = 701, FirstFight = 708, SecondFight = 712,
        TownHall = 906, ScoutCamp = 1008, Fog = 1106;
}
