/*
 * Changes the road cells of a city, one Road row for each cell. Each handler first passes its
 * lists through Bounded, then works on a CityGround built for the turn, which knows the roads laid
 * and what covers each cell. Lay and Move claim cells with Take, while Remove and Move free them
 * through Lift. Rows are then saved or dropped to match, and Lay charges for what Remove partly or
 * wholly refunds.
 */
namespace Server;

/// <summary>
/// Laying, moving and removing roads. Each request holds for all of its cells or for none, and its reply is the new state.
/// </summary>
internal static class RoadHandlers
{
    /// <summary>
    /// As many cells as the largest city has, so no honest request needs a longer list.
    /// </summary>
    private const int MostCells = CellArea.LargestCity * CellArea.LargestCity;

    [Handler]
    public static void Lay(Turn turn, MsgCL2GSCityAddRoadRequest request, MsgGS2CLCityAddRoadReply reply)
    {
        reply.Coords.Add(Bounded(request.Coords));
        var (player, kind) = (turn.Player, (EnumCityBuildingType)request.RoadType);
        // Kinds that are not roads are never looked up; they and roads without a first level both
        // end as null and get the same refusal.
        var level = BuildingRules.IsRoad(kind) ? BuildingRules.Level(turn.Tables, kind, 1) : null;
        Refusal.Unless(level != null, ErrorCode.KEccityInvalidConstructionType);

        var ground = new CityGround(turn, player);
        var limit = Road.Limit(turn.Tables, ground.HallLevel);
        // Counts the roads already laid together with the new ones: with a limit of 100 and 95
        // laid, 5 more pass and 6 are refused.
        Refusal.Unless(ground.Roads.Count + request.Coords.Count <= limit, ErrorCode.KEccityRoadOverLimit);
        foreach (var cell in request.Coords.Select(at => ground.Take(at, 1, Cover.Road)))
            turn.Save(new Road { PlayerId = player.Id, Type = (int)kind, X = cell.X, Y = cell.Y });
        turn.Pay(player, Goods.Of(BuildingRules.CostOf(level)) * request.Coords.Count);
        turn.Raise(player, new Deed(DeedKind.LaidRoads, request.Coords.Count));
    }

    [Handler]
    public static void Remove(Turn turn, MsgCL2GSCityRemoveRoadRequest request, MsgGS2CLCityRemoveRoadReply reply)
    {
        reply.Coords.Add(Bounded(request.Coords));
        // Lift returns a finished list, so an unknown or repeated cell refuses the request before
        // the first road is dropped or refunded.
        foreach (var road in Lift(new CityGround(turn, turn.Player), request.Coords))
        {
            turn.Drop(road);
            turn.Grant(turn.Player, BuildingHandlers.RefundOf(turn, BuildingRules.Level(turn.Tables, (EnumCityBuildingType)road.Type, 1)!));
        }
    }

    [Handler]
    public static void Move(Turn turn, MsgCL2GSCityMoveRoadRequest request, MsgGS2CLCityMoveRoadReply reply)
    {
        reply.Olds.Add(Bounded(request.Olds));
        reply.News.Add(Bounded(request.News));
        // Zip stops at the end of the shorter list without complaint, so unequal lengths must be
        // refused here.
        Refusal.Unless(request.Olds.Count == request.News.Count, ErrorCode.KEcgeneralInvalidParameter);

        // All are lifted before one is laid: a line may slide along itself.
        var ground = new CityGround(turn, turn.Player);
        // Cells are paired by position: the first old cell goes to the first new one. The row and
        // its type are kept, and nothing is paid.
        foreach (var (road, to) in Lift(ground, request.Olds).Zip(request.News))
        {
            (road.X, road.Y, _) = ground.Take(to, 1, Cover.Road);
            turn.Save(road);
        }
    }

    private static IList<CityCoord> Bounded(IList<CityCoord> cells) =>
        cells.Count is > 0 and <= MostCells ? cells : throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);

    /// <summary>Takes the roads off the ground. A cell without one, or one that is named twice, refuses the request.</summary>
    private static List<Road> Lift(CityGround ground, IEnumerable<CityCoord> cells)
    {
        // Relies on there being one road to a cell, since ToDictionary throws on a repeated key.
        var laid = ground.Roads.ToDictionary(road => (road.X, road.Y));
        var lifted = new List<Road>();
        foreach (var at in cells)
        {
            // Remove finds the road and strikes it from the dictionary at once, which is why a
            // second mention of the cell fails.
            Refusal.Unless(laid.Remove((at.X, at.Y), out var road), ErrorCode.KEccityBuildingNotExisit);
            // Frees the cell in the caller's own CityGround, where Move then takes its new cells.
            ground.Mark(new CellArea(at.X, at.Y, 1), Cover.Nothing);
            lifted.Add(road!);
        }

        return lifted;
    }
}
