using SQLite;
using static Protomsg.EntityPropertyType;
using static Protomsg.MarchCommandTarget;
using static Protomsg.PlayerExtendAttribute;

namespace Server;

/// <summary>A march at work in a mine. What it has gathered is worked out from the time, never ticked.</summary>
[Table("gatherers")]
internal sealed class Gatherer : KeyedRow
{
    [Indexed]
    public long MineId { get; set; }

    /// <summary>Since when it has worked at the present pace.</summary>
    public long StartTime { get; set; }

    public long UnitsAnHour { get; set; }

    /// <summary>What it had gathered until then, and for how long it had worked.</summary>
    public long Before { get; set; }

    public long SecondsBefore { get; set; }

    /// <summary>What it can carry, or all that the mine holds.</summary>
    public long Most { get; set; }

    public long EndTime => StartTime + MarchRules.GatherSeconds(Most - Before, UnitsAnHour);

    public long GatheredAt(long time) => Math.Min(Most, Before + ((time - StartTime) * UnitsAnHour / 3600));

    public CollectData ToData(Turn turn) => new()
    {
        MarchEntityId = (ulong)Id,
        PlayerId = (ulong)turn.Find<March>(Id)!.PlayerId,
        StartTime = StartTime,
        EndTime = EndTime,
        AlreadyCollect = (uint)Before,
        Speed = (uint)UnitsAnHour,
        MaxCollectCount = (uint)Most,
    };
}

/// <summary>Going to a mine, and working there until the march is laden or the mine is empty.</summary>
internal sealed class Gathering : Errand
{
    private const string DoneEvent = "gathered";

    public override MarchCommandTarget Kind => KMarchCommandTargetCollect;

    /// <summary>The march that works in a mine; null for a free one, and for anything else.</summary>
    public static Entity? GathererIn(Turn turn, Entity mine) =>
        mine.Type == EntityType.KEntityTypeCollect && WorksIn(turn, mine) is [var work] ? turn.Find<Entity>(work.Id) : null;

    /// <summary>The mines and centres in which a player's marches work. He hears of them wherever they are, to see how far the work is.</summary>
    public static IEnumerable<Entity> PlacesOf(Turn turn, Player player) =>
        MapViews.OwnedBy(turn, player).Select(entity => turn.Find<Gatherer>(entity.Id)).OfType<Gatherer>()
            .Select(work => turn.Find<Entity>(work.MineId)!);

    /// <summary>Whether it is one of those.</summary>
    public static bool Employs(Turn turn, Entity place, long playerId) =>
        place.Type is EntityType.KEntityTypeCollect or EntityType.KEntityTypeGuildCollect
        && WorksIn(turn, place).Exists(work => turn.Find<March>(work.Id)!.PlayerId == playerId);

    [Due(DoneEvent)]
    public static void Done(Turn turn, long marchId) => Marches.Order(turn, turn.Find<March>(marchId)!, KMarchCommandTargetMoveBack);

    [Components(EntityType.KEntityTypeCollect, order: 1)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity mine)
    {
        if (WorksIn(turn, mine) is not [var work])
            return [new EntityOwnerData().As(KEntityPropertyTypeOwner)];

        var data = work.ToData(turn);
        data.RemainResourceCount = (uint)Wild.Of(turn, mine).Amount;
        return [Alliances.OwnerData(turn, turn.PlayerOf((long)data.PlayerId)).As(KEntityPropertyTypeOwner),
            data.As(KEntityPropertyTypeCollect)];
    }

    /// <summary>Whether the player's research has opened this kind of mine.</summary>
    public static bool IsOpen(Turn turn, Player player, ResourceGatherTypeDefine row) =>
        row.scienceReq == 0 || Research.Has(turn, player, turn.Tables.Get<ScienceDefine>(row.scienceLevReq));

    /// <summary>What a resource centre holds now, and who works there.</summary>
    public static GuildCollectData DescribeCentre(Turn turn, Entity centre, Stronghold building)
    {
        var works = WorksIn(turn, centre);
        return new GuildCollectData
        {
            RemainResourceCount = (uint)(building.Amount - works.Sum(work => work.GatheredAt(turn.Now))),
            RemoveTime = building.FoundedAt + building.Row(turn).stillTime,
            CollectDataList = { works.Select(work => work.ToData(turn)) },
        };
    }

    /// <summary>The armies that work in an alliance's resource centre.</summary>
    public static IEnumerable<March> MembersIn(Turn turn, Entity host) => host.Type == EntityType.KEntityTypeGuildCollect
        ? WorksIn(turn, host).Select(work => turn.Find<March>(work.Id)!)
        : [];

    public static void SendAllHome(Turn turn, Entity centre) =>
        Approaches.To(turn, centre).Where(mover => mover.Errand == KMarchCommandTargetCollect).Select(mover => mover.Id)
            .Concat(WorksIn(turn, centre).Select(work => work.Id)).ToList().ForEach(id => Marches.TurnBack(turn, turn.Find<March>(id)!));

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        var mine = Target(turn, targetId);
        if (Forbids(turn, turn.PlayerOf(march.PlayerId), mine) is { } code)
            throw new Refusal(code);

