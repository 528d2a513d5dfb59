/*
 * Runs a scout's trip as a chain of timed steps. Order picks an errand, which checks its target
 * and calls SetOut. Arrive then deletes a scout that has come home, or has it stay for a time,
 * after which EndPhase delivers what it has found and turns it homeward. The Scout row and its map
 * Entity share one id, and the row's Errand decides what an arrival or the end of a stay means. A
 * slot without a row has its scout at home.
 */
using Google.Protobuf;
using static Protomsg.ScoutCommandStatus;
using static Protomsg.ScoutCommandTarget;

namespace Server;

/// <summary>Sends scouts into the fog, into caves and to spy, and brings them home.</summary>
internal static class Scouts
{
    /// <summary>
    /// Stay schedules this event, SetOut cancels it and EndPhase handles it, so all three must use
    /// the same name.
    /// </summary>
    private const string PhaseEvent = "scout";
    private const long SpyingSeconds = 2, LongestWait = 600;

    public static List<Scout> Of(Turn turn, Player player) =>
        turn.Db.QueryScalars<long>("select Id from scouts where PlayerId = ? order by Slot", player.Id)
            .ConvertAll(id => turn.Find<Scout>(id)!);

    public static int CampLevel(Turn turn, Player player) =>
        Building.LevelOf(turn, player, EnumCityBuildingType.ScoutCamp);

    /// <summary>The scout of a slot sets out from the city, or from wherever it is.</summary>
    public static void Order(Turn turn, Player player, int slot, ScoutCommand command)
    {
        var scout = Of(turn, player).Find(each => each.Slot == slot);
        // A slot without a scout passes, since null differs from the working status. A moving or
        // waiting scout may get new orders; one at work must finish first.
        Refusal.Unless(scout?.Status != KScoutCommandStatusWorking, ErrorCode.KEcscoutNotAllowed);
        Refusal.Unless(scout != null || command.TargetType != KScoutCommandTargetMoveBack, ErrorCode.KEcscoutBadScoutIndex);
        // Only the entity is saved by now. The Scout row is first stored by Enter, at the end of
        // SetOut.
        scout ??= Muster(turn, player, slot);
        (scout.FogTile, scout.WaitSeconds) = (0, 0);
        Action<Turn, Player, Scout, ScoutCommand> begin = command.TargetType switch
        {
            KScoutCommandTargetMoveBack => (_, _, _, _) => GoHome(turn, scout),
            KScoutCommandTargetClearFog => GoIntoFog,
            KScoutCommandTargetVisitCave => GoToCave,
            KScoutCommandTargetDoScout => GoSpying,
            _ => throw new Refusal(ErrorCode.KEcscoutUnknownCommandType),
        };
        begin(turn, player, scout, command);
    }

    [Handler]
    public static void Command(Turn turn, MsgCL2GSScoutRequest request, MsgGS2CLScoutReply reply)
    {
        reply.ScoutIndex = request.ScoutIndex;
        var command = request.Command ?? new ScoutCommand();
        // A target that does not exist skips the check of the fog, and is refused later by
        // GoToCave or GoSpying with an error of their own.
        if (command.TargetType is KScoutCommandTargetDoScout or KScoutCommandTargetVisitCave
            && turn.Find<Entity>((long)command.TargetId) is { } target)
            Refusal.Unless(Fog.IsInSight(turn, turn.Player, target.PlaceAt(turn)), ErrorCode.KEcmapInvalidPos);

        Order(turn, turn.Player, (int)request.ScoutIndex, command);
    }

    [Arrival(EntityType.KEntityTypeScout)]
    public static void Arrive(Turn turn, Entity entity)
    {
        var (scout, player) = (turn.Find<Scout>(entity.Id)!, turn.PlayerOf(entity.OwnerId));
        switch (scout.Errand)
        {
            case KScoutCommandTargetMoveBack:
                turn.Drop(scout);
                turn.Remove(entity);
                break;
            case KScoutCommandTargetClearFog:
                Discoveries.ClearBlock(turn, player, scout.FogTile, ScoutRules.View(turn.Tables, CampLevel(turn, player)));
                Guide.EndFirstFog(turn, player);
                turn.Push(player, new MsgCL2GSScoutClearFogDoneNotice { ScoutIndex = (uint)scout.Slot });
                Stay(turn, scout, KScoutCommandStatusWaiting, scout.WaitSeconds);
                break;
            default:
                Stay(turn, scout, KScoutCommandStatusWorking, scout.Errand == KScoutCommandTargetVisitCave
                    ? turn.Tables.Config.caveInvestigateTime : SpyingSeconds);
                break;
        }
    }

