namespace Tables;

/// <summary>What VIP points amount to.</summary>
public static class VipRules
{
    /// <summary>A level ends at its row's points, but for the last.</summary>
    public static VipDefine? RowOf(ITables tables, long points)
    {
        var rows = tables.All<VipDefine>();
        return rows.FirstOrDefault(row => row.point > points) ?? (rows.Count > 0 ? rows[^1] : null);
    }

    public static int LevelOf(ITables tables, long points) => RowOf(tables, points)?.level ?? 0;

    /// <summary>The row of so many days of logins in a row; the last row holds for all that follow.</summary>
    public static VipDayPointDefine? DailyPoints(ITables tables, long days)
    {
        var rows = tables.All<VipDayPointDefine>();
        return rows.FirstOrDefault(row => row.day == days) ?? (rows.Count > 0 ? rows[^1] : null);
    }
}
