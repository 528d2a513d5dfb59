using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>Sends armies out, moves them and takes them in again. What each order means is an <see cref="Errand"/>.</summary>
internal static class Marches
{
    public static List<March> Of(Turn turn, Player player) =>
        [.. turn.FindAll<March>(nameof(March.PlayerId), player.Id).Where(march => march.Slot > 0).OrderBy(march => march.Slot)];

    public static IEnumerable<int> HeroesOut(Turn turn, Player player) =>
        Of(turn, player).SelectMany(march => new[] { (int)march.Army.Hero1, (int)march.Army.Hero2 }).Where(hero => hero != 0);

    /// <summary>Caravans take the same slots.</summary>
    public static bool HasFreeSlot(Turn turn, Player player) =>
        MapViews.OwnedBy(turn, player).Count(entity => entity.Type is EntityType.KEntityTypeMarch or EntityType.KEntityTypeTransport)
        < MarchRules.Slots(turn.Tables, Building.TownHallLevel(turn.Db, player.Id));

    /// <summary>Takes heroes and soldiers from the city. The march stands inside it until it gets its first order.</summary>
    public static March Muster(Turn turn, Player player, long captain, long deputy, List<Amount> soldiers)
    {
        Refusal.Unless(HasFreeSlot(turn, player), ErrorCode.KEcmapMarchCountLimit);
        Refusal.Unless(captain != 0, ErrorCode.KEcmapMustHaveHero);
        Refusal.Unless(captain != deputy, ErrorCode.KEcmapRepeatHero);
        Refusal.Unless(new[] { captain, deputy }.All(hero => hero == 0 || Heroes.Find(turn, player, hero) != null),
            ErrorCode.KEcheroNotOwned);
        Refusal.Unless(!HeroesOut(turn, player).Any(hero => hero == captain || hero == deputy), ErrorCode.KEcmapHeroAlreadyMarch);
        Refusal.Unless(soldiers.Count > 0 && soldiers.TrueForAll(kind => kind.Count > 0), ErrorCode.KEcmapTroopCountZero);
        Refusal.Unless(soldiers.DistinctBy(kind => kind.Id).Count() == soldiers.Count, ErrorCode.KEcmapRepeatTroop);
        turn.Pay(player, new Goods(soldiers.Select(kind => new Good(GoodKind.Soldiers, kind.Id, kind.Count))));

        var leaders = new Leaders(turn, player, captain, deputy);
        Refusal.Unless(soldiers.Sum(kind => kind.Count) <= leaders.Capacity, ErrorCode.KEcmapMarchArmyCountLimit);

        var city = Castles.Of(turn, player);
        var entity = turn.Save(
            new Entity { Type = EntityType.KEntityTypeMarch, OwnerId = player.Id, Place = city.Place, TargetId = city.Id });
        var (heroes, taken) = (leaders.Contingent(entity.Id), Of(turn, player).ConvertAll(march => march.Slot));
        var march = new March
        {
            Id = entity.Id,
            PlayerId = player.Id,
            Slot = Enumerable.Range(1, taken.Count + 1).Except(taken).First(),
            Status = KMarchCommandStatusReenforce,
            Army = new ArmyData
            {
                Hero1 = (uint)heroes.Hero1,
                Hero1Level = (uint)heroes.Hero1Level,
                Hero2 = (uint)heroes.Hero2,
                Hero2Level = (uint)heroes.Hero2Level,
                InitTroops = { soldiers.ToWire() },
                CurrentTroops = { soldiers.ToWire() },
                MaxTroopNum = (uint)soldiers.Sum(kind => kind.Count),
                MaxRage = Round.FullRage,
                Radius = (uint)(1000 * MarchRules.Radius(turn.Tables, soldiers.Select(kind => KeyValuePair.Create(kind.Id, kind.Count)))),
            },
        };
        turn.Save(march);
        Troops.TellOut(turn, player);
        return march;
    }

    /// <summary>Ends what the march is doing, and begins the new errand or refuses it.</summary>
    public static void Order(Turn turn, March march, MarchCommandTarget kind, long targetId = 0, MapPoint place = default)
    {
        if (march.IsRally && kind != KMarchCommandTargetBattle)
        {
            Rallies.GiveUp(turn, turn.Find<Rally>(march.Id)!);
            return;
        }

        var errand = Errand.Of(kind) ?? throw new Refusal(ErrorCode.KEcmapUnknownMarchCommandType);
        if (errand.IsAtWork(turn, march, targetId))
        {
            turn.Save(march);
            MarchLooks.TellCommand(turn, march);
            return;
        }

        Errand.Of(march.Entity(turn).Errand)?.End(turn, march);
        errand.Begin(turn, march, targetId, place);
    }

