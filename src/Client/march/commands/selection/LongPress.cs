/*
 * A press passes through two timers: Begin waits for a first delay, then shows the charging ring,
 * and TakeHold runs when the charge is over. OnObject and LongPressTerrain decide whether a press
 * may begin at all. OnRemoveTerrainSelections stops a press that is still running, while
 * UnSelectCity also releases one that has taken hold. What is held is kept in the shared
 * CommandSource, except for ground, which only sets IsLongPressTerrain.
 */
using static Client.CommandSource;

namespace Client;

/// <summary>
/// A finger that rests on the map: a ring closes in, and then holds the city, the marches in a building, or the ground.
/// </summary>
internal sealed class LongPress(CommandSource source, MarchSelection selection)
{
    private const string ChargeAsset = "operation_2005";

    private readonly MapRing m_longPressEffect = new(ChargeAsset, FitToChargeTime);
    private readonly MapRing m_longSelectEffect = new(RS.TroopSelectEffectName);
    private readonly MapRing m_longSelectTerrianEffect = new(RS.LongPressTerrianEffectName);
    /// <summary>
    /// Holds whichever of the two timers is running, so one Cancel stops the press at either stage.
    /// </summary>
    private Timer? m_stage;
    /// <summary>
    /// True only after the panels have been announced, so that UnSelectCity does not announce the
    /// end of panels that were never shown.
    /// </summary>
    private bool m_isShowLongPressTroopHud;

    /// <summary>The ground is held, and offers its pop-up when it is let go.</summary>
    public bool IsLongPressTerrain { get; private set; }

    /// <summary>
    /// A city or building that is already held does not count; the source keeps track of those.
    /// </summary>
    public bool IsActive => IsLongPressTerrain || m_stage is { IsDone: false };

    private static float ChargeSeconds => Data.Config.operatingHaloEffectTime / 1000f;

    /// <summary>Starts if the player has something to send from there.</summary>
    public void OnObject(MapHit hit)
    {
        if (hit.Target is not { } target)
            return;

        var isGarrisoned = Proxy<TroopProxy>().GetStationingArmyIndex(target.objectId) > 0;
        // A null type means that the player has nothing to send from there, and no press begins.
        // The type also picks the size of the ring and, in TakeHold, whether the source becomes a
        // city or a building.
        SelectEffectObjectType? type = target switch
        {
            CastleLandObjData { isPlayerHave: true } when !Proxy<CityBuildingProxy>().LockMoveEvent => SelectEffectObjectType.City,
            CastleLandObjData { isPlayerHave: false } when isGarrisoned => SelectEffectObjectType.OtherCity,
            RssCollectLandObjData { rssPointStateType: RssPointState.CollectedByMe } => SelectEffectObjectType.Resource,
            _ when isGarrisoned && TargetOrders.IsAllianceObject(target) => SelectEffectObjectType.AllianceBuilding,
            _ => null,
        };
        if (type != null)
            Begin(PosHelper.UnitV2ToClientUnitV3(target.objectPos), type.Value, target.objectId);
    }

    /// <summary>Ground under the fog offers nothing: neither a march nor the city may go there.</summary>
    public void LongPressTerrain(Vector2 screenPos)
    {
        // If there is no fog mediator the comparison with true fails, and the ground counts as
        // clear.
        var place = MapPicking.GroundAt(screenPos);
        if (!WorldMainCamera.Instance!.IsAutoMoving() && !CoreUtils.inputManager.IsTouchedUI()
            && FindMediator<FogSystemMediator>()?.HasFogAtWorldPos(place.X, place.Z) != true)
            Begin(place, SelectEffectObjectType.Terrian, 0);
    }

    /// <summary>Ends a press that has not taken hold yet.</summary>
    public void OnRemoveTerrainSelections()
    {
        m_stage?.Cancel();
        m_longPressEffect.Hide();
    }

    /// <summary>Lets go of whatever a press holds.</summary>
    public void UnSelectCity()
    {
        OnRemoveTerrainSelections();
        m_longSelectEffect.Hide();
        m_longSelectTerrianEffect.Hide();
        (IsLongPressTerrain, source.BuildingId) = (false, 0);
        // Other kinds are left alone, because the source may by now stand for something that this
        // press did not set.
        if (source.Kind is Kinds.City or Kinds.Building)
            source.Kind = Kinds.None;

        if (!m_isShowLongPressTroopHud)
            return;

        // Cleared before the notices go out, so a listener that calls back into UnSelectCity does
        // not send them twice.
        m_isShowLongPressTroopHud = false;
        Notify(CmdConstant.OnUnSelectBuildingTroops);
        Notify(CmdConstant.OnClearLongPressBuildingTroops);
    }

    public void Destroy()
    {
        m_stage?.Cancel();
        m_longPressEffect.Destroy();
        m_longSelectEffect.Destroy();
        m_longSelectTerrianEffect.Destroy();
    }

    private static void FitToChargeTime(SceneObject ring)
    {
        // Stretches or shortens the clip to last as long as the charge: a clip of 2 seconds with a
        // charge of 1 second plays at speed 2.
        if (ring.Get<Animator>() is { CurrentState: { } state } animator)
            animator.Speed = state.Clip.Length / ChargeSeconds;
    }

    private void Begin(Vector3 place, SelectEffectObjectType type, long objectId)
    {
        // For ground the id is 0 and the radius has no effect, since the size comes from the land
        // table. Place and scale are fixed here, so both rings match even if the object changes
        // during the press.
        var scale = TroopHelp.GetSelectEffectScale(type, TroopHelp.GetRssRadius(objectId));
        m_stage?.Cancel();
        // The settings are in milliseconds. With operatingHaloTime at 300 and
        // operatingHaloEffectTime at 700, the hold comes after one second.
        m_stage = Timer.Start(Data.Config.operatingHaloTime / 1000.0, () =>
        {
            // Dropped only once the first delay is over, so a press that is cancelled earlier
            // keeps the current selection.
            selection.Drop();
            m_longPressEffect.Show(place, scale);
            m_stage = Timer.Start(ChargeSeconds, () => TakeHold(place, scale, type, objectId));
        });
    }

    private void TakeHold(Vector3 place, Vector3 scale, SelectEffectObjectType type, long objectId)
    {
        IsLongPressTerrain = type == SelectEffectObjectType.Terrian;
        var ring = IsLongPressTerrain ? m_longSelectTerrianEffect : m_longSelectEffect;
        m_longPressEffect.Hide();
        ring.Show(place, scale);
        // Comes after Show because the sound is tied to the ring's scene object.
        AudioManager.Instance.Play3DSound(AudioEvent.UICreateEffect, ring.Object);
        // Held ground sends nothing, so the source and the selected marches are not touched.
        if (IsLongPressTerrain)
            return;

        Proxy<TroopProxy>().ClearMultiSelectTroopList();
        source.Hold();
        (source.Kind, source.BuildingId) = type == SelectEffectObjectType.City ? (Kinds.City, 0) : (Kinds.Building, objectId);
        if (source.Kind == Kinds.Building)
            ShowLongPressTroopHud(objectId);
    }

    /// <summary>Marches that fight have their own panels.</summary>
    private void ShowLongPressTroopHud(long buildingId)
    {
        var inside = LongTouchBuildingTroopsHudView.MarchesIn(buildingId);
        // A single march in battle is enough to hold back the panels of all the marches inside.
        if (inside.Exists(army => army.IsBattle))
            return;

        m_isShowLongPressTroopHud = true;
        Notify(CmdConstant.OnSelectBuildingTroops, inside);
        Notify(CmdConstant.OnLongPressBuildingTroops, buildingId);
    }
}
