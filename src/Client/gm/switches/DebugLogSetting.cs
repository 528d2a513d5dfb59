namespace Client;

/// <summary>Switches for a developer who follows one feature in the log. All are off, and the game never sets them.</summary>
public static class DebugLogSetting
{
    static DebugLogSetting() => GameLoop.Resetting += () => GuideDebug = DevDebug = CityBuildingDebug = ScoutMoveDebug = MonsterDebug
        = TroopDebug = WorldObjDebug = false;

    public static bool GuideDebug { get; set; }

    /// <summary>Mail, chat and the city's records.</summary>
    public static bool DevDebug { get; set; }

    public static bool CityBuildingDebug { get; set; }

    /// <summary>The paths of scouts and transports.</summary>
    public static bool ScoutMoveDebug { get; set; }

    public static bool MonsterDebug { get; set; }

    public static bool TroopDebug { get; set; }

    /// <summary>The removal of the map's objects.</summary>
    public static bool WorldObjDebug { get; set; }
}
