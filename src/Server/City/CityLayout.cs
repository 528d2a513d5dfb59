/*
 * Writes the starting buildings and roads of a new player, and turns the stored rows of a city
 * into the form that is sent to clients. Of fetches the building work once and marks the buildings
 * it concerns as upgrading.
 */
using SQLite;

namespace Server;

/// <summary>What stands in a city: its buildings and roads.</summary>
internal static class CityLayout
{
    [NewPlayer]
    public static void BuildDefault(Turn turn, Player player)
    {
        var (playerId, number) = (player.Id, 0);
        // Only buildings take a number, so theirs run 1, 2, 3 without gaps wherever roads stand
        // between them in the table.
        foreach (var row in turn.Tables.All<DefaultBuildingDefine>())
        {
            var type = row.building_id;
            if (BuildingRules.IsRoad((EnumCityBuildingType)type))
                turn.Save(new Road { PlayerId = playerId, Type = type, X = row.x, Y = row.y });
            else
                turn.Save(new Building { PlayerId = playerId, Number = ++number, Type = type, Level = 1, X = row.x, Y = row.y });
        }
    }

    public static CityInfo Of(Turn turn, Player player)
    {
        var sites = TimedWork.Of(turn, player, WorkKind.Building).ConvertAll(work => work.Subject);
        var buildings = Building.Of(turn, player).Select(building => building.ToInfo(
            sites.Contains(building.Number) ? BuildingStatus.KBuildingStatusUpgrading : BuildingStatus.KBuildingStatusNormal));
        return new CityInfo { Buildings = { buildings }, Road = RoadsOf(turn.Db, player.Id) };
    }

    /// <summary>Row by row, each as its runs of neighbouring cells.</summary>
    private static CityRoadInfo RoadsOf(SQLiteConnection db, long playerId)
    {
        var info = new CityRoadInfo();
        foreach (var road in db.Table<Road>().Where(row => row.PlayerId == playerId).OrderBy(row => row.Y).ThenBy(row => row.X))
        {
            if (info.Rows.Count == 0 || info.Rows[^1].Y != road.Y)
                info.Rows.Add(new RoadRowInfo { Y = (uint)road.Y });

            var runs = info.Rows[^1].E;
            // The sorting by Y and then X lets one pass find the runs: roads at x 3, 4 and 7 give
            // a run from 3 with two types and another from 7, since 3 + 2 is not 7.
            if (runs.Count == 0 || runs[^1].X + runs[^1].V.Count != road.X)
                runs.Add(new RoadLineInfo { X = (uint)road.X });
            runs[^1].V.Add((uint)road.Type);
        }

        return info;
    }
}
