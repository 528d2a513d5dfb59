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

    public long StartTime { get; set; }
    public long UnitsAnHour { get; set; }

    /// <summary>What it can carry, or all that the mine holds.</summary>
    public long Most { get; set; }

    public long EndTime => StartTime + MarchRules.GatherSeconds(Most, UnitsAnHour);

    public long GatheredAt(long time) => Math.Min(Most, (time - StartTime) * UnitsAnHour / 3600);
}

/// <summary>Going to a mine, and working there until the march is laden or the mine is empty.</summary>
internal sealed class Gathering : Errand
{
    private const string DoneEvent = "gathered";

    public override MarchCommandTarget Kind => KMarchCommandTargetCollect;

    /// <summary>The march that works in a mine; null for a free one, and for anything else.</summary>
    public static Entity? GathererIn(Turn turn, Entity mine) => WorkIn(turn, mine) is { } work ? turn.Find<Entity>(work.Id) : null;

    [Due(DoneEvent)]
    public static void Done(Turn turn, long marchId) => Marches.Order(turn, turn.Find<March>(marchId)!, KMarchCommandTargetMoveBack);

    [Components(EntityType.KEntityTypeCollect, order: 1)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity mine)
    {
        if (WorkIn(turn, mine) is not { } work)
            return [new EntityOwnerData().As(KEntityPropertyTypeOwner)];

        var player = turn.PlayerOf(turn.Find<March>(work.Id)!.PlayerId);
        var data = new CollectData
        {
            RemainResourceCount = (uint)Wild.Of(turn, mine).Amount,
            MarchEntityId = (ulong)work.Id,
            PlayerId = (ulong)player.Id,
            StartTime = work.StartTime,
            EndTime = work.EndTime,
            Speed = (uint)work.UnitsAnHour,
            MaxCollectCount = (uint)work.Most,
        };
        return [Alliances.OwnerData(turn, player).As(KEntityPropertyTypeOwner), data.As(KEntityPropertyTypeCollect)];
    }

    /// <summary>Whether the player's research has opened this kind of mine.</summary>
    public static bool IsOpen(Turn turn, Player player, ResourceGatherTypeDefine row) =>
        row.scienceReq == 0 || Research.LevelOf(turn, player, row.scienceReq) >= row.scienceLevReq;

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        var mine = Target(turn, targetId);
        Refusal.Unless(mine.Type == EntityType.KEntityTypeCollect, ErrorCode.KEcmapMarchInvalidTarget);
        Refusal.Unless(WorkIn(turn, mine) == null, ErrorCode.KEcmapPosAlreadyHold);
        Refusal.Unless(IsOpen(turn, turn.PlayerOf(march.PlayerId), Mines.RowOf(turn, mine)), ErrorCode.KEcGeneralConditionsNotMet);
        Marches.SetOut(turn, march, Kind, Marches.WayTo(turn, march, mine.Place),
            Footprints.RimOf(turn, mine) + march.Army.Radius, mine.Id);
    }

    /// <summary>Of two who come to one mine, the second goes home.</summary>
    public override void Arrive(Turn turn, March march)
    {
        if (turn.Find<Entity>(march.Entity(turn).TargetId) is not { } mine || WorkIn(turn, mine) != null)
        {
            Marches.Order(turn, march, KMarchCommandTargetMoveBack);
            return;
        }

        var (row, leaders) = (Mines.RowOf(turn, mine), march.Leaders(turn));
        var bonus = leaders[KExtendAttrkIncRateCollectFood + (row.type - 1)] + leaders[KExtendAttrkIncRateCollectResource];
        var work = new Gatherer
        {
            Id = march.Id,
            MineId = mine.Id,
            StartTime = turn.Now,
            UnitsAnHour = row.collectSpeed * (1000 + bonus) / 1000,
            Most = Math.Min(Wild.Of(turn, mine).Amount, march.FreeLoad(turn, march.Soldiers) / MarchRules.Weight(turn.Tables, row.type)),
        };
        turn.Keep(work);
        turn.Touch(mine.Id);
        turn.Schedule(DoneEvent, march.Id, work.EndTime);
        Marches.Stop(turn, march, MarchCommandStatus.KMarchCommandStatusCollect, mine);
    }

    public override void End(Turn turn, March march)
    {
        if (turn.Find<Gatherer>(march.Id) is not { } work)
            return;

        var mine = turn.Find<Entity>(work.MineId)!;
        var (wild, gathered) = (Wild.Of(turn, mine), work.GatheredAt(turn.Now));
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
            CollectTime = turn.Now - work.StartTime,
            Res = Goods.Of(March.Resources[Mines.RowOf(turn, mine).type - 1], gathered).ToSet().Res[0],
        });
        wild.Amount -= gathered;
        turn.Db.Update(wild);
        if (wild.Amount == 0)
            Wilds.Remove(turn, mine);
    }

    private static Gatherer? WorkIn(Turn turn, Entity mine) =>
        turn.Db.FindWithQuery<Gatherer>("select * from gatherers where MineId = ?", mine.Id);
}
