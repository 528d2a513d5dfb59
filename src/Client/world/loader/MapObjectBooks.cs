/*
 * Enter and Leave sort an entity by type or family and pass it to the proxy or notification
 * concerned with its kind. The first matching case wins, and an entity that matches none is
 * ignored. MapObjectLoader calls Enter before it queues an entity for loading, so a case there
 * cannot count on a scene object.
 */
namespace Client;

/// <summary>Tells the features that keep lists of their own of an entity that has come onto the map or left it.</summary>
internal static class MapObjectBooks
{
    private static long Rid => Proxy<PlayerProxy>().Rid;

    public static void Enter(LandObjDataBase data)
    {
        switch (data)
        {
            // A rally is not entered among the player's own troops, even if it bears his id.
            case ArmyLandObjData { isRally: false } march when march.playerRid == Rid:
                Proxy<TroopProxy>().AddMyTroopId(data.objectId);
                break;
            case CastleLandObjData city:
                Notify(CmdConstant.AddOtherCity, city);
                break;
            case ScoutLandObjData { isPlayerHave: true } scout:
                Proxy<ScoutProxy>().UpdateActiveScout(scout);
                Notify(CmdConstant.ScoutExplorerFogTileUpdate, scout);
                break;
            case { Family: MapFamily.AllianceMine }:
                Proxy<MinimapProxy>().UpdateAllianceResCenter(data.objectId, data.Pos.Value);
                break;
            case TransportLandObjData { isPlayerHave: true } caravan:
                Proxy<TransportProxy>().AddTransport(caravan);
                break;
        }
    }

    public static void Leave(LandObjDataBase data)
    {
        switch (data)
        {
            // Whether the march is a rally does not matter here, so one that has become a rally
            // since it entered is taken off too.
            case ArmyLandObjData march when march.playerRid == Rid:
                Proxy<TroopProxy>().RemoveMyTroopId(data.objectId);
                break;
            case CastleLandObjData city:
                Notify(CmdConstant.RemoveOtherCity, city);
                RemoveFightHuds(data.objectId);
                break;
            // These have no case in Enter; only the displays of a fight have to go.
            case { Family: MapFamily.Mine or MapFamily.Fort }:
                RemoveFightHuds(data.objectId);
                break;
            case ScoutLandObjData scout when scout.playerRid == Rid:
                Proxy<ScoutProxy>().RemoveActiveScout(data.objectId);
                break;
            // The loader sets VisitingScoutId when it asks for this display, so a cave without a
            // visitor has none to remove.
            case CaveLandObjData { VisitingScoutId: not 0 }:
                Notify(CmdConstant.MapRemoveVisitCaveHud, data.objectId);
                break;
            case { Family: MapFamily.AllianceMine }:
                Proxy<MinimapProxy>().RemoveAllianceResCenter(data.objectId);
                break;
        }
    }

    private static void RemoveFightHuds(long objectId)
    {
        Notify(CmdConstant.MapRemoveBuildingFightHud, objectId);
        Notify(CmdConstant.MapStopShottTextHud, objectId);
    }
}
