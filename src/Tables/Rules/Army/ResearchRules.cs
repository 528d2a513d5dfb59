namespace Tables;

/// <summary>What a level of a technology takes.</summary>
public static class ResearchRules
{
    public const int SpeedBonus = 102;

    /// <summary>Null beyond the last level, and for a type that does not exist.</summary>
    public static ScienceDefine? Level(ITables tables, int type, int level) =>
        tables.Find<ScienceDefine>(AttributeRules.ResearchKey(type, level)) is { } row && (row.id, row.lv) == (type, level) ? row : null;

    /// <param name="speedBonus">In thousandths.</param>
    public static Order Research(ScienceDefine level, long speedBonus)
    {
        var seconds = level.time / (1 + (speedBonus / 1000f));
        return new Order(Cost.Parse(level.resource_cost), (long)seconds, seconds);
    }
}
