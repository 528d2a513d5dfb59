/*
 * Moves a player's city to a chosen or random place, and suggests or provides a way to move. Move
 * picks the charter for the request's type, refuses while something of the player's on the map
 * hinders it, settles the place, and only then takes payment and moves the castle. Chosen tests a
 * place that the client names, while Anywhere searches for one. FindEmpty only proposes a place
 * near the alliance's leader, and HelpAway serves cities on land that no way leads to.
 */
using static Protomsg.EntityType;
using static Protomsg.MoveCastleType;

namespace Server;

/// <summary>Moves a city at its player's wish, by the same rules of placement that the client shows.</summary>
internal static class Relocation
{
    private const long RandomReach = 900_000, RandomApart = 24_000;
    private const MailType NoWayLeadsHere = MailType.KMailNoobMail3;

    [Handler]
    public static void Move(Turn turn, MsgCL2GSMoveCastleRequest request, MsgGS2CLMoveCastleReply reply)
    {
        var (player, config) = (turn.Player, turn.Tables.Config);
        // The type decides which charter is due; a type not listed is refused before anything else
        // is looked at.
        var item = turn.Tables.Get<ItemDefine>(request.Type switch
        {
            KMoveCastleTypeNewPlayer => config.cityRemoveItem1,
            KMoveCastleTypeDomain => config.cityRemoveItem3,
            KMoveCastleTypePosition => config.cityRemoveItem2,
            KMoveCastleTypeRandom => config.cityRemoveItem4,
            _ => throw new Refusal(ErrorCode.KEcgeneralInvalidParameter),
        });
        // Hindrance gives a nullable code, so FirstOrDefault yields null when nothing stands in
        // the way, and otherwise the first reason found.
        if (MapViews.OwnedBy(turn, player).Select(entity => Hindrance(turn, entity)).FirstOrDefault(code => code != null) is { } hindrance)
            throw new Refusal(hindrance);

        // A random move ignores the requested position. Either way the place is settled before
        // payment, so a refusal here costs nothing.
        var place = request.Type == KMoveCastleTypeRandom
            ? Anywhere(turn, player) ?? throw new Refusal(ErrorCode.KEcmapNotFoundEmptyPos) : Chosen(turn, player, request.Type, Land.Inside(request.Position));
        // A charter with a gem price of 0 is not for sale, so the item itself is taken even if the
        // client did not ask to use it; otherwise the move would be free.
        turn.Pay(player, request.UseItem || item.price_gem == 0 ? Goods.Item(item.item_id) : Goods.Gems(item.price_gem));
        Castles.Move(turn, player, place);
        turn.Raise(player, new Deed(DeedKind.MovedCity, Subject: (long)request.Type));
        reply.Position = place.ToWire();
    }

    /// <summary>Where the guide proposes to move the city: near the alliance's leader, and out of the fog.</summary>
    [Handler]
    public static void FindEmpty(Turn turn, MsgCL2GSEmptyPosRequest request, MsgGS2CLEmptyPosReply reply)
    {
        const int Sight = 2;
        var (leader, fog) = (turn.PlayerOf(Alliances.Require(turn, turn.Player).LeaderId), Fog.Of(turn, turn.Player));
        var ground = new FreeGround(turn, turn.Dice, Castles.Of(turn, leader).Place, HomeGround.Reach);
        // Looks first close to the leader and only where the player's fog is open, then as far as
        // HomeGround.Reach whatever the fog.
        var found = ground.Take(2 * HomeGround.Near, FreeGround.FromCity, place => fog.IsOpen(Fog.TileAt(place)))
            ?? ground.Take(HomeGround.Reach, FreeGround.FromCity);
        // Finding no room is no error: the reply goes out without a position.
        if (found is not { } place)
            return;

        // The second search may end in fog, and Chosen refuses a fogged place, so the surroundings
        // are opened before the client can ask to move there.
        Fog.Open(turn, turn.Player, Fog.Around(place, Sight));
        reply.Pos = place.ToWire();
    }

