/*
 * Answers the client's requests to create, raise, cancel, move and remove buildings. Each handler
 * first copies the requested id or type into the reply, then checks the request, and a failed
 * check leaves it by a thrown Refusal. Creating and upgrading share NextLevel for the requirements
 * and pass the job to Builders, while decorations and instant upgrades need no queue and set the
 * level directly. Creating and moving test the space on a CityGround built anew for the request.
 */
namespace Server;

/// <summary>Building, upgrading, cancelling, moving and removing.</summary>
internal static class BuildingHandlers
{
    [Handler]
    public static void Create(Turn turn, MsgCL2GSCityCreateBuildingRequest request, MsgGS2CLCityCreateBuildingReply reply)
    {
        reply.ConstructionType = request.ConstructionType;
        var (player, kind) = (turn.Player, (EnumCityBuildingType)request.ConstructionType);
        var type = turn.Tables.Find<CityBuildingDefine>((int)kind);
        Refusal.Unless(type != null && !BuildingRules.IsRoad(kind), ErrorCode.KEccityInvalidConstructionType);
        Refusal.Unless(type.group != (int)EnumBuildingGroupType.NON, ErrorCode.KEccityForbidBuild);

        var ground = new CityGround(turn, player);
        var limit = BuildingRules.CountLimit(turn.Tables, kind, ground.HallLevel);
        // A limit of 0 means that the town hall is too low for even one of this type, which gets
        // another error than a limit that is used up.
        Refusal.Unless(limit > 0, ErrorCode.KEccityLowCastleLevel);
        Refusal.Unless(ground.CountOf(type.id) < limit, ErrorCode.KEccityBuildingOverLimit);
        // Take marks only this request's copy of the cells; the row itself is written further
        // down, by SetLevel or by Builders.Start.
        var area = ground.Take(request.Coord, type.size, Cover.Building);
        // FreeNumber fills gaps: with 1, 2 and 4 in use the new building becomes 3. Its Level
        // stays 0, so NextLevel looks up level 1.
        var building = new Building { PlayerId = player.Id, Number = ground.FreeNumber, Type = type.id, X = area.X, Y = area.Y };
        var level = NextLevel(turn, ground, building);
        if (IsDecoration(type))
        {
            turn.Pay(player, Goods.Of(BuildingRules.CostOf(level)));
            Buildings.SetLevel(turn, player, building, 1);
        }
        else
            Builders.Start(turn, player, building, level);
        reply.BuildingId = (uint)building.Number;
    }

    [Handler]
    public static void Upgrade(Turn turn, MsgCL2GSCityUpgradeBuidlingRequest request, MsgGS2CLCityUpgradeBuidlingReply reply)
    {
        reply.BuildingId = request.BuildingId;
        var (building, level) = Upgradable(turn, turn.Player, request.BuildingId);
        Builders.Start(turn, turn.Player, building, level);
    }

    /// <summary>Needs no builder.</summary>
    [Handler]
    public static void UpgradeAtOnce(
        Turn turn, MsgCL2GSCityInstantUpgrageBuildingRequest request, MsgGS2CLCityInstantUpgrageBuildingReply reply)
    {
        reply.BuildingId = request.BuildingId;
        var player = turn.Player;
        var (building, level) = Upgradable(turn, player, request.BuildingId);
        var seconds = Builders.SecondsFor(turn, player, level);
        turn.Pay(player, TimedWork.PriceAtOnce(turn, player, EnumSpeedUpType.buiding, seconds, BuildingRules.CostOf(level)));
        Buildings.SetLevel(turn, player, building, level.level);
    }

