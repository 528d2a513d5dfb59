using Protomsg;
using static Protomsg.MoveCastleType;

namespace Client;

/// <summary>Whether the city may stand at a place, and by which kind of move. The server checks all of it again.</summary>
internal sealed class MoveCityRules(BlockedGround mask, float radius)
{
    public const int FogText = 770005, BlockedText = 770006, ForeignLandText = 770007, UnreachableText = 200032;

    /// <summary>The second and the third are crossed in the table.</summary>
    public static ItemDefine ItemOf(MoveCastleType type) => Data.Get<ItemDefine>(type switch
    {
        KMoveCastleTypeNewPlayer => Data.Config.cityRemoveItem1,
        KMoveCastleTypeDomain => Data.Config.cityRemoveItem3,
        KMoveCastleTypePosition => Data.Config.cityRemoveItem2,
        _ => Data.Config.cityRemoveItem4,
    });

    public static long Owned(MoveCastleType type) => Proxy<BagProxy>().GetItemNum(ItemOf(type).item_id);

    /// <param name="place">In client units.</param>
    /// <param name="hitsObject">Something on the map overlaps the city there.</param>
    /// <returns>The text that says why not, or 0; and the kind of move, also where only something stands in the way.</returns>
    public (int Refusal, MoveCastleType Type) CheckCanTeleport(Vector3 place, bool hitsObject)
    {
        var home = PosHelper.ServerUnitToClientUnit(Proxy<PlayerProxy>().CastlePos);
        if (Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Z))
            return (FogText, default);

        var onFreeGround = CheckBuildCanBuilded(home, place.X, place.Z);
        return hitsObject || StaysPut(place) || TerritoryProxy.IsPosInNoBuilding(place, radius, mask)
            ? (BlockedText, onFreeGround.Type)
            : onFreeGround;
    }

    /// <param name="place">In client units.</param>
    public static bool StaysPut(Vector3 place)
    {
        var (home, goal) = (Proxy<PlayerProxy>().CastlePos, PosHelper.ClientPosToServerV2(place.XZ()));
        return RelocationRules.StaysPut(new MapPoint(home.x, home.y), new MapPoint(goal.X, goal.Y));
    }

    private static bool isZone1(float x, float y) => TerrainManager.Instance!.GetMapZoneLevel(x, y) == 1;

    /// <summary>The move to a chosen place stands in for one whose item the player lacks.</summary>
    private static MoveCastleType CheckMoveCityUseItem(MoveCastleType type) => Owned(type) > 0 ? type : KMoveCastleTypePosition;

    private static (int Refusal, MoveCastleType Type) CheckBuildCanBuilded(Vector3 home, float x, float y)
    {
        var (terrain, own) = (TerrainManager.Instance!, Proxy<PlayerProxy>().GuildId);
        if (isZone1(x, y) && Owned(KMoveCastleTypeNewPlayer) > 0)
            return (0, KMoveCastleTypeNewPlayer);

        var holder = Proxy<TerritoryProxy>().IsPosInGuildArea(x, y, out var isClaimed, out var claimant);
        if (own != 0 && holder == own)
            return (0, CheckMoveCityUseItem(KMoveCastleTypeDomain));

        if (!Proxy<AllianceProxy>().IsAcceptableZone(terrain.GetMapZone(home.X, home.Z), terrain.GetMapZone(x, y)))
            return (UnreachableText, default);

        return holder != 0 || (isClaimed && claimant != own) ? (ForeignLandText, default) : (0, KMoveCastleTypePosition);
    }
}