        Marches.SetOut(turn, march, Kind, Marches.WayTo(turn, march, mine.Place),
            Footprints.RimOf(turn, mine) + march.Army.Radius, mine.Id);
    }

    /// <summary>Of two who come to one mine, the second goes home.</summary>
    public override void Arrive(Turn turn, March march)
    {
        if (turn.Find<Entity>(march.Entity(turn).TargetId) is not { } mine || Forbids(turn, turn.PlayerOf(march.PlayerId), mine) != null)
        {
            Marches.TurnBack(turn, march);
            return;
        }

        var (kind, _, amount) = DepositOf(turn, mine);
        var unclaimed = amount - WorksIn(turn, mine).Sum(other => other.Most);
        var work = new Gatherer
        {
            Id = march.Id,
            MineId = mine.Id,
            StartTime = turn.Now,
            UnitsAnHour = PaceOf(turn, march, mine),
            Most = Math.Min(unclaimed, march.FreeLoad(turn, march.Soldiers) / MarchRules.Weight(turn.Tables, kind)),
        };
        turn.Save(work);
        turn.Touch(mine.Id);
        turn.Schedule(DoneEvent, march.Id, work.EndTime);
        Marches.Stop(turn, march, MarchCommandStatus.KMarchCommandStatusCollect, mine);
    }

    /// <summary>After a fight fewer may be left to carry the load. What is gathered they keep.</summary>
    public static void Reckon(Turn turn, March march)
    {
        if (turn.Find<Gatherer>(march.Id) is not { } work)
            return;

        var weight = MarchRules.Weight(turn.Tables, DepositOf(turn, turn.Find<Entity>(work.MineId)!).Kind);
        work.Most = Math.Min(work.Most, Math.Max(work.GatheredAt(turn.Now), march.FreeLoad(turn, march.Soldiers) / weight));
        turn.Save(work);
        turn.Touch(work.MineId);
        turn.Schedule(DoneEvent, march.Id, work.EndTime);
    }

    /// <summary>Whoever is at work goes on at the new pace.</summary>
    [BonusesChanged]
    public static void ChangePace(Turn turn, Player player)
    {
        foreach (var march in Marches.Of(turn, player))
        {
            var work = turn.Find<Gatherer>(march.Id);
            var pace = work == null ? 0 : PaceOf(turn, march, turn.Find<Entity>(work.MineId)!);
            if (work == null || work.UnitsAnHour == pace)
                continue;

            (work.Before, work.SecondsBefore) = (work.GatheredAt(turn.Now), work.SecondsBefore + turn.Now - work.StartTime);
            (work.StartTime, work.UnitsAnHour) = (turn.Now, pace);
            turn.Save(work);
            turn.Touch(work.MineId);
            turn.Schedule(DoneEvent, march.Id, work.EndTime);
        }
    }

    public override void End(Turn turn, March march)
    {
        if (turn.Find<Gatherer>(march.Id) is not { } work)
            return;

        var (mine, gathered) = (turn.Find<Entity>(work.MineId)!, work.GatheredAt(turn.Now));
        turn.Cancel(DoneEvent, march.Id);
        turn.Drop(work);
        turn.Touch(mine.Id);
        if (gathered == 0)
            return;

        march.Load.CollectRes.Add(new CollectResource
        {
            CollectId = (uint)mine.ConfigId,
            EntityType = mine.Type,
            Pos = mine.Place.ToWire(),
            CollectTime = work.SecondsBefore + turn.Now - work.StartTime,
            Res = Goods.Of(March.Resources[DepositOf(turn, mine).Kind - 1], gathered).ToSet().Res[0],
        });
        Take(turn, mine, gathered);
    }

    /// <summary>A mine takes one march, and an alliance's resource centre one of each member.</summary>
    private static ErrorCode? Forbids(Turn turn, Player player, Entity mine) => turn.Find<Stronghold>(mine.Id) switch
    {
        null when mine.Type != EntityType.KEntityTypeCollect => ErrorCode.KEcmapMarchInvalidTarget,
        null when WorksIn(turn, mine).Count > 0 => ErrorCode.KEcmapPosAlreadyHold,
        null => IsOpen(turn, player, Mines.RowOf(turn, mine)) ? null : ErrorCode.KEctechnologyRequestScienceLimit,
        var centre when !centre.IsOpenToGatherers || centre.AllianceId != player.AllianceId => ErrorCode.KEcmapMarchInvalidTarget,
        var centre when centre.IsClosedTo(turn, player) => ErrorCode.KEccityLowCastleLevel,
        _ => WorksIn(turn, mine).Exists(work => turn.Find<March>(work.Id)!.PlayerId == player.Id) ? ErrorCode.KEcmapReenforceRepeat : null,
    };

    private static (int Kind, long UnitsAnHour, long Amount) DepositOf(Turn turn, Entity mine) =>
        turn.Find<Stronghold>(mine.Id) is { } centre
        ? (centre.Row(turn).gatherType, centre.Row(turn).collectSpeed, centre.Amount)
        : (Mines.RowOf(turn, mine).type, Mines.RowOf(turn, mine).collectSpeed, Wild.Of(turn, mine).Amount);

    private static long PaceOf(Turn turn, March march, Entity mine)
    {
        var ((kind, speed, _), leaders) = (DepositOf(turn, mine), march.Leaders(turn));
        return speed * (1000 + leaders[KExtendAttrkIncRateCollectFood + (kind - 1)] + leaders[KExtendAttrkIncRateCollectResource]) / 1000;
    }

    /// <summary>What is empty goes.</summary>
    private static void Take(Turn turn, Entity mine, long amount)
    {
        if (turn.Find<Stronghold>(mine.Id) is { } centre)
        {
            centre.Amount -= amount;
            turn.Save(centre);
            if (centre.Amount == 0)
                Construction.Remove(turn, centre, null);

            return;
        }

        var wild = Wild.Of(turn, mine);
        wild.Amount -= amount;
        turn.Save(wild);
        if (wild.Amount == 0)
            Wilds.Remove(turn, mine);
    }

    private static List<Gatherer> WorksIn(Turn turn, Entity mine) =>
        turn.Query<Gatherer>("select * from gatherers where MineId = ? order by StartTime, Id", mine.Id);
}
