namespace Server;

/// <summary>Developer mode's way to a grown city, without costs, times or requirements.</summary>
internal static class CityCommands
{
    private const int MostOfAType = 20;

    [Gm("townhall LEVEL", "sets the level of the town hall")]
    public static void SetTownHall(Turn turn, Player player, GmWords words)
    {
        var level = words.Row<CityCastleLvDefine>(turn, 0).castle_lv;
        SetLevel(turn, player, Building.Of(turn.Db, player.Id).First(building => building.Type == Building.TownHall), level);
    }

    [Gm("build TYPE [LEVEL] [COUNT]", "brings the city to so many buildings of a type, all at that level")]
    public static void Build(Turn turn, Player player, GmWords words)
    {
        var type = words.Row<CityBuildingDefine>(turn, 0);
        var level = words.Number(1, 1, 99, fallback: 1);
        var buildings = Building.Of(turn.Db, player.Id);
        var count = words.Number(2, 1, type.id == Building.TownHall || type.isMove == 0 ? 1 : MostOfAType, fallback: 1);
        while (buildings.Count(building => building.Type == type.id) < count)
        {
            var (x, y) = FreePlace(turn, player, buildings, type.size);
            buildings.Add(new Building { PlayerId = player.Id, Number = buildings.Max(other => other.Number) + 1, Type = type.id,
                X = x, Y = y });
        }

        foreach (var building in buildings.Where(building => building.Type == type.id))
            SetLevel(turn, player, building, level);
    }

    private static void SetLevel(Turn turn, Player player, Building building, int level)
    {
        building.Level = level;
        Refusal.Unless(level == 1 || building.LevelRow(turn.Tables) != null, ErrorCode.KEcpmInvalidCommand);
        turn.Db.Store(building);
        turn.PowerChanged(player);
        turn.Push(player, new MsgGS2CLCityBuildingUpdateNotice { Data = building.ToInfo() });
        if (building.Type != Building.TownHall)
            return;

        var city = Castles.Of(turn, player);
        city.Level = level;
        turn.Store(city);
    }

    /// <summary>The place nearest to the middle, with a lane around it where the city has room for one.</summary>
    private static (int X, int Y) FreePlace(Turn turn, Player player, List<Building> buildings, int size)
    {
        var ground = CellArea.Ground(turn.Tables.Get<CityCastleLvDefine>(Building.TownHallLevel(turn.Db, player.Id)).size);
        var built = buildings.Select(building => (building, Type: turn.Tables.Get<CityBuildingDefine>(building.Type)))
            .Where(entry => entry.Type.isMove != 0)
            .Select(entry => new CellArea(entry.building.X, entry.building.Y, entry.Type.size)).ToList();
        var roads = turn.RowsOf<Road>(player).ConvertAll(road => new CellArea(road.X, road.Y, 1));
        var places =
            from cell in ground.Cells
            let area = new CellArea(cell.X, cell.Y, size)
            where ground.Contains(area) && !built.Concat(roads).Any(area.Overlaps)
            orderby built.Any(area.Grown(1).Overlaps), area.SquaredDistanceTo(ground)
            select cell;
        return places.Take(1).ToArray() is [var place] ? place : throw new Refusal(ErrorCode.KEcGeneralConditionsNotMet);
    }
}
