namespace Tables;

/// <summary>The ages of a city.</summary>
public enum EnumAgeType
{
    NON,
    StoneAge,
    BronzeAge,
    IronAge,
    DarkAge,
    FeudalAge,
    OTHER,
}

/// <summary>Which age a level of the town hall belongs to, and how large the city is then.</summary>
public static class AgeRules
{
    public const int MaxTownCenterLevel = 25;

    /// <summary>A level that the game does not have counts as the first age.</summary>
    public static EnumAgeType AgeOf(ITables tables, long hallLevel)
    {
        CityAgeSizeDefine? reached = null;
        var rows = tables.All<CityAgeSizeDefine>();
        for (var i = 0; i < rows.Count; i++)
        {
            var begins = rows[i].townLevel;
            if ((begins == hallLevel || (begins < hallLevel && hallLevel <= MaxTownCenterLevel)) && begins >= (reached?.townLevel ?? 0))
                reached = rows[i];
        }

        return (EnumAgeType?)reached?.age ?? EnumAgeType.StoneAge;
    }

    public static bool StartsAnAge(ITables tables, long hallLevel) =>
        hallLevel == 1 || AgeOf(tables, hallLevel - 1) != AgeOf(tables, hallLevel);

    public static CityAgeSizeDefine? RowOf(ITables tables, EnumAgeType age)
    {
        var rows = tables.All<CityAgeSizeDefine>();
        for (var i = 0; i < rows.Count; i++)
        {
            if (rows[i].age == (int)age)
                return rows[i];
        }

        return null;
    }

    /// <summary>The side of the city in cells.</summary>
    public static int SideOf(ITables tables, long hallLevel) => RowOf(tables, AgeOf(tables, hallLevel))?.size ?? 0;
}
