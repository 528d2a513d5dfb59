using SQLite;

namespace Server;

/// <summary>A building in a player's city.</summary>
[Table("buildings")]
internal sealed class Building : PlayerRow
{
    public const int TownHall = 1;

    /// <summary>Its id on the wire: from 1 in each city.</summary>
    public int Number { get; set; }

    /// <summary>A row of <see cref="CityBuildingDefine"/>.</summary>
    public int Type { get; set; }

    /// <summary>0 while it is a site.</summary>
    public int Level { get; set; }

    /// <summary>The lowest cell of its footprint.</summary>
    public int X { get; set; }

    public int Y { get; set; }

    /// <summary>What a producer held at <see cref="StoreTime"/>. <see cref="Production"/> keeps these four.</summary>
    public long Store { get; set; }

    public long StoreTime { get; set; }

    public long PerHour { get; set; }

    public long Capacity { get; set; }

    [Ignore]
    public EnumCityBuildingType Kind => (EnumCityBuildingType)Type;

    public static List<Building> Of(Turn turn, Player player) => [.. turn.RowsOf<Building>(player).OrderBy(row => row.Number)];

    /// <summary>Of a type of which a city has one; 0 without it.</summary>
    public static int LevelOf(Turn turn, Player player, EnumCityBuildingType type) =>
        turn.Db.ExecuteScalar<int>("select Level from buildings where PlayerId = ? and Type = ?", player.Id, type);

    public static int TownHallLevel(SQLiteConnection db, long playerId) =>
        db.Get<Building>(row => row.PlayerId == playerId && row.Type == TownHall).Level;

    [Power]
    public static long PowerOf(Turn turn, Player player) =>
        Of(turn, player).Sum(building => (long)(building.LevelRow(turn.Tables)?.power ?? 0));

    /// <summary>Null for a site.</summary>
    public CityBuildingLevelDefine? LevelRow(TableSet tables) => BuildingRules.Level(tables, Kind, Level);

    public BuildingInfo ToInfo(BuildingStatus status) => new()
    {
        Id = (uint)Number,
        Type = (uint)Type,
        Level = (uint)Level,
        Position = new CityCoord { X = X, Y = Y },
        Status = status,
    };
}
