namespace Tables;

/// <summary>What the watch tower's crew can still do.</summary>
public static class TowerRules
{
    /// <summary>
    /// The index of the crew's state. A share exactly on a state's threshold belongs to that state; the last is that of a ruin.
    /// </summary>
    public static int StateOf(ITables tables, long crew, long posts) =>
        tables.All<CityArrowtowerBuildingDefine>().Skip(1).TakeWhile(state => crew * 1000 <= posts * state.hp_pct).Count();

    /// <summary>The share of a garrison's fallen that the crew takes upon itself.</summary>
    public static double Protection(ITables tables, long crew, long posts) =>
        tables.All<CityArrowtowerBuildingDefine>()[StateOf(tables, crew, posts)].protection / 1000d;
}
