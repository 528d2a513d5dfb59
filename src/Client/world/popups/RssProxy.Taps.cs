/*
 * Answers taps on map objects and tells other code the icon, place, distance and weight it needs
 * for a target. OpenUI and OpenMonsterUI look up the data by the scene object's name, then open a
 * window or, for some villages, send a request instead. GetV2 takes a fighting object's place from
 * its model while there is one, otherwise from the data, and gives zero for an id without data.
 */
using Protomsg;

namespace Client;

// What a tap on a resource point, village, cave or monster opens, and what others ask about such a target.
public sealed partial class RssProxy
{
    /// <param name="name">Of the tapped scene object.</param>
    public void OpenUI(string name)
    {
        // The order matters: the prefix keeps other kinds of object out before the lookup, and the
        // place can be judged only once there is data.
        if (!name.StartsWith("RssItem_", StringComparison.Ordinal) || LandObjUtil.DataByName(name) is not { } data
            || !IsShown(data.Pos.Value))
            return;

        // Data of another type opens nothing.
        if (data is VisitedLandObjData place)
            OpenVillageOrCave(place);
        else if (data is RssCollectLandObjData point)
            OpenResourcePoint(point, name);
    }

    /// <inheritdoc cref="OpenUI"/>
    public void OpenMonsterUI(string name)
    {
        if (LandObjUtil.DataByName(name) is not { } data)
            return;

        var model = data.objectType is RssType.Monster or RssType.BarbarianCitadel ? data.gameobject.OrNull() : null;
        // While IsGuideing is true, or when there is no model to place, the tap goes through
        // without the test of visibility.
        if (!GuideProxy.IsGuideing && model != null && !IsShown(model.Position))
            return;

        Notify(CmdConstant.GuideClickMonster);
        Notify(CmdConstant.MapRemoveTroopSelectHud);
        UI.s_pop_WorldMonster.Show(name);
    }

    /// <summary>
    /// Only sends; nothing here waits for the answer or changes the village's state.
    /// </summary>
    public void SendMapScountVillage(long entityId) => Send(new MsgCL2GSVisitVillageRequest { EntityId = (ulong)entityId });

    /// <summary>The mark over a target onto which a march is dragged.</summary>
    public string GetHudUIIcon(RssType type) => type switch
    {
        RssType.Monster or RssType.Guardian or RssType.SummonAttackMonster => "ui_map[img_map_state_war]",
        RssType.City => "ui_map[img_map_state_back]",
        RssType.BarbarianCitadel or RssType.SummonConcentrateMonster => "ui_map[img_map_state_stop1]",
        _ => RS.StateCollect1,
    };

    /// <summary>Where an object is drawn, in client units. The id 0 is the open ground that was chosen last.</summary>
    public Vector2 GetV2(long id) => id == 0 ? Proxy<TroopProxy>().GetTroopMoveSpacePos() : TroopHelp.GetLandObjData(id) switch
    {
        null => Vector2.Zero,
        FightingLandObjData mover when mover.gameobject.OrNull() is { } model => model.Position.XZ(),
        var data => data.objectPos,
    };

    /// <summary>
    /// Worked out in float and widened afterwards, so the double carries no extra precision.
    /// </summary>
    public double GetDistance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <inheritdoc cref="MarchRules.Weight"/>
    public int GetResWeight(int resourceType) => MarchRules.Weight(Data, resourceType);

    /// <summary>
    /// Height plays no part: the ground's axes are X and Z.
    /// </summary>
    private static bool IsShown(Vector3 place) => Global<GlobalViewLevelMediator>().IsLodVisable(place.X, place.Z);

    private static void OpenResourcePoint(RssCollectLandObjData point, string name)
    {
        // A point that needs no research, or has no gather row, passes. Otherwise the science row
        // must exist, or the method stops before any window or notice.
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

    private void OpenVillageOrCave(VisitedLandObjData place)
    {
        // A village with villageState false gets the request and a cave its window. With
        // villageState true the finish window follows, but not while the first window is open.
        if (!place.villageState && place.objectType == RssType.Village)
            SendMapScountVillage(place.objectId);
        else if (!place.villageState)
            UI.s_Pop_WorldObjectVillageCave.Show(place.objectId);
        else if (!UI.s_Pop_WorldObjectVillageCave.IsOpen)
            UI.s_Pop_WorldObjectVillageCaveFinish.Show(place.objectId);
    }
}
