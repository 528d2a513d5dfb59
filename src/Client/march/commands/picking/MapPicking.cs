/*
 * Turns a point of the screen into a single MapHit. At casts a ray, turns what it strikes into
 * MapHits, and lets GetRaySelectIndex sort them into groups by side and kind; the first group of
 * the tap or drag order that has a hit wins. Within a group the order of the ray decides. OwnIndex
 * settles taps on the player's own marches before the tap order is read.
 */
namespace Client;

/// <summary>Chooses among objects that overlap under a finger: a tap prefers the player's marches, a drag prefers targets.</summary>
public static class MapPicking
{
    /// <summary>
    /// Own is left out because OwnIndex is asked before this order is read.
    /// </summary>
    private static readonly Group[] s_tapOrder =
        [Group.OpenRally, Group.JoinedRally, Group.Hostile, Group.Free, Group.Allied, Group.Low];

    private static readonly Group[] s_dragOrder =
        [Group.Hostile, Group.Free, Group.JoinedRally, Group.OpenRally, Group.Own, Group.Allied, Group.Low];

    private enum Group
    {
        Skipped,
        Own,
        OpenRally,
        JoinedRally,
        Hostile,
        Free,
        Allied,
        Low,
    }

    public static Vector3 GroundAt(Vector2 screenPos) =>
        WorldMainCamera.Instance!.GetTouchTerrainPos(WorldMainCamera.Instance.GetCamera(), screenPos.X, screenPos.Y);

    /// <summary>
    /// Gives MapHit.Ground when the ray strikes nothing, so callers need no null check.
    /// </summary>
    public static MapHit At(Vector2 screenPos, bool isDragMoveOn)
    {
        // A sign hangs in front of all else, and a tap on it means what it stands for.
        if (!isDragMoveOn && Proxy<TinyHudProxy>().FindBySign(screenPos) is not 0 and var id)
            return new MapHit(id);

        return HitsAt(screenPos) is { Count: > 0 } hits ? hits[GetRaySelectIndex(hits, isDragMoveOn)] : MapHit.Ground;
    }

    /// <returns>0 if none of them ranks.</returns>
    public static int GetRaySelectIndex(IReadOnlyList<MapHit> hits, bool isDragMoveOn)
    {
        // The list runs parallel to hits, so an index into one is valid in the other. For a
        // monster, an ally's army and an own march, in that order, a tap gives 2 and a drag gives
        // 0.
        var groups = hits.Select(hit => GroupOf(hit, isDragMoveOn)).ToList();
        if (!isDragMoveOn && OwnIndex(hits, groups) is { } own)
            return own;

        // IndexOf gives -1 for a group without a hit. If every hit is Skipped, FirstOrDefault
        // falls back to 0, so hits must not be empty when the result is used as an index.
        return (isDragMoveOn ? s_dragOrder : s_tapOrder).Select(group => groups.IndexOf(group)).FirstOrDefault(index => index >= 0);
    }

    private static List<MapHit> HitsAt(Vector2 screenPos) =>
        CoreUtils.inputManager.RayCashHit3D((int)screenPos.X, (int)screenPos.Y, out _).ConvertAll(MapHit.Of);

    /// <summary>Of several, the march that has been out longest.</summary>
    private static int? OwnIndex(IReadOnlyList<MapHit> hits, List<Group> groups)
    {
        var own = Enumerable.Range(0, hits.Count).Where(index => groups[index] == Group.Own).ToList();
        if (own.Count == 1)
            return own[0];

        // The order of MyTroopList decides, not that of the hits. The cast to int? makes an empty
        // result null; without it, it would be 0 and look like the first hit.
        return Proxy<TroopProxy>().MyTroopList.SelectMany(id => own.Where(index => MarchOf(hits[index]) == id)).Cast<int?>()
            .FirstOrDefault();

        // A resource point where the player gathers also counts as Own, so it is matched by the
        // army that gathers there.
        static long MarchOf(MapHit hit) => hit.IsMarch ? hit.Id : TroopDataHelp.GetCollectArmyObjectId(hit.Target);
    }

    /// <summary>
    /// The first arm that fits wins: the player's own city is Low before Side could call it Own,
    /// and a rally goes to RallyGroup even if the player leads it. Ground and entities the map does
    /// not hold have no Target and end as Skipped.
    /// </summary>
    private static Group GroupOf(MapHit hit, bool isDrag) => hit.Target switch
    {
        BarbarianFortLandObjData => isDrag ? Group.Low : Group.Hostile,
        BarbarianLandObjData => Group.Hostile,
        CastleLandObjData { isPlayerHave: true } or VisitedLandObjData => Group.Low,
        CastleLandObjData city => Side(city.playerRid),
        RssCollectLandObjData point => point.playerRid == 0 ? Group.Free : Side(point.playerRid),
        ArmyLandObjData { isRally: true } rally => RallyGroup(rally.playerRid),
        ArmyLandObjData army => Side(army.playerRid),
        { Family: MapFamily.Rune } => Group.Free,
        { Family: MapFamily.AlliancePoint } => Group.Low,
        { Family: MapFamily.AllianceBuilding or MapFamily.AllianceMine } building =>
            TroopHelp.GetIsMoveOnGuildObj(building) ? Group.Allied : Group.Hostile,
        _ => Group.Skipped,
    };

    private static Group Side(long rid)
    {
        if (rid == Proxy<PlayerProxy>().Rid)
            return Group.Own;

        return Proxy<AllianceProxy>().IsGuildMember(rid) ? Group.Allied : Group.Hostile;
    }

    private static Group RallyGroup(long leader)
    {
        if (!Proxy<RallyTroopsProxy>().isRallyTroopHaveGuid(leader))
            return Group.Hostile;

        return Proxy<RallyTroopsProxy>().IsJoinRallyCheck(leader, isShow: false, isCheckTroopNum: false)
            ? Group.JoinedRally
            : Group.OpenRally;
    }
}
