using static Protomsg.EntityType;
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>
/// Whatever takes allied marches inside: a city, a building of the alliance, a holy place, a pass or a rally. Its guests fight with it.
/// </summary>
internal static class Hosts
{
    /// <summary>The marches that are inside or on their way. Those inside come first, and the first of them leads.</summary>
    public static List<March> Guests(Turn turn, Entity host) =>
    [
        .. turn.Db.QueryScalars<long>("select Id from entities where TargetId = ? and Type = ? and Errand in (?, ?)",
                host.Id, KEntityTypeMarch, KMarchCommandTargetJoinReenforce, KMarchCommandTargetJoinMarch)
            .Select(id => turn.Find<March>(id)!).Where(march => march.HostId == host.Id)
            .OrderBy(march => !march.IsInside).ThenBy(march => march.Seniority).ThenBy(march => march.Id),
    ];

    public static List<March> Inside(Turn turn, Entity host) => Guests(turn, host).FindAll(march => march.IsInside);

    /// <summary>0 for what belongs to no alliance.</summary>
    public static long AllianceOf(Turn turn, Entity entity) =>
        entity.OwnerId != 0 ? turn.PlayerOf(entity.OwnerId).AllianceId
        : turn.Find<Stronghold>(entity.Id)?.AllianceId ?? turn.Find<HolyPlace>(entity.Id)?.AllianceId ?? 0;

    public static long CapacityOf(Turn turn, Entity host) => host.Type switch
    {
        KEntityTypeCastle =>
            turn.Tables.Find<CityUnionLvDefine>(
            Building.LevelOf(turn, turn.PlayerOf(host.OwnerId), EnumCityBuildingType.AllianceCenter))?.reinforcement_capacity ?? 0,
        KEntityTypeGuildMarch => turn.Find<Rally>(host.Id)!.Capacity,
        KEntityTypeTemple or KEntityTypePass => HolyPlaces.RulesOf(turn, host).Capacity,
        _ => turn.Find<Stronghold>(host.Id)?.Row(turn).army_capacity ?? 0,
    };

    public static long RoomIn(Turn turn, Entity host) => CapacityOf(turn, host) - Guests(turn, host).Sum(march => march.Strength);

    /// <summary>Why an army of this player and size cannot go in; null if it can.</summary>
    public static ErrorCode? Forbids(Turn turn, Entity host, Player player, long soldiers)
    {
        var (capacity, isCity) = (CapacityOf(turn, host), host.Type == KEntityTypeCastle);
        return player.AllianceId == 0 || AllianceOf(turn, host) != player.AllianceId ? ErrorCode.KEcmapInvalidReenforceTarget
            : isCity && host.OwnerId == player.Id ? ErrorCode.KEcmapReenforceSelf
            : capacity == 0 ? (isCity ? ErrorCode.KEccastleReenforceWithoutUnionCenter : ErrorCode.KEcmapInvalidReenforceTarget)
            : turn.Find<Stronghold>(host.Id) is { IsOpenToGatherers: true } ? ErrorCode.KEcmapInvalidReenforceTarget
            : turn.Find<Stronghold>(host.Id)?.IsClosedTo(turn, player) == true ? ErrorCode.KEccityLowCastleLevel
            : turn.Find<Rally>(host.Id)?.Phase == GuildMarchStatus.KGuildMarchStatusWaitArrival ? ErrorCode.KEcguildGuildMarchAlreadyStart
            : host.OwnerId != 0 && Guests(turn, host).Exists(march => march.PlayerId == player.Id) ? ErrorCode.KEcmapReenforceRepeat
            : soldiers > RoomIn(turn, host) ? ErrorCode.KEcmapReenforceOverLimit
            : null;
    }

    /// <summary>Sends all guests home, those on their way too.</summary>
    public static void Empty(Turn turn, Entity host) => Guests(turn, host).ForEach(march => Marches.TurnBack(turn, march));

    /// <summary>The guests as a fighter under their leader; one without soldiers if nobody is inside.</summary>
    public static Fighter Muster(Turn turn, Entity host) => Inside(turn, host) is [var leader, ..]
        ? Enrol(turn, leader.Muster(turn), host)
        : new Fighter().With(new Contingent(host.Id, 0, 0, 0), []);

    /// <summary>Adds the guests whom the fighter lacks.</summary>
    public static Fighter Enrol(Turn turn, Fighter fighter, Entity host)
    {
        foreach (var march in fighter.IsMonster
            ? [] : Inside(turn, host).FindAll(guest => fighter.Armies.TrueForAll(army => army.EntityId != guest.Id)))
        {
            march.JoinFighter(turn, fighter);
            if (fighter.Samples.Count > 0)
                fighter.Changes.Add(new StrengthChange(turn.Now, march.PlayerId, march.Strength));
        }

        return fighter;
    }