    /// <summary>Its errand is done, or has come to nothing. It guards a holy place or a pass that it has helped to take.</summary>
    public static void Finish(Turn turn, March march, long beatenId = 0)
    {
        var isTaken = turn.Find<HolyPlace>(beatenId) != null
            && Hosts.Forbids(turn, turn.Find<Entity>(beatenId)!, turn.PlayerOf(march.PlayerId), march.Strength) == null
            && Ways.Find(turn, turn.PlayerOf(march.PlayerId), march.Entity(turn).PlaceAt(turn), turn.Find<Entity>(beatenId)!.Place) != null;
        Order(turn, march,
            isTaken ? KMarchCommandTargetJoinReenforce : march.Stays && !march.IsInside
                ? KMarchCommandTargetStation : KMarchCommandTargetMoveBack, beatenId);
    }

    /// <summary>Sends it home; one that is routed stays so, and an attacker who has been somewhere camps if he is to stay.</summary>
    public static void TurnBack(Turn turn, March march)
    {
        if (march.Entity(turn).Errand is var errand && errand == KMarchCommandTargetBattle && march.HasArrived)
            Finish(turn, march);
        else
            Order(turn, march, errand == KMarchCommandTargetForceMoveBack ? errand : KMarchCommandTargetMoveBack);
    }

    /// <summary>The way from where it is; refuses if there is none.</summary>
    public static MapPoint[] WayTo(Turn turn, March march, MapPoint place) =>
        Ways.Find(turn, turn.PlayerOf(march.PlayerId), march.Entity(turn).PlaceAt(turn), place)
            ?? throw new Refusal(ErrorCode.KEcmapStateNotConnected);

    /// <summary>Sends it along a way, up to so far before its end. From inside something it sets out at that one's rim.</summary>
    public static void SetOut(Turn turn, March march, MarchCommandTarget errand, MapPoint[] way, long reach = 0, long targetId = 0,
        PathReason reason = PathReason.None)
    {
        var entity = march.Entity(turn);
        way = Ways.Between(way, march.IsInside ? Footprints.RimOf(turn, entity) : 0, reach);
        if (march.IsInside)
            entity.Place = way[0];

        march.Status = KMarchCommandStatusMoving;
        turn.Save(march);
        turn.Send(entity, way[1..], march.Speed(turn), errand, targetId, reason);
        MarchLooks.TellCommand(turn, march);
    }

    /// <summary>Stops it where it is, or takes it inside what it has reached.</summary>
    public static void Stop(Turn turn, March march, MarchCommandStatus status, Entity? host = null)
    {
        march.Status = status;
        turn.Save(march);
        turn.Halt(march.Entity(turn), host?.PlaceAt(turn));
        MarchLooks.TellCommand(turn, march);
    }

    [Arrival(EntityType.KEntityTypeMarch), Arrival(EntityType.KEntityTypeGuildMarch)]
    public static void Arrive(Turn turn, Entity entity)
    {
        var (errand, march) = (Errand.Of(entity.Errand)!, turn.Find<March>(entity.Id)!);
        if (errand is not (AttackErrand or ReturnErrand))
            march.NoteArrival(turn);
        errand.Arrive(turn, march);
    }

    /// <summary>Soldiers, heroes and load are in the city again, and the slightly wounded recover.</summary>
    public static void Disband(Turn turn, March march)
    {
        var (player, entity) = (turn.PlayerOf(march.PlayerId), march.Entity(turn));
        Battles.Withdraw(turn, entity);
        turn.Drop(march);
        turn.Remove(entity);
        turn.Grant(player, new Goods(march.Everybody.Select(kind => new Good(GoodKind.Soldiers, kind.Id, kind.Count))).Merged());
        turn.PowerChanged(player);
        Troops.TellOut(turn, player);
        turn.Grant(player, Goods.Of(march.Load.BattleRes));
        foreach (var load in march.Load.CollectRes)
        {
            var goods = turn.Grant(player, Goods.Of([load.Res]));
            turn.Raise(player, new Deed(DeedKind.Gathered, (long)load.Res.Value, load.Res.SubType));
            var report = new ReportCollectContent { CollectId = load.CollectId, Pos = load.Pos, EntityType = load.EntityType };
            Post.Send(turn, player, MailType.KMailReportCollect, report, goods, isDelivered: true);
        }
    }

    [Power]
    public static long PowerOf(Turn turn, Player player) =>
        Of(turn, player).SelectMany(march => march.Everybody).Sum(kind => kind.Count * turn.Tables.Get<TroopDefine>(kind.Id).power);
}