    /// <summary>Its waiting or its work is over.</summary>
    [Due(PhaseEvent)]
    public static void EndPhase(Turn turn, long scoutId)
    {
        var (scout, entity) = (turn.Find<Scout>(scoutId)!, turn.Find<Entity>(scoutId)!);
        var (player, target) = (turn.PlayerOf(scout.PlayerId), turn.Find<Entity>(entity.TargetId));
        // A cave is explored only if it still exists, whereas Send is called even with a null
        // target, on which its choice of mail depends. After a wait in the fog neither branch
        // applies.
        if (scout.Errand == KScoutCommandTargetVisitCave && target != null)
            Discoveries.ExploreCave(turn, player, target);
        else if (scout.Errand == KScoutCommandTargetDoScout)
            SpyReports.Send(turn, player, ScoutCommonContent.Parser.ParseFrom(scout.Orders), target);

        // Must follow the branches above, because SetOut overwrites the Errand that they test.
        GoHome(turn, scout);
    }

    private static Scout Muster(Turn turn, Player player, int slot)
    {
        var camp = turn.Tables.Find<BuildingScoutCampDefine>(CampLevel(turn, player));
        // Without a camp row the comparison with null is false, so camp is not null below. With a
        // scoutnumber of 2, slots 1 and 2 pass, 0 and 3 do not.
        Refusal.Unless(slot >= 1 && slot <= camp?.scoutnumber, ErrorCode.KEcscoutBadScoutIndex);
        var entity = turn.Save(new Entity { Type = EntityType.KEntityTypeScout, OwnerId = player.Id, Level = camp.level,
            Place = Castles.Of(turn, player).Place });
        return new Scout { Id = entity.Id, PlayerId = player.Id, Slot = slot };
    }

    /// <summary>Fog over water or beyond a ridge is cleared from the nearest tile that can be reached.</summary>
    private static void GoIntoFog(Turn turn, Player player, Scout scout, ScoutCommand command)
    {
        const int Attempts = 12;
        var (fog, side) = (Fog.Of(turn, player), ScoutRules.View(turn.Tables, CampLevel(turn, player)));
        // The wait is divided by 1000 and held between 0 and 600 seconds: 2500 gives 2, while
        // 900000 gives 900 and so 600.
        Refusal.Unless(command.FogIndex < Fog.TileCount, ErrorCode.KEcmapInvalidPos);
        (scout.FogTile, scout.WaitSeconds) = ((int)command.FogIndex, Math.Clamp(command.WaitFor / 1000, 0, LongestWait));
        Refusal.Unless(!Fog.BlockOf(scout.FogTile, side).All(fog.IsOpen), ErrorCode.KEcscoutAlreadyClear);

        var (from, goal) = (turn.Find<Entity>(scout.Id)!.PlaceAt(turn), Fog.MiddleOf(scout.FogTile));
        var land = Land.Of(turn);
        var places = Fog.Around(goal, side).Select(Fog.MiddleOf).Where(place => Ways.CanStand(turn, place))
            .OrderBy(goal.DistanceTo).ToList();
        // The nearest place is tried even if IsJoined rejects it, then up to 12 joined ones, so
        // Ways.Find runs at most 13 times. The query is lazy and stops at the first way found;
        // without one, SetOut gets null and refuses.
        var way = places.Take(1).Concat(places.Where(IsJoined).Take(Attempts))
            .Select(place => Ways.Find(turn, player, from, place)).FirstOrDefault(found => found != null);
        SetOut(turn, scout, KScoutCommandTargetClearFog, way);

        bool IsJoined(MapPoint place) =>
            land.ProvinceAt(place) == land.ProvinceAt(from) && land.IsFree(place, 0) == land.IsFree(from, 0);
    }

    private static void GoToCave(Turn turn, Player player, Scout scout, ScoutCommand command)
    {
        var cave = turn.Find<Entity>((long)command.TargetId);
        Refusal.Unless(cave?.Type == EntityType.KEntityTypeCave, ErrorCode.KEcmapNotFoundEntity);
        Refusal.Unless(!Discoveries.HasVisited(turn, player, cave), ErrorCode.KEcmapDoneVisitVillage);
        SetOut(turn, scout, KScoutCommandTargetVisitCave, WayTo(turn, player, scout, cave), cave);
    }