    /// <summary>The guests take their losses. Those who have nobody left standing run home.</summary>
    public static void Release(Turn turn, Fighter fighter, Entity host)
    {
        var guests = fighter.Armies.Index().Select(each => (Number: each.Index, March: turn.Find<March>(each.Item.EntityId)))
            .Where(each => each.March != null).ToList();
        foreach (var (number, march) in guests)
        {
            // What it has built counts by the soldiers that it had.
            Construction.PayOff(turn, host, march!);
            march!.TakeLosses(turn, fighter, number);
        }

        foreach (var (_, march) in guests.Where(each => each.March!.Strength == 0))
            Marches.Order(turn, march!, KMarchCommandTargetForceMoveBack);

        if (guests.Count > 0)
            Tell(turn, host, new MsgGS2CLReenforceUpdateInfoNotice { Info = InfoOf(turn, host) });
    }

    /// <summary>All who are inside as one army, under the leader's heroes.</summary>
    public static ArmyData ArmyOf(Turn turn, Entity host)
    {
        var inside = Inside(turn, host);
        var soldiers = inside.SelectMany(march => march.Soldiers).GroupBy(kind => kind.Id)
            .Select(same => new Amount(same.Key, same.Sum(kind => kind.Count))).ToList();
        var leader = inside.FirstOrDefault()?.Army ?? new ArmyData();
        return new ArmyData
        {
            Hero1 = leader.Hero1,
            Hero1Level = leader.Hero1Level,
            Hero2 = leader.Hero2,
            Hero2Level = leader.Hero2Level,
            InitTroops = { soldiers.ToWire() },
            CurrentTroops = { soldiers.ToWire() },
            MaxTroopNum = uint.CreateSaturating(soldiers.Sum(kind => kind.Count)),
            MaxRage = Round.FullRage,
            Radius = (uint)Footprints.RadiusOf(turn, host),
        };
    }

    public static ReenforceInfo InfoOf(Turn turn, Entity host) => new()
    {
        EntityId = (ulong)host.Id,
        EntityType = host.Type,
        Capacity = (uint)CapacityOf(turn, host),
        LeaderEntityId = (ulong)(Inside(turn, host).FirstOrDefault()?.Id ?? 0),
        Reenforces = { Guests(turn, host).Concat(Gathering.MembersIn(turn, host)).Select(march => GuestData(turn, march)) },
    };

    public static ReenforceArmyData GuestData(Turn turn, March march)
    {
        var (entity, who) = (march.Entity(turn), Alliances.OwnerData(turn, turn.PlayerOf(march.PlayerId)));
        return new ReenforceArmyData
        {
            EntityId = (ulong)march.Id,
            Army = march.Army,
            PlayerId = who.PlayerId,
            PlayerName = who.PlayerName,
            Head = who.PlayerHead,
            GuildName = who.GuildName,
            Pos = entity.PlaceAt(turn).ToWire(),
            Speed = entity.Speed,
            ArrivedTime = march.IsInside ? march.ArrivedAt : 0,
            EstimateArrivedTime = march.IsInside ? march.ArrivedAt : entity.ArrivalTime,

            // In a rally this marks who has come after it set out.
            IsReinforce = turn.Find<Rally>(march.HostId) is not { } rally || entity.Errand == KMarchCommandTargetJoinReenforce,
        };
    }

    /// <summary>Its guests have changed: the alliance hears of it, and the host works with what it has now.</summary>
    public static void Tell(Turn turn, Entity host, Google.Protobuf.IMessage notice)
    {
        turn.Touch(host.Id);
        turn.PushToAlliance(AllianceOf(turn, host), notice);
        Rallies.OnGuestsChanged(turn, host);
        Construction.OnGuestsChanged(turn, host);
    }

    /// <summary>A member's armies leave the alliance's cities, buildings and rallies, and the allies leave the member's city.</summary>
    [LeavesAlliance]
    public static void OnLeaving(Turn turn, Player player)
    {
        Rallies.CallOffAllOf(turn, player);
        Empty(turn, Castles.Of(turn, player));
        foreach (var march in Marches.Of(turn, player)
            .Where(march => march.HostId != 0 || turn.Find<Stronghold>(march.Entity(turn).TargetId)?.AllianceId == player.AllianceId))
            Marches.TurnBack(turn, march);
    }
}
