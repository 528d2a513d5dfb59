namespace Client;

/// <summary>The ages that a city goes through with its town hall, and how large it is in each.</summary>
internal static class CityAges
{
    /// <summary>The player's.</summary>
    public static EnumAgeType Now => Of(0);

    /// <param name="level">Of a town hall; 0 for the player's.</param>
    public static EnumAgeType Of(long level) => AgeRules.AgeOf(Data, level == 0 ? Proxy<PlayerProxy>().Level : level);

    public static bool EndsWith(long level) => AgeRules.AgeOf(Data, level + 1) != AgeRules.AgeOf(Data, level);

    /// <summary>An age that the table lacks gets the first one's row.</summary>
    public static CityAgeSizeDefine RowOf(EnumAgeType age)
    {
        if (AgeRules.RowOf(Data, age) is { } row)
            return row;

        Log.Error($"CityAgeSize配置获取错误！ ID：{age}");
        return AgeRules.RowOf(Data, EnumAgeType.StoneAge)!;
    }

    /// <summary>The side of the largest city.</summary>
    public static int MaxSize => (int)MathF.Sqrt(Data.All<DefaultLandformDefine>().Count);
}