    /// <summary>
    /// For a city from before land without a way was closed to cities: a computer lord leaves it, and a player gets the charter that he needs to.
    /// </summary>
    public static void HelpAway(Turn turn, Player lord)
    {
        var charter = turn.Tables.Config.cityRemoveItem2;
        if (!ComputerPlayers.Includes(turn, lord))
        {
            // A player who still holds such a charter gets neither mail nor another one, so
            // repeated calls do not pile them up.
            if (Bag.CountOf(turn, lord, charter) == 0)
                Post.Send(turn, lord, NoWayLeadsHere, new NormalMailContent(), turn.Grant(lord, Goods.Item(charter)), isDelivered: true);
        }
        else if (Anywhere(turn, lord) is { } place)
        {
            // Costs the computer lord nothing. If Anywhere finds no room, he stays where he is.
            Castles.Move(turn, lord, place);
        }
    }

    /// <summary>
    /// A castle hinders only while in battle, but a scout or transport that is out does so at any
    /// time. Whatever else the player owns on the map must have a March row; statuses not named
    /// here count as moving.
    /// </summary>
    private static ErrorCode? Hindrance(Turn turn, Entity own) => own.Type switch
    {
        KEntityTypeCastle => own.BattleId == 0 ? null : ErrorCode.KEcgeneralBattling,
        KEntityTypeScout => ErrorCode.KEcmapMoveCastleScoutLimit,
        KEntityTypeTransport => ErrorCode.KEcmapMoveCastleTransportLimit,
        _ => turn.Find<March>(own.Id)!.Status switch
        {
            MarchCommandStatus.KMarchCommandStatusStation => ErrorCode.KEcmapMoveCastleMarchStationLimit,
            MarchCommandStatus.KMarchCommandStatusCollect => ErrorCode.KEcmapMoveCastleMarchCollectLimit,
            MarchCommandStatus.KMarchCommandStatusReenforce => ErrorCode.KEcmapMoveCastleMarchGuildLimit,
            _ => ErrorCode.KEcmapMoveCastleMarchMovingLimit,
        },
    };

    /// <summary>
    /// Returns the place unchanged or refuses it. A random move does not come through here.
    /// </summary>
    private static MapPoint Chosen(Turn turn, Player player, MoveCastleType type, MapPoint place)
    {
        var (city, land) = (Castles.Of(turn, player), Land.Of(turn));
        Refusal.Unless(Fog.IsOpen(turn, player, place), ErrorCode.KEcmapMoveCastleFogAreaLimit);
        Refusal.Unless(!RelocationRules.StaysPut(city.Place, place), ErrorCode.KEcmapPosAlreadyHold);
        Footprints.RequireRoom(turn, place, Footprints.RadiusOf(turn, city), city.Id);

        // The new player's charter skips both tests of whose land it is, and is held to the birth
        // province further down instead.
        Refusal.Unless(type == KMoveCastleTypeNewPlayer || !Territory.IsForeignLand(turn, player, place),
            ErrorCode.KEcguildBuildingBadArea);

        // The alliance's land needs no way to it, whichever charter pays.
        if (type != KMoveCastleTypeNewPlayer && Territory.IsOwnLand(turn, player, place))
            return place;

        // The domain charter is good for the alliance's own land only, and such a place has
        // already been returned above.
        Refusal.Unless(type != KMoveCastleTypeDomain, ErrorCode.KEcmapInvalidPos);
        // What remains is the new player's charter, bound to the birth provinces, and the position
        // charter, bound to provinces open to the alliance from where the city stands now.
        Refusal.Unless(
            type == KMoveCastleTypeNewPlayer
                ? land.IsInBirthProvince(place)
                : HolyPlaces.ProvincesOpenTo(turn, player.AllianceId, city.Place).Contains(land.ProvinceAt(place)),
            ErrorCode.KEcmapStateNotConnected);
        return place;
    }

    /// <summary>Somewhere else in the same province, or in one that the player's passes lead to. Null for want of room.</summary>
    private static MapPoint? Anywhere(Turn turn, Player player)
    {
        var city = Castles.Of(turn, player).Place;
        var provinces = HolyPlaces.ProvincesOpenTo(turn, player.AllianceId, city);
        // The place must lie farther from the present city than HomeGround.Reach, off foreign land
        // and in an open province. Unlike Chosen, this test does not ask about fog.
        return new FreeGround(turn, turn.Dice, city, RandomReach)
            .Take(RandomReach, RandomApart, place => place.DistanceTo(city) > HomeGround.Reach
            && !Territory.IsForeignLand(turn, player, place) && provinces.Contains(Land.Of(turn).ProvinceAt(place)));
    }
}