    private static void GoSpying(Turn turn, Player player, Scout scout, ScoutCommand command)
    {
        var target = turn.Find<Entity>((long)command.TargetId) ?? throw new Refusal(ErrorCode.KEcmapNotFoundEntity);
        var orders = SpyReports.Brief(turn, player, target);
        // Level 20 against a town hall of 17 gives 3, which must not exceed detectedLv and also
        // sets the price. Targets other than castles count as 0.
        var levelsAbove = target.Type == EntityType.KEntityTypeCastle ? target.Level - Building.TownHallLevel(turn.Db, player.Id) : 0;
        Refusal.Unless(levelsAbove <= turn.Tables.Config.detectedLv, ErrorCode.KEcscoutCastleLevel);
        turn.Pay(player, Goods.Of(CurrencyType.KCurrencyTypeGold, ScoutRules.CityCost(turn.Tables, levelsAbove)));
        if (orders.Target.PlayerId != 0 || orders.Target.GuildId != 0)
            Statuses.GoToWar(turn, player);

        // Kept with the scout because EndPhase needs the target as it was at departure, to compare
        // it with what is there then.
        scout.Orders = orders.ToByteArray();
        SetOut(turn, scout, KScoutCommandTargetDoScout, WayTo(turn, player, scout, target), target);
    }

    private static void GoHome(Turn turn, Scout scout)
    {
        var player = turn.PlayerOf(scout.PlayerId);
        SetOut(turn, scout, KScoutCommandTargetMoveBack, Ways.Home(turn, player, turn.Find<Entity>(scout.Id)!.PlaceAt(turn)),
            Castles.Of(turn, player));
    }

    private static MapPoint[]? WayTo(Turn turn, Player player, Scout scout, Entity target) =>
        Ways.Find(turn, player, turn.Find<Entity>(scout.Id)!.PlaceAt(turn), target.PlaceAt(turn));

    private static void SetOut(Turn turn, Scout scout, ScoutCommandTarget errand, MapPoint[]? way, Entity? target = null)
    {
        Refusal.Unless(way != null, ErrorCode.KEcmapStateNotConnected);
        var (entity, player) = (turn.Find<Entity>(scout.Id)!, turn.PlayerOf(scout.PlayerId));
        // Must be read before Errand is overwritten below. A newly mustered scout has no errand
        // yet, which tells it from one already out.
        var isAtHome = scout.Errand == KScoutCommandTargetNone;
        var speed = ScoutRules.Speed(turn.Tables.Config,
            Attributes.Value(turn, player, (int)PlayerExtendAttribute.KExtendAttrIncRateScoutSpeed));

        if (errand == KScoutCommandTargetClearFog && Guide.IsFirstFog(turn, player))
            speed *= ScoutRules.FirstTripHaste;
        way = Ways.Between(way, isAtHome ? Footprints.RimOf(turn, Castles.Of(turn, player)) : 0, target == null
            ? 0 : Footprints.RimOf(turn, target));
        if (isAtHome)
            entity.Place = way[0];

        scout.Errand = errand;
        // A scout called away from its wait still has the end of that wait scheduled. Left in
        // place, it would make EndPhase break off the new trip.
        turn.Cancel(PhaseEvent, scout.Id);
        turn.Send(entity, way[1..], (long)(speed * 1000), targetId: target?.Id ?? 0);
        // Comes after Send, so that the arrival time of the new trip becomes the end of the moving
        // status.
        Enter(turn, scout, KScoutCommandStatusMoving, entity.ArrivalTime);
    }

    private static void Stay(Turn turn, Scout scout, ScoutCommandStatus status, long seconds)
    {
        // A command into the fog with a WaitFor below 1000 ends up here with 0, and the scout
        // turns round at once.
        if (seconds == 0)
        {
            GoHome(turn, scout);
            return;
        }

        Enter(turn, scout, status, turn.Now + seconds);
        turn.Schedule(PhaseEvent, scout.Id, scout.StatusEndTime);
    }

    private static void Enter(Turn turn, Scout scout, ScoutCommandStatus status, long endTime)
    {
        var entity = turn.Find<Entity>(scout.Id)!;
        (scout.Status, scout.StatusStartTime, scout.StatusEndTime) = (status, turn.Now, endTime);
        // Also stores what the callers have set before, such as Errand, FogTile and Orders. No
        // other method of this class saves the scout, so such changes must precede this call.
        turn.Save(scout);
        turn.News.Announce(
            new MsgGS2CLScoutCommandUpdateNotice { EntityId = (ulong)scout.Id, Level = (uint)entity.Level, Speed = (uint)entity.Speed,
                Command = scout.CommandOf(entity) },
            scout.Id);
    }
}
