/*
 * Reshapes a city on a game master's command. Commands that set single buildings go through the
 * private SetLevel, which refuses unknown levels and buildings under work, and on to
 * Buildings.SetLevel, so that power, attributes and notices follow as for any other change.
 * Streets and whole cities are left to CityPlanner, and those commands end by sending the client
 * the entire layout.
 */
namespace Server;

/// <summary>Developer mode's way to a grown city, without costs, times or requirements.</summary>
internal static class CityCommands
{
    private const int MostOfAType = 20;

    [Gm("townhall LEVEL", "sets the level of the town hall; from that of the mall on, the first offer counts as bought")]
    public static void SetTownHall(Turn turn, Player player, GmWords words)
    {
        var level = words.Row<CityCastleLvDefine>(turn, 0).castle_lv;
        FirstPurchaseMall.PassOver(turn, player, level);
        SetLevel(turn, player, Building.Of(turn, player).First(building => building.Type == Building.TownHall), level);
    }

    [Gm("build TYPE [LEVEL] [COUNT]", "brings the city to so many buildings of a type, all at that level")]
    public static void Build(Turn turn, Player player, GmWords words)
    {
        var type = words.Row<CityBuildingDefine>(turn, 0);
        Refusal.Unless(!BuildingRules.IsRoad((EnumCityBuildingType)type.id), ErrorCode.KEcpmInvalidCommand);
        var level = words.Number(1, 1, 99, fallback: 1);
        // The count is a total, not an addition: with 3 standing and 5 asked for, two are added;
        // with 5 standing and 3 asked for, none is, yet all 5 get the level.
        var count = words.Number(2, 1, type.id == Building.TownHall || type.isMove == 0 ? 1 : MostOfAType, fallback: 1);
        var planner = new CityPlanner(turn, player);
        // Add enters each new building in Ground, which is what brings this loop to its end. The
        // new ones are in memory only until the loop below stores them, so running out of room
        // refuses the command before any is saved.
        while (planner.Ground.CountOf(type.id) < count)
            Refusal.Unless(planner.Add(type) != null, ErrorCode.KEcGeneralConditionsNotMet);

        foreach (var building in planner.Ground.Buildings.Where(building => building.Type == type.id))
            SetLevel(turn, player, building, level);
    }

    [Gm("place TYPE LEVEL X Y [X Y]...", "puts further buildings on these lowest cells; 20 20 is the middle")]
    public static void Place(Turn turn, Player player, GmWords words)
    {
        var (type, ground) = (words.Row<CityBuildingDefine>(turn, 0), new CityGround(turn, player));
        var kind = (EnumCityBuildingType)type.id;
        Refusal.Unless(BuildingRules.TakesCells(kind) && !BuildingRules.IsRoad(kind) && type.id != Building.TownHall,
            ErrorCode.KEcpmInvalidCommand);
        // Words 0 and 1 are the type and the level, so the pairs start at 2: after them, 4 5 9 5
        // means the cells (4, 5) and (9, 5).
        for (var word = 2; word < words.Count; word += 2)
        {
            var at = new CityCoord { X = Cell(word), Y = Cell(word + 1) };
            ground.Take(at, type.size, Cover.Building);
            // The list has to grow with each pair, or FreeNumber would give the next building the
            // same number.
            ground.Buildings.Add(new Building { PlayerId = player.Id, Number = ground.FreeNumber, Type = type.id, X = at.X, Y = at.Y });
            SetLevel(turn, player, ground.Buildings[^1], (int)words.Number(1, 1, 99));
        }

        int Cell(int word) => (int)words.Number(word, 0, CellArea.LargestCity);
    }

    [Gm("streets", "lays the main streets of the city's age, where the ground is free")]
    public static void LayStreets(Turn turn, Player player, GmWords words)
    {
        new CityPlanner(turn, player).LayStreets();
        TellCity(turn, player);
    }

    [Gm("city LEVEL", "lays the city out as a computer player's with a town hall of this level")]
    public static void Grow(Turn turn, Player player, GmWords words)
    {
        // A job still running would add one more level when it ends, on top of the level given
        // here.
        Refusal.Unless(TimedWork.Of(turn, player, WorkKind.Building).Count == 0, ErrorCode.KEccityUpgrading);
        CityPlanner.Grow(turn, player, words.Row<CityCastleLvDefine>(turn, 0).castle_lv);
        TellCity(turn, player);
        // The planner saves most buildings without Buildings.Store, so their production is brought
        // up to date here.
        Production.UpdateAll(turn, player);
    }

    /// <summary>Roads have no notice of their own.</summary>
    private static void TellCity(Turn turn, Player player) =>
        turn.Push(player, new MsgGS2CLCityInfoReply { Map = CityLayout.Of(turn, player), Queue = Builders.QueuesOf(turn, player) });

    private static void SetLevel(Turn turn, Player player, Building building, int level)
    {
        Refusal.Unless(BuildingRules.Level(turn.Tables, building.Kind, level) != null, ErrorCode.KEcpmInvalidCommand);
        Refusal.Unless(Builders.WorkOn(turn, player, building) == null, ErrorCode.KEccityUpgrading);
        Buildings.SetLevel(turn, player, building, level);
    }
}
