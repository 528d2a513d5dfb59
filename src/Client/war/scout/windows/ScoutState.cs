namespace Client;

/// <summary>What the windows say of a scout.</summary>
internal static class ScoutState
{
    private const int Exploring = 181150, Idle = 181151, Returning = 181152, Searching = 181153, Spying = 181162, Waiting = 181268;

    public static int TextOf(ArmyStatus state) => state switch
    {
        ArmyStatus.STANBY => Idle,
        ArmyStatus.DISCOVER => Exploring,
        ArmyStatus.RETURN => Returning,
        ArmyStatus.SCOUNT => Spying,
        ArmyStatus.SURVEYING => Searching,
        _ => Waiting,
    };

    /// <summary>It can take a new order without giving anything up.</summary>
    public static bool IsFree(this ScoutProxy.ScoutInfo scout) =>
        scout.state is ArmyStatus.STATIONING or ArmyStatus.RETURN or ArmyStatus.STANBY;

    /// <summary>In client units; the city's for one who is at home.</summary>
    public static Vector2 Place(this ScoutProxy.ScoutInfo scout) =>
        TroopHelp.GetScoutLandObjData(scout.objectId)?.GetMovePos() ?? Proxy<CityBuildingProxy>().RolePos;

    /// <summary>Of its block of fog, in per cent.</summary>
    public static int Explored(this ScoutProxy.ScoutInfo scout) =>
        100 - Global<FogSystemMediator>().GetScoutExplorerPercent(scout.objectId);

    public static string TimeLeft(this ScoutProxy.ScoutInfo scout) =>
        ClientUtils.FormatCountDown((int)Math.Max(0, scout.endTime - ServerNow));
}