    [Handler]
    public static void Cancel(Turn turn, MsgCL2GSCityCancelBuildingRequest request, MsgGS2CLCityCancelBuildingReply reply)
    {
        reply.BuildingId = request.BuildingId;
        var building = Buildings.Get(turn, turn.Player, request.BuildingId);
        var work = Builders.WorkOn(turn, turn.Player, building) ?? throw new Refusal(ErrorCode.KEccityNoUpgrading);
        // A site at level 0 has nothing to fall back to and goes altogether, while a higher
        // building keeps the level it had. The work exists until the last call, so Store is told
        // outright that none is running.
        if (building.Level == 0)
            Buildings.Remove(turn, turn.Player, building);
        else
            Buildings.Store(turn, turn.Player, building, isUnderWork: false);
        TimedWork.Cancel(turn, work, turn.Tables.Config.buildingTerminate);
    }

    [Handler]
    public static void Move(Turn turn, MsgCL2GSCityMoveBuildingRequest request, MsgGS2CLCityMoveBuildingReply reply)
    {
        reply.BuildingId = request.BuildingId;
        var building = Buildings.Get(turn, turn.Player, request.BuildingId);
        var type = turn.Tables.Get<CityBuildingDefine>(building.Type);
        Refusal.Unless(type.isMove != 0, ErrorCode.KEccityBuildingUnmovable);

        var ground = new CityGround(turn, turn.Player);
        // The building's own cells are cleared first, or a short move would be refused as
        // occupied: one of size 3 that goes from x 5 to 6 still covers 6 and 7 itself.
        ground.Mark(new CellArea(building.X, building.Y, type.size), Cover.Nothing);
        (building.X, building.Y, _) = ground.Take(request.Coord, type.size, Cover.Building);
        // No state is passed, so Store looks for work and a building moved during an upgrade keeps
        // that status.
        Buildings.Store(turn, turn.Player, building);
    }

    [Handler]
    public static void Remove(Turn turn, MsgCL2GSCityRemoveBuildingRequest request, MsgGS2CLCityRemoveBuildingReply reply)
    {
        reply.BuildingId = request.BuildingId;
        var building = Buildings.Get(turn, turn.Player, request.BuildingId);
        Refusal.Unless(IsDecoration(turn.Tables.Get<CityBuildingDefine>(building.Type)), ErrorCode.KEccityBuildingCannotRemove);
        // Create takes a decoration straight to level 1, so it has a level row here, which a site
        // would not.
        turn.Grant(turn.Player, RefundOf(turn, building.LevelRow(turn.Tables)!));
        Buildings.Remove(turn, turn.Player, building);
    }

    /// <summary>What comes back when a decoration or a cell of road is removed.</summary>
    public static Goods RefundOf(Turn turn, CityBuildingLevelDefine level) =>
        Goods.Of(BuildingRules.CostOf(level) with { Item = default }).Share(turn.Tables.Config.destoryBuildingScale);

    private static bool IsDecoration(CityBuildingDefine type) => type.group == (int)EnumBuildingGroupType.Decorative;

    /// <summary>
    /// Both kinds of upgrade pass through here: it refuses while builders are at the building or it
    /// is itself at work, and gives the row of the level above the present one.
    /// </summary>
    private static (Building, CityBuildingLevelDefine) Upgradable(Turn turn, Player player, uint number)
    {
        var building = Buildings.Get(turn, player, number);
        Refusal.Unless(Builders.WorkOn(turn, player, building) == null, ErrorCode.KEccityUpgrading);
        Refusal.Unless(!Workplaces.IsWorking(turn, player, building), ErrorCode.KEccityBuildingInvalidStatus);
        return (building, NextLevel(turn, new CityGround(turn, player), building));
    }

    /// <summary>
    /// Refuses when the table has no further level or a requirement is unmet. Requirements are
    /// measured by the highest building of a type, and a type that the city lacks counts as 0.
    /// </summary>
    private static CityBuildingLevelDefine NextLevel(Turn turn, CityGround ground, Building building)
    {
        var level = BuildingRules.Level(turn.Tables, building.Kind, building.Level + 1);
        Refusal.Unless(level != null, ErrorCode.KEccityCanNotUpgrade);
        Refusal.Unless(BuildingRules.AreMet(BuildingRules.Requirements(level), ground.HighestLevel), ErrorCode.KEccityNotMeetRequirement);
        return level;
    }
}
