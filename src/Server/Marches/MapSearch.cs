using static Protomsg.MapSearchType;

namespace Server;

/// <summary>Finds the nearest barbarians or mine of a level that the player has explored and can reach.</summary>
internal static class MapSearch
{
    [Handler]
    public static void Search(Turn turn, MsgCL2GSMapSearchRequest request, MsgGS2CLMapSearchReply reply)
    {
        const uint HeldToo = 2;
        (reply.SearchType, reply.SearchLevel, reply.SearchParam) = (request.SearchType, request.SearchLevel, request.SearchParam);
        var range = turn.Tables.Find<SearchDefine>((int)request.SearchType)?.range
            ?? throw new Refusal(ErrorCode.KEcmapUnknownMapSearchType);
        WildTiles.FillAround(turn, Castles.Of(turn, turn.Player).Place, range * 1000L);
        var level = (int)Math.Min(request.SearchLevel, 99);
        var found = request.SearchType == KMapSearchTypeBarbarians
            ? Band(turn, turn.Player, level, range * 1000L)
            : Mine(turn, turn.Player, (int)request.SearchType, level, range * 1000L, request.SearchParam == HeldToo);
        Refusal.Unless(found != null, ErrorCode.KEcmapMapSearchNone);
        if (found.Type == EntityType.KEntityTypeBarbarians)
            Barbarians.Rest(turn, found);

        (reply.EntityId, reply.Position) = ((ulong)found.Id, found.PlaceAt(turn).ToWire());
    }

    /// <summary>Of what grows on the land round the player's city.</summary>
    public static Entity? Nearest(Turn turn, Player player, long range, Func<Entity, bool> suits)
    {
        var city = Castles.Of(turn, player).Place;
        return Wilds.Around(turn, city, range).Where(suits).OrderBy(entity => entity.Place.DistanceTo(city))
            .FirstOrDefault(entity => IsAtHand(turn, player, entity.PlaceAt(turn)));
    }

    /// <summary>What the province has comes beside the city if none is at hand; only gems have to be found.</summary>
    private static Entity? Mine(Turn turn, Player player, int type, int level, long range, bool heldToo)
    {
        var (id, levels) = (Mines.RowId(type, level), MineRules.LevelsIn(Land.Of(turn).ZoneLevelAt(Castles.Of(turn, player).Place)));
        var found = Nearest(turn, player, range, mine => mine.Type == EntityType.KEntityTypeCollect && mine.ConfigId == id
            && (heldToo || !Wilds.IsBusy(turn, mine)));
        return found == null && type != Mines.Gems && level >= levels.Lowest && level <= levels.Highest
            && turn.Tables.Find<ResourceGatherTypeDefine>(id) is { } row && PlaceNear(turn, player) is { } place
            ? Mines.Add(turn, row, place) : found;
    }

    /// <summary>
    /// One to which nobody is on the way: who sends several marches finds one for each. The next level has to be beaten to get on, so a
    /// band of it comes if there is none.
    /// </summary>
    private static Entity? Band(Turn turn, Player player, int level, long range)
    {
        var row = turn.Tables.Find<WorldBarbarianDefine>(Barbarians.Bands + level) ?? throw new Refusal(ErrorCode.KEcmapMapSearchNone);
        Refusal.Unless(level <= Records.Of(turn, player).HighestMonster + 1, ErrorCode.KEcmapKillBarbariansLvNotEnough);
        return Nearest(turn, player, range, band => band.Type == EntityType.KEntityTypeBarbarians && band.ConfigId == row.id
            && !Wilds.IsBusy(turn, band))
            ?? (PlaceNear(turn, player) is { } place ? Barbarians.Add(turn, row, place) : null);
    }

    /// <summary>Free ground that the player can see and reach, as near to the city as there is room.</summary>
    public static MapPoint? PlaceNear(Turn turn, Player player)
    {
        var ground = new FreeGround(turn, turn.Dice, Castles.Of(turn, player).Place, HomeGround.Reach);
        return ground.Take(2 * HomeGround.Near, suits: place => IsAtHand(turn, player, place))
            ?? ground.Take(HomeGround.Reach, suits: place => IsAtHand(turn, player, place));
    }

    private static bool IsAtHand(Turn turn, Player player, MapPoint place) =>
        Fog.IsOpen(turn, player, place) && Ways.Find(turn, player, Castles.Of(turn, player).Place, place) != null;
}
