/*
 * Answers the requests of members about their alliance's buildings. Check and Construct share
 * RequireType, which judges the alliance and the type, and RequirePlace, which judges the spot;
 * Construct then pays, founds the building and sends a march to it. PutOutFire and PullDown go
 * through Own, which ties the building to the player's alliance and his rights. A failed rule ends
 * the request with a Refusal, so the checks come before anything is paid or changed.
 */
using static Protomsg.EntityType;
using static Protomsg.GuildCurrencyType;

namespace Server;

/// <summary>What members may found and where, putting out fires, pulling down, and the list of it all.</summary>
internal static class StrongholdHandlers
{
    private const int FlagType = 3, RowsOfAType = 10_000;

    public static long FlagLimit(Turn turn, Alliance alliance) =>
        turn.Tables.Get<AllianceBuildingTypeDefine>(FlagType)
            .countDefault + Studies.Bonus(turn, alliance, PlayerExtendAttribute.KExtendGuildAttrFlagCount);

    /// <summary>
    /// A dry run of Construct's rules on type and place: it neither takes the price nor founds
    /// anything. The reply only echoes the request, and a broken rule comes back as a refusal.
    /// </summary>
    [Handler]
    public static void Check(Turn turn, MsgCL2GSCheckGuildBuildCreateRequest request, MsgCL2GSCheckGuildBuildCreateReply reply)
    {
        (reply.Type, reply.Pos) = (request.Type, request.Pos ?? new());
        RequirePlace(turn, RequireType(turn, (int)request.Type), Land.Inside(request.Pos));
    }

