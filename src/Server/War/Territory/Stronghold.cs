using SQLite;
using static Protomsg.EntityPropertyType;
using static Protomsg.MapBuildingStatus;

namespace Server;

/// <summary>
/// A fortress, a flag or a resource centre of an alliance, under its entity's id. It changes at a steady rate from a start.
/// </summary>
[Table("strongholds")]
internal sealed class Stronghold : KeyedRow
{
    private const int GemCentre = 11;

    [Indexed]
    public long AllianceId { get; set; }

    /// <summary>A row of <see cref="AllianceBuildingTypeDefine"/>, and the type of entity that it makes.</summary>
    public int Type { get; set; }

    public EntityType Kind { get; set; }

    /// <summary>The cell in which it stands.</summary>
    public int Column { get; set; }

    public int Line { get; set; }
    public MapBuildingStatus Status { get; set; }

    /// <summary>It is finished, and its land is joined to a fortress's or a holy place's.</summary>
    public bool IsActive { get; set; }

    public long FoundedAt { get; set; }

    /// <summary>Who has founded it, and the <see cref="Goods"/> that the alliance has paid; nobody and nothing for a gift.</summary>
    public long FounderId { get; set; }

    public byte[]? Price { get; set; }
    public long PutOutAt { get; set; }

    /// <summary>Of the present building, burning or repair; the end is 0 while nobody builds.</summary>
    public long PhaseStart { get; set; }

    public long PhaseEnd { get; set; }

    /// <summary>At the start of the phase: the points that have been built, or else the durability.</summary>
    public double Value { get; set; }

    /// <summary>What each second adds to that.</summary>
    public double Rate { get; set; }

    /// <summary>The name of the alliance that has beaten its defenders last.</summary>
    public string? BeatenBy { get; set; }

    /// <summary>What a resource centre still holds.</summary>
    public long Amount { get; set; }

    public bool IsFinished => Status != KMapBuildingStatusBuild;

    public bool IsOpenToGatherers => Kind == EntityType.KEntityTypeGuildCollect && IsFinished;

    /// <summary>Small cities have no part in a resource centre, unless it has gems.</summary>
    public bool IsClosedTo(Turn turn, Player player) => Kind == EntityType.KEntityTypeGuildCollect && Type != GemCentre
        && Building.TownHallLevel(turn.Db, player.Id) < turn.Tables.Config.allianceResourcePointReqLevel;

    public static List<Stronghold> Of(Turn turn, long allianceId) =>
        turn.Db.QueryScalars<long>("select Id from strongholds where AllianceId = ? order by Id", allianceId)
            .ConvertAll(id => turn.Find<Stronghold>(id)!);

    public static int CountOf(Turn turn, long allianceId, EntityType kind) =>
        turn.Db.ExecuteScalar<int>("select count(*) from strongholds where AllianceId = ? and Kind = ?", allianceId, kind);

    [Components(EntityType.KEntityTypeGuildFort), Components(EntityType.KEntityTypeGuildFlag),
        Components(EntityType.KEntityTypeGuildCollect)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        var building = turn.Find<Stronghold>(entity.Id)!;
        var cells = Territory.CellsOf(turn, building).Select(cell => new vector2d { X = cell.Column, Y = cell.Row });
        yield return Alliances.OwnerData(turn.Find<Alliance>(building.AllianceId)).As(KEntityPropertyTypeOwner);
        yield return building.ToData(turn).As(KEntityPropertyTypeGuildBuilding);
        yield return Hosts.ArmyOf(turn, entity).As(KEntityPropertyTypeArmy);
        yield return new AttackTargetData().As(KEntityPropertyTypeAttackTarget);
        yield return new BattleStatusData().As(KEntityPropertyTypeBattleStatus);
        yield return new GuildManorData { Position = { cells } }.As(KEntityPropertyTypeGuildManor);
        if (building.Kind == EntityType.KEntityTypeGuildCollect)
            yield return Gathering.DescribeCentre(turn, entity, building).As(KEntityPropertyTypeGuildCollect);
    }

    public AllianceBuildingTypeDefine Row(Turn turn) => turn.Tables.Get<AllianceBuildingTypeDefine>(Type);

    public Entity Entity(Turn turn) => turn.Find<Entity>(Id)!;

    public long Durability(Turn turn) =>
        AllianceRules.Raise(Row(turn).hp,
            Studies.Bonus(turn, turn.Find<Alliance>(AllianceId)!, PlayerExtendAttribute.KExtendGuildAttrIncRateBuildDurable));

    public double ValueAt(long time) => Value + (Rate * (time - PhaseStart));

    public GuildBuildingData ToData(Turn turn) => new()
    {
        BuildingStatus = Status == KMapBuildingStatusNormal && Entity(turn).BattleId != 0 ? KMapBuildingStatusBattle : Status,
        GuildId = (ulong)AllianceId,
        GuildIcon = turn.Find<Alliance>(AllianceId)!.Flag,
        Active = IsActive || !IsFinished ? MapBuildingActive.KMapBuildingActive : MapBuildingActive.KMapBuildingActiveNot,
        BuildBeginTime = (ulong)PhaseStart,
        BuildEndTime = (ulong)PhaseEnd,
        ConstructTime = (ulong)FoundedAt,
        ConstructionValue = IsFinished ? Row(turn).construction_value : (int)Value,
        Hp = Status is KMapBuildingStatusBurn or KMapBuildingStatusRepair ? (int)Value : (int)Durability(turn),
        DurableLimit = (uint)Durability(turn),
        BurnSpeed = Status == KMapBuildingStatusBurn ? (uint)Math.Round(-100 * Rate) : 0,
        LastOutfireTime = (ulong)PutOutAt,
        IsReinforce = Hosts.Inside(turn, Entity(turn)).Count > 0,
    };
}
