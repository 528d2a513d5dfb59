namespace Tables;

/// <summary>Which mines lie where.</summary>
public static class MineRules
{
    /// <summary>The levels of a province by its own: 1 for the outer ones, 2 for the middle ones, 3 for the centre.</summary>
    public static (int Lowest, int Highest) LevelsIn(int zoneLevel) => zoneLevel switch
    {
        3 => (4, 6),
        2 => (3, 5),
        _ => (1, 3),
    };
}
