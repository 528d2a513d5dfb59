/*
 * Turns a chosen march and target into an order, and settles what goes with it: the order type
 * that suits a target, its place in server units, and whether fog refuses the spot.
 * SendTroopMapMarCh resolves the choice and hands it to TroopProxy.TroopMapMarCh, which runs the
 * checks before the command leaves. It does not call TypeFor, so for an ordinary target the choice
 * must already carry its order type. NameForRefusals is the one method here that writes shared
 * state, a static of TroopHelp.
 */
using static Client.TroopAttackType;

namespace Client;

/// <summary>The order that fits a target for which a march has been chosen, and the places that orders name.</summary>
public static class TargetOrders
{
    private const int InFog = 101523;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    public static void SendTroopMapMarCh(FreeMarchParam choice)
    {
        if (choice.panelType == OpenPanelType.JoinRally)
        {
            // If the rally is no longer known, nothing is sent. A missing CurPos may become 0,0
            // because OnMapBCMarch passes a position on only for Space, Attack and Collect.
            if (Proxy<RallyTroopsProxy>().GetGuildMarchInfo(choice.objectId) is { } rally)
                Order(Assembled, choice.objectId, new TroopPosInfo { x = rally.CurPos?.X ?? 0, y = rally.CurPos?.Y ?? 0 });
        }
        else if (choice.objectId == 0)
        {
            Order(Space, 0, PlaceOf(Marches.GetTroopMoveSpacePos()));
        }
        else if (choice.target is { } target)
        {
            var type = choice.panelType == OpenPanelType.Reinfore ? Reinforce : choice.order;
            // An attack goes out under enemyId, and the later checks look that id up; other orders
            // use the target's own objectId.
            Order(type, type == Attack ? choice.enemyId : target.objectId, PlaceOf(target.objectPos));
        }

        void Order(TroopAttackType type, long targetId, TroopPosInfo place) =>
            Marches.TroopMapMarCh(choice.armyIndex, type, targetId, place, isSituStation: false, choice.isCheckWar);
    }

    /// <summary>
    /// The order of the arms matters: an unowned resource point must match before the general one,
    /// and passes and temples before the guild test, since on the guild's own they give Reinforce
    /// where that test gives Space.
    /// </summary>
    public static TroopAttackType TypeFor(LandObjDataBase target) => target switch
    {
        ArmyLandObjData army => army.isPlayerHave ? Space : Attack,
        CastleLandObjData city => Proxy<AllianceProxy>().IsGuildMember(city.playerRid) ? Space : Attack,
        RssCollectLandObjData { playerRid: 0 } => Collect,
        RssCollectLandObjData point => point.rssPointStateType == RssPointState.CollectedNoByally ? Attack : Space,
        PassLandObjData or TempleLandObjData => TroopHelp.GetIsMoveOnGuildObj(target) ? Reinforce : Attack,
        _ when TroopHelp.IsAttackGuildType(target.objectType) => TroopHelp.GetIsMoveOnGuildObj(target) ? Space : Attack,
        _ => TroopHelp.IsMonsterType(target.objectType) ? Attack : Space,
    };

    /// <param name="place">In client units.</param>
    public static TroopPosInfo PlaceOf(Vector2 place)
    {
        var point = PosHelper.ClientPosToServerV2(place);
        return new TroopPosInfo { x = point.X, y = point.Y };
    }

    /// <summary>Where a march that comes from there meets the target.</summary>
    public static TroopPosInfo RimOf(LandObjDataBase target, Vector3 from) => TroopHelp.getMarchPos(
        from, (target as MovingLandObjData)?.armyRadius ?? TroopHelp.GetRssRadius(target.objectId), TroopHelp.GetShownPos(target));

    /// <summary>True, after telling the player, if the ground there is still unexplored.</summary>
    /// <param name="place">In client units.</param>
    public static bool RefusedByFog(Vector2 place)
    {
        var isFogged = Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Y);
        if (isFogged)
            Tip.CreateTip(InFog, Tip.TipStyle.Middle).Show();
        return isFogged;
    }

    /// <summary>
    /// The player counts as his own friend even without an alliance.
    /// </summary>
    public static bool IsFriend(long rid) => rid == Proxy<PlayerProxy>().Rid || Proxy<AllianceProxy>().IsGuildMember(rid);

    public static bool IsAllianceObject(LandObjDataBase target) =>
        TroopHelp.GetIsGuildType(target.objectType) || TroopHelp.IsStrongHoldType(target.objectType);

    /// <summary>The server's refusals speak of the building, and do not say which it was.</summary>
    public static void NameForRefusals(LandObjDataBase building)
    {
        // An object type without a row leaves the previously stored name in place.
        if (Data.Find<AllianceBuildingTypeDefine>(AllianceBuildingType.Of(building.objectType)) is { } type)
            TroopHelp.m_ToouchAllianceName = type.l_nameId;
    }
}
