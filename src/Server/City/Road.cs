using SQLite;

namespace Server;

/// <summary>One cell of road in a player's city.</summary>
[Table("roads")]
internal sealed class Road : PlayerRow
{
    /// <summary>A row of <see cref="CityBuildingDefine"/>.</summary>
    public int Type { get; set; }

    public int X { get; set; }

    public int Y { get; set; }

    public static int Limit(TableSet tables, int hallLevel) => tables.Get<CityCastleLvDefine>(hallLevel).roads;
}
