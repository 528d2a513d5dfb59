using SQLite;
using static Protomsg.EntityType;

namespace Server;

/// <summary>A village or a cave in which a player has been.</summary>
[Table("visits")]
internal sealed class Visit : PlayerRow
{
    public long LandmarkId { get; set; }
}

/// <summary>What lifting the fog reveals, and what villages and caves give a player once.</summary>
internal static class Discoveries
{
    public const long FirstCave = 50_000, FirstVillage = 55_000;

    private const int IdsOfAKind = 5000;

    /// <summary>A bit for each id of caves or of villages; a client never lengthens the list.</summary>
    public static ulong[] VisitedBits(Turn turn, Player player, long firstId)
    {
        var words = new ulong[(IdsOfAKind + 63) / 64];
        foreach (var bit in turn.RowsOf<Visit>(player).Select(visit => visit.LandmarkId - firstId)
            .Where(bit => bit is >= 0 and < IdsOfAKind))
            words[bit / 64] |= 1ul << (int)(bit % 64);

        return words;
    }

    public static bool HasVisited(Turn turn, Player player, Entity landmark) =>
        turn.RowsOf<Visit>(player).Exists(visit => visit.LandmarkId == landmark.Id);

    /// <summary>Opens the block of that side which holds a tile, and mails what has come to light.</summary>
    /// <returns>Whether any of it was fogged.</returns>
    public static bool ClearBlock(Turn turn, Player player, int tile, int side)
    {
        var opened = Fog.Open(turn, player, Fog.BlockOf(tile, side), isUnreachable: Guide.IsFirstFog(turn, player)).ToHashSet();
        if (opened.Count == 0)
            return false;

        turn.Raise(player, new Deed(DeedKind.ClearedFog, opened.Count));
        var (low, high) = (opened.Min(each => Fog.MiddleOf(each).X) - Fog.TileSize,
            opened.Max(each => Fog.MiddleOf(each).X) + Fog.TileSize);
        foreach (var found in turn.Query<Entity>("select * from entities where MinX between ? and ? and +Id < ? order by Id", low, high,
            Kingdom.FirstEntityId))
        {
            if (opened.Contains(Fog.TileAt(found.Place)) && MailOf(found.Type) is { } mail)
                Post.Send(turn, player, mail,
                    new ScoutFindContent { EntityId = (ulong)found.Id, EntityType = found.Type, Position = found.Place.ToWire() });
        }

        return true;
    }

    /// <summary>The first look at a pass or holy place from its report lifts the fog around it.</summary>
    public static void Survey(Turn turn, Player player, MailInfo report)
    {
        const int Reach = 2;
        if (report.Content.TryUnpack<ScoutFindContent>(out var found)
            && turn.Db.Find<Entity>((long)found.EntityId) is { Type: EntityType.KEntityTypeTemple or EntityType.KEntityTypePass } landmark)
            Fog.Open(turn, player, Fog.Around(landmark.Place, Reach));
    }

    /// <summary>Of two scouts in one cave, the second finds it empty.</summary>
    public static void ExploreCave(Turn turn, Player player, Entity cave)
    {
        var report = new VisitCaveContent { Position = cave.Place.ToWire() };
        if (HasVisited(turn, player, cave))
        {
            Post.Send(turn, player, MailType.KMailVisitCaveFail, report);
            return;
        }

        Note(turn, player, cave);
        turn.Push(player, new MsgGS2CLVisitCaveNotice { EntityId = (ulong)cave.Id });
        Post.Send(turn, player, MailType.KMailVisitCaveSuccess, report,
            turn.Draw(turn.Tables.Get<ResourceGatherTypeDefine>(cave.ConfigId).drop_id).Merged());
    }

    [Handler]
    public static void VisitVillage(Turn turn, MsgCL2GSVisitVillageRequest request, MsgGS2CLVisitVillageReply reply)
    {
        reply.EntityId = request.EntityId;
        var (player, village) = (turn.Player, turn.Find<Entity>((long)request.EntityId));
        Refusal.Unless(village?.Type == KEntityTypeVillage && Fog.IsInSight(turn, player, village.Place), ErrorCode.KEcmapNotFoundEntity);
        Refusal.Unless(!HasVisited(turn, player, village), ErrorCode.KEcmapDoneVisitVillage);

        var hall = Building.TownHallLevel(turn.Db, player.Id);
        var rows = turn.Tables.All<VillageRewardDataDefine>().Where(row => row.reqLevel <= hall).ToList();
        var ticket = turn.Dice.Next(rows.Sum(row => row.chance));
        var gift = rows.Find(row => (ticket -= row.chance) < 0)!;
        (reply.RewardId, reply.Reward) =
            ((uint)gift.ID, turn.Grant(player, new Goods([new Good((GoodKind)gift.type, gift.typeData, gift.typeNum)])).ToSet());
        Note(turn, player, village);
    }

    /// <summary>The argument is the tile whose block is to open.</summary>
    [ItemEffect(ItemType.KItemTypeFunction, (int)ItemFunctionSubType.KItemSubTypeClearFog)]
    public static Goods UseMap(Turn turn, ItemUse use)
    {
        Refusal.Unless(use is { Count: 1, Arguments: [< Fog.TileCount] }, ErrorCode.KEcgeneralInvalidParameter);
        Refusal.Unless(ClearBlock(turn, use.Player, (int)use.Arguments[0], use.Item.data1[0]), ErrorCode.KEcscoutAlreadyClear);
        return Goods.None;
    }

    /// <summary>A map is worth what a cave is, once there is no fog left to use it on.</summary>
    [Handler]
    public static void ExchangeMap(Turn turn, MsgCL2GSExchangeClearFogItemRequest request, MsgCL2GSExchangeClearFogItemReply reply)
    {
        var item = turn.Tables.Find<ItemDefine>((int)request.Id);
        Refusal.Unless(item is { type: (int)ItemType.KItemTypeFunction, subType: (int)ItemFunctionSubType.KItemSubTypeClearFog },
            ErrorCode.KEcitemUnknown);
        Refusal.Unless(Fog.Of(turn, turn.Player).IsAllClear, ErrorCode.KEcscoutNotAllClear);
        turn.Pay(turn.Player, Goods.Item(item.item_id));
        var cave = turn.Tables.Get<ResourceGatherTypeDefine>(turn.Tables.All<CaveDefine>()[0].type);
        reply.Reward = turn.Grant(turn.Player, turn.Draw(cave.drop_id).Merged()).ToSet();
    }

    private static void Note(Turn turn, Player player, Entity landmark)
    {
        turn.Save(new Visit { PlayerId = player.Id, LandmarkId = landmark.Id });
        turn.Raise(player, new Deed(DeedKind.Visited, Subject: (long)landmark.Type));
    }

    private static MailType? MailOf(EntityType type) => type switch
    {
        KEntityTypeVillage => MailType.KScoutFindVillageEmail,
        KEntityTypeCave => MailType.KScoutFindCaveEmail,
        KEntityTypePass => MailType.KScoutFindPassEmail,
        KEntityTypeTemple => MailType.KScoutFindTempleEmail,
        _ => null,
    };
}