    /// <summary>A march that is out, or a new one, goes to build it.</summary>
    [Handler]
    public static void Construct(Turn turn, MsgCL2GSConstructGuildBuildingRequest request, MsgGS2CLConstructGuildBuildingReply reply)
    {
        var (row, place, player) = (RequireType(turn, request.ConfigId), Land.Inside(request.Position), turn.Player);
        RequirePlace(turn, row, place);
        // Has to come before Found, since the price of a flag depends on how many the alliance
        // has, and the new one would count itself.
        var price = PriceOf(turn, Alliances.Require(turn, player), row);
        Depot.Pay(turn, player, price, GuildActionType.KGuildActionTypeBuild, row.id);
        var building = Construction.Found(turn, player.AllianceId, row, place);
        building.FounderId = player.Id;
        building.Price = new Goods(price.Select(part => new Good(GoodKind.Currency, part.Id, part.Count))).ToBytes();
        turn.Save(building);
        // Index 0 asks for a new march from the army data; another index picks one that is out.
        var march = request.MarchIndex == 0
            ? MarchHandlers.Muster(turn, request.ArmyData, []) : MarchHandlers.Obedient(turn, request.MarchIndex);
        // The march joins the site as a reinforcement under the building's id, so the building
        // must have been founded by now.
        Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetJoinReenforce, building.Id);
        reply.BuildId = (ulong)building.Id;
    }

    [Handler]
    public static void PutOutFire(Turn turn, MsgCL2GSOutfireRequest request, MsgGS2CLOutfireReply reply)
    {
        // Anybody may spend gems of his own.
        var building = Own(turn, reply.EntityId = request.EntityId, request.Outfire == OutfireType.KOutfireTypeIntegral ? GuildRoot.outfire : null);
        var row = building.Row(turn);
        Refusal.Unless(building.Status == MapBuildingStatus.KMapBuildingStatusBurn, ErrorCode.KEccityWallFireAlreadyPutOut);
        // With a fire put out at 1,000 and an outfire_cd of 600, the next attempt is accepted from
        // 1,600 on. Neither way of paying gets round this wait.
        Refusal.Unless(turn.Now >= building.PutOutAt + row.outfire_cd, ErrorCode.KEcguildBuildingOutfireCd);
        if (request.Outfire == OutfireType.KOutfireTypeIntegral)
            Depot.Pay(turn, turn.Player, [new((int)KGuildCurrencyTypeGuildPoint, row.outfire_integral)],
                GuildActionType.KGuildActionTypeOutfire, row.id);
        else
            turn.Pay(turn.Player, Goods.Gems(row.outfire_diamond));

        building.PutOutAt = turn.Now;
        Construction.Mend(turn, building);
    }

    [Handler]
    public static void PullDown(Turn turn, MsgCL2GSGuildBuildingRemoveRequest request, MsgGS2CLGuildBuildingRemoveReply reply)
    {
        var building = Own(turn, reply.EntityId = request.EntityId, GuildRoot.removeBuild);
        // The building must not be in a battle, but its status does not matter: an unfinished or a
        // burning one can be pulled down too.
        Refusal.Unless(building.Entity(turn).BattleId == 0, ErrorCode.KEcguildBuildingStatus);
        Construction.Remove(turn, building, MailType.KMailGuildBuildingRemove, turn.Player);
    }

    [Handler]
    public static void List(Turn turn, MsgCL2GSGuildBuildingListRequest request, MsgGS2CLGuildBuildingListReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player);
        var buildings = Stronghold.Of(turn, alliance.Id);
        // The limit for fortresses is the number of fortress rows, because RequireType allows one
        // of each type. Flags and fortresses are counted with those still being built.
        reply.Info = new QueryGuildBuildingListInfo
        {
            Buildings = { buildings.Select(building => EntryOf(turn, building)) },
            FlagCount = (uint)buildings.Count(building => building.Kind == KEntityTypeGuildFlag),
            FlagCountLimit = (uint)FlagLimit(turn, alliance),
            FortCount = (uint)buildings.Count(building => building.Kind == KEntityTypeGuildFort),
            FortCountLimit = (uint)turn.Tables.All<AllianceBuildingTypeDefine>()
                .Count(row => row.kentity_type == (int)KEntityTypeGuildFort),
            Resources = { ResourcePoints.Of(turn, alliance).CountBy(point => point.Row.id)
                .Select(kind => new GuildResourceData { ConfigId = (uint)kind.Key, Count = (uint)kind.Value }) },
        };
        // Only a preview of what Collect would bring: nothing is granted or reset here.
        reply.GetResourceDotTime = ResourcePoints.LastShareTime(turn, turn.Player);
        reply.ResourceAward.Add(ResourcePoints.ShareOf(turn, turn.Player)
            .Entries.Select(good => new ResourceDotAward { Type = (CurrencyType)good.Id, Value = (uint)good.Count }));
    }

    /// <summary>
    /// An unknown id and another alliance's building get the same refusal. Without a right,
    /// membership of the alliance is enough.
    /// </summary>
    private static Stronghold Own(Turn turn, ulong id, GuildRoot? right) =>
        turn.Find<Stronghold>((long)id) is { } building && building.AllianceId == Alliances.Require(turn, turn.Player, right).Id
            ? building
            : throw new Refusal(ErrorCode.KEcguildBuildingGuildId);

    private static AllianceBuildingTypeDefine RequireType(Turn turn, int type)
    {
        var row = turn.Tables.Find<AllianceBuildingTypeDefine>(type);
        // Refuses an unknown type and also a row without construction points, which cannot be
        // built by members.
        Refusal.Unless(row is { construction_value: > 0 }, ErrorCode.KEcguildBuildingEntityType);
        var alliance = Alliances.Require(turn, turn.Player, type == FlagType ? GuildRoot.createFlag : GuildRoot.createBuild);
        var (built, members) = (Stronghold.Of(turn, alliance.Id), Alliances.MembersOf(turn, alliance));
        // Unfinished flags count as well, both towards preNum1 and against the limit. The building
        // named by preBuilding1, in contrast, has to be finished.
        var flags = built.Count(building => building.Type == FlagType);
        Refusal.Unless(members.Count >= row.member_num, ErrorCode.KEcguildBuildingMemberNumLimit);
        Refusal.Unless(members.Sum(member => member.Power) >= row.power, ErrorCode.KEcguildBuildingPowerLimit);
        Refusal.Unless(flags >= row.preNum1, ErrorCode.KEcguildBuildingFlagNumLimit);
        Refusal.Unless(row.preBuilding1 < 1
            || built.Exists(building => building.Type == row.preBuilding1 && building.IsFinished), ErrorCode.KEcguildBuildingPreCondition);
        // Flags go up to their limit, a fortress may stand once for each type, and an alliance may
        // have one resource centre in all, whatever its type.
        var hasRoom = (EntityType)row.kentity_type switch
        {
            KEntityTypeGuildFlag => flags < FlagLimit(turn, alliance),
            KEntityTypeGuildFort => built.TrueForAll(building => building.Type != type),
            _ => built.TrueForAll(building => building.Kind != KEntityTypeGuildCollect),
        };
        Refusal.Unless(hasRoom, ErrorCode.KEcguildBuildingNum);
        Refusal.Unless(row.kentity_type != (int)KEntityTypeGuildCollect || Building.TownHallLevel(turn.Db,
            turn.Player.Id) >= turn.Tables.Config.allianceResourcePointReqLevel, ErrorCode.KEccityLowCastleLevel);
        return row;
    }

    private static void RequirePlace(Turn turn, AllianceBuildingTypeDefine row, MapPoint place)
    {
        var (player, kind) = (turn.Player, (EntityType)row.kentity_type);
        var plot = Plot.Around(place, Territory.SizeOf(turn, kind));
        Refusal.Unless(Fog.IsOpen(turn, player, place), ErrorCode.KEcmapMoveCastleFogAreaLimit);
        // Land that another alliance has claimed is refused even if it is not in force, as only
        // the holder is compared.
        Refusal.Unless(!Territory.IsForeignLand(turn, player, place), ErrorCode.KEcguildBuildingBadArea);
        Footprints.RequireRoom(turn, place, Footprints.RadiusOf(turn, new Entity { Type = kind }));
        // A resource centre needs active land of its own alliance. A fortress or a flag needs just
        // one free cell in its square, since Claim takes what is free and leaves the rest.
        if (kind == KEntityTypeGuildCollect)
            Refusal.Unless(Territory.IsOwnLand(turn, player, place), ErrorCode.KEcguildCollectNeedTerritory);
        else
            Refusal.Unless(Territory.FreeCells(turn, plot).Count > 0, ErrorCode.KEcguildBuildingTooClose);

        // A flag has to share an edge with land in force, while a fortress may start apart from
        // it. Two squares of size 3 touch if their middles are 3 columns apart in the same row; at
        // 4 columns there is a gap, and at 3 columns and 3 rows only the corners meet.
        Refusal.Unless(kind != KEntityTypeGuildFlag
            || Territory.ActivePlots(turn, player.AllianceId).Any(plot.Touches), ErrorCode.KEcguildBuildingNotNeighbor);
    }

    /// <summary>Each flag costs more than the last.</summary>
    private static List<Amount> PriceOf(Turn turn, Alliance alliance, AllianceBuildingTypeDefine type)
    {
        // Rows are found by type and number: with four flags standing or being built, the next is
        // number 5 and its row 3 × 10,000 + 5 = 30,005. Other types use number 1. Where the table
        // has no row, the flag is refused, even below FlagLimit.
        var number = 1 + (type.id == FlagType ? Stronghold.CountOf(turn, alliance.Id, KEntityTypeGuildFlag) : 0);
        var row = turn.Tables.Find<AllianceBuildingDataDefine>((type.id * RowsOfAType) + number)
            ?? throw new Refusal(ErrorCode.KEcguildBuildingNum);
        var discount = Studies.Bonus(turn, alliance, PlayerExtendAttribute.KExtendGuildAttrDecRateBuildCostResoucre);
        return AllianceRules.BuildingPrice(row, discount);
    }

    private static GuildBuildingListData EntryOf(Turn turn, Stronghold building)
    {
        // Most values are those that the map shows, taken from ToData. IsReinforce is not: there
        // it means that an army is inside, here that no room is left.
        var (data, entity) = (building.ToData(turn), building.Entity(turn));
        var hasSpace = Hosts.RoomIn(turn, entity) > 0;
        return new GuildBuildingListData
        {
            EntityId = (ulong)building.Id,
            ConfigId = (uint)building.Type,
            Position = entity.Place.ToWire(),
            HasSpace = hasSpace,
            GuildId = data.GuildId,
            BuildingStatus = data.BuildingStatus,
            Active = data.Active,
            Hp = data.Hp,
            DurableLimit = data.DurableLimit,
            BurnSpeed = data.BurnSpeed,
            ConstructionValue = data.ConstructionValue,
            BuildBeginTime = data.BuildBeginTime,
            BuildEndTime = data.BuildEndTime,
            ConstructTime = data.ConstructTime,

            // A client offers to send an army to the site unless this is set.
            IsReinforce = !hasSpace,
        };
    }
}
