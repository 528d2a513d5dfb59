/*
 * Sorts taps on map objects by their data, and opens the matching window or sends a visit request
 * at once. Open takes resource points, villages and caves, and OpenMonster the monsters; both find
 * the data through the scene object's name and do nothing when there is none. The private methods
 * hold the choice between windows.
 */
using Protomsg;

namespace Client;

/// <summary>What a tap on a resource point, village, cave or monster opens.</summary>
internal static class MapPopUps
{
    /// <param name="name">Of the tapped scene object.</param>
    public static void Open(string name)
    {
        if (!name.StartsWith("RssItem_", StringComparison.Ordinal) || LandObjUtil.DataByName(name) is not { } data
            || !IsShown(data.Pos.Value))
            return;

        if (data is VisitedLandObjData place)
            OpenVillageOrCave(place);
        else if (data is RssCollectLandObjData point)
            OpenResourcePoint(point, name);
    }

    /// <inheritdoc cref="Open"/>
    public static void OpenMonster(string name)
    {
        if (LandObjUtil.DataByName(name) is not { } data)
            return;

        // Other types get no model here and so skip the test of visibility below, as does a
        // monster whose model is gone.
        var model = data.objectType is RssType.Monster or RssType.BarbarianCitadel ? data.gameobject.OrNull() : null;
        if (!GuideLimits.TakesAnyTap && model != null && !IsShown(model.Position))
            return;

        Notify(CmdConstant.GuideClickMonster);
        Notify(CmdConstant.MapRemoveTroopSelectHud, 0);
        UI.s_pop_WorldMonster.Show(name);
    }

    public static void Visit(long villageId) => Send(new MsgCL2GSVisitVillageRequest { EntityId = (ulong)villageId });

    private static bool IsShown(Vector3 place) => Global<GlobalViewLevelMediator>().IsLodVisable(place.X, place.Z);

    private static void OpenResourcePoint(RssCollectLandObjData point, string name)
    {
        // Comes before any window: a point that needs research, but whose science row is missing,
        // is logged and stays closed.
        if (point is { NeedsResearch: true, resourceGatherTypeDefine: { } row } && Data.Find<ScienceDefine>(row.scienceLevReq) == null)
        {
            Log.Error($"ScienceDefine not find {row.scienceLevReq}");
            return;
        }

        UI.s_Pop_WorldInfo.Show(name);
        Notify(CmdConstant.MapUnSelectCity);
        if (point.PlayerRid != 0)
            Notify(CmdConstant.OnOpenSelectMainTroop, point.collectArmyObjectId);
    }

    private static void OpenVillageOrCave(VisitedLandObjData place)
    {
        // With villageState false, a village sends its request without a window, while a cave
        // opens one. With it true the finish window opens, unless the first window is still up.
        if (!place.villageState && place.objectType == RssType.Village)
            Visit(place.objectId);
        else if (!place.villageState)
            UI.s_Pop_WorldObjectVillageCave.Show(place.objectId);
        else if (!UI.s_Pop_WorldObjectVillageCave.IsOpen)
            UI.s_Pop_WorldObjectVillageCaveFinish.Show(place.objectId);
    }
}
