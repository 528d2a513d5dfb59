/*
 * Turns one touch into a tap or a march order. Begin or BeginFromList notes where the touch
 * started and selects the troop, Move draws lines or scrolls at the screen's edge, and End
 * decides: the same collider at both ends is a tap, anything else may be a march. The camera is
 * held from Begin on one's own troop until ClearMove releases it. Stop drops only the touch's own
 * state, for when the battle ends under the finger.
 */
using System.Globalization;

namespace Client;

/// <summary>Reads the finger on the expedition's field: taps on troops and slots, and drags that are orders.</summary>
internal sealed class FieldTouch(FieldSelection selection, FieldCamera camera)
{
    private const float EdgeShare = 0.1f, ScrollPace = 5;
    private const double EdgeSeconds = 0.05, DoubleTapSeconds = 0.2;

    /// <summary>
    /// Empty when the touch began on the ground or on the list, which End tells apart by the flag
    /// below.
    /// </summary>
    private string m_touchBeginColliderName = "";
    private bool m_isSelectTroopDragMoveByUI, m_isSliding;
    private Vector2 m_startPos, m_edgePoint;
    /// <summary>
    /// Set only while the finger is near the edge, so at most one scroll runs.
    /// </summary>
    private Timer? m_selectTroopMoveTimer;
    private double m_lastClickTroopTime;

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    private static IMapTouchHandler? Tips => WorldMapLogicMgr.Instance.MapTouchHandler;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static bool IsPreviewing => Expedition.ExpeditionStatus == ExpeditionFightStatus.PreparePreview;

    public void Begin(TouchColliderData touch)
    {
        (m_isSliding, m_touchBeginColliderName) = (false, NameOf(touch));
        // Only one's own troop can be dragged. On the ground or an enemy the camera stays free,
        // and just the name is kept for a possible tap.
        if (ArmyOf(m_touchBeginColliderName) is not { } army)
            return;

        if (!army.isPlayerHave)
            return;

        camera.HoldForDrag();
        selection.Select(army, isPress: true);
    }

    /// <summary>A head of the battle's list is pulled onto the field.</summary>
    public void BeginFromList(ArmyLandObjData army)
    {
        // The finger came down on the list, so the field has not heard of this touch.
        (m_isSelectTroopDragMoveByUI, m_touchBeginColliderName) = (true, "");
        Notify(CmdConstant.ForceTouchMove);
        // With several troops in hand the drag moves the whole group, so the selection is not
        // reduced to this one.
        if (selection.Ids.Count > 1)
            return;

        if (!selection.IsOnly(army.objectId))
            selection.Clear();
        selection.Select(army, isPress: true);
    }

    public void Move(TouchColliderData touch)
    {
        // Noted on each move, because Clear uses it to decide whether the selection survives.
        m_isSliding = Camera.IsSlipping();
        var id = TroopHelp.GetTroopObjectIdByColliderName(m_touchBeginColliderName);
        // A drag gives an order only if it came from the list or began on a selected troop.
        // Otherwise the finger is just moving the view.
        if (selection.IsEmpty || (!m_isSelectTroopDragMoveByUI && !selection.Has(id)))
        {
            Tips?.StopSpace();
            return;
        }

        var point = new Vector2(touch.X, touch.Y);
        DrawOrScroll(point);
        // The hint starts at the troop under the first touch, or at the leader when the drag came
        // from the list.
        if (TroopHelp.GetArmyLandObjData(selection.Has(id) ? id : selection.Leader)?.gameobject.OrNull() is { } figure)
        {
            m_startPos = figure.Position.XZ();
            Tips?.Stop();
            Tips?.Play(m_startPos, MapPicking.GroundAt(point).XZ());
            selection.DropRings();
        }

        if (NameOf(touch) is { Length: > 0 } name)
            Hover(name);
        else if (!m_isSliding)
            selection.MarkEnemy(null);
    }

    public void End(TouchColliderData touch)
    {
        var name = NameOf(touch);
        // Only the colliders are compared, so a finger that strays and comes back to its troop
        // still taps it.
        if (name.Length > 0 && name == m_touchBeginColliderName)
        {
            // The tap's selection must last, so this path calls ClearMove and not Clear, which
            // could empty it.
            Tap(name);
            ClearMove();
            m_isSliding = false;
            return;
        }

        // The march reads the selection, so it has to be ordered before Clear.
        if (m_touchBeginColliderName.Length > 0 || m_isSelectTroopDragMoveByUI)
            TryMarch(TroopHelp.GetTroopObjectIdByColliderName(name), new Vector2(touch.X, touch.Y));
        Clear();
    }

    /// <summary>A touch that has slid the view keeps the selection.</summary>
    public void Clear()
    {
        ClearMove();
        if (!m_isSliding)
        {
            selection.Clear();
            Notify(CmdConstant.ExpeditionSelectTroopForUI, selection.Ids);
        }

        m_isSliding = false;
    }

    public void Stop()
    {
        m_selectTroopMoveTimer?.Cancel();
        (m_selectTroopMoveTimer, m_isSelectTroopDragMoveByUI, m_touchBeginColliderName) = (null, false, "");
    }

    /// <summary>Empty over the ground.</summary>
    private static string NameOf(TouchColliderData touch) => touch.TouchColliders is [var first, ..] ? first.ColliderName : "";

    private static ArmyLandObjData? ArmyOf(string name) => TroopHelp.GetArmyLandObjData(TroopHelp.GetTroopObjectIdByColliderName(name));

    private static bool IsBeaten(ArmyLandObjData army) => TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH);

    private static void ShowEnemy(long index)
    {
        if (SummonerTroopMgr.Instance.ExpeditionTroop.GetPreviewMonsterFormation(index) is { } formation)
            UI.s_battleTroopsTips.Show(new BattleTroopsTipsData
            {
                ScreenPosition = Camera.GetCamera().WorldToScreenPoint(formation.Object.Position), EnemyTroopIndex = index,
            });
    }

    private void Hover(string name)
    {
        // Over a beaten troop or something that is no army there is nothing to attack. One of the
        // player's own troops falls through both branches and changes nothing.
        if (ArmyOf(name) is not { } army || IsBeaten(army))
        {
            Notify(CmdConstant.MapRemoveTroopSelectHud, 0);
        }
        else if (!army.isPlayerHave)
        {
            selection.MarkEnemy(army);
            Tips?.Play(army.objectId, m_startPos);
            Notify(CmdConstant.MapCreateTroopSelectHud, army.objectId, TroopHUDMediator.HideCommands);
        }
    }

    private void Tap(string name)
    {
        if (ArmyOf(name) is { } army)
        {
            TapTroop(army);
            return;
        }

        // The slot follows the last underscore: "expedition_preview_enemy_3" gives 3. A name
        // without a number, or with slot 0, is ignored.
        var digits = name[(name.LastIndexOf('_') + 1)..];
        if (!IsPreviewing || !long.TryParse(digits, CultureInfo.InvariantCulture, out var slot) || slot == 0)
            return;

        // An enemy's slot shows its details, while one of the player's, filled or still only
        // marked, opens the panel for its army.
        if (name.StartsWith(ExpeditionTroop.PreviewEnemy, StringComparison.Ordinal))
            ShowEnemy(slot);
        else if (name.StartsWith(ExpeditionTroop.PreviewPlayer, StringComparison.Ordinal) || name.StartsWith(SlotMarkers.Asset, StringComparison.Ordinal))
            FightHelper.Instance.OpenCreateArmyPanel(new OpenPanelData(0, OpenPanelType.Common) { ExpeditionTroopIndex = slot });
    }

    private void TapTroop(ArmyLandObjData army)
    {
        // A second tap within 0.2 seconds on the only selected troop is ignored, so the selection
        // is not torn down and rebuilt.
        if (army.isPlayerHave && selection.IsOnly(army.objectId) && Time.RealNow - m_lastClickTroopTime < DoubleTapSeconds)
            return;

        m_lastClickTroopTime = Time.RealNow;
        selection.Clear();
        selection.Select(army, isPress: false);
        Notify(CmdConstant.ExpeditionSelectTroopForUI, selection.Ids);
    }

    /// <summary>Near the screen's edge the view follows the finger, and the lines with it.</summary>
    private void DrawOrScroll(Vector2 point)
    {
        // The position becomes a share of the screen: x = 100 on a width of 1920 is about 0.05,
        // below 0.1, so the view scrolls. The middle gives 0.5 and only draws.
        var share = point / new Vector2(Screen.Width, Screen.Height);
        if (Math.Min(share.X, share.Y) >= EdgeShare && Math.Max(share.X, share.Y) <= 1 - EdgeShare)
        {
            m_selectTroopMoveTimer?.Cancel();
            m_selectTroopMoveTimer = null;
            DrawLines(point);
            return;
        }

        // The timer reads this point on each tick, so later moves steer the running scroll without
        // starting another.
        m_edgePoint = point;
        m_selectTroopMoveTimer ??= Timer.Start(EdgeSeconds, null, Scroll, looped: true);
    }

    private void Scroll(float seconds)
    {
        var way = (m_edgePoint - new Vector2(Screen.Width / 2, Screen.Height / 2)).Normalized();
        // The step grows with the camera's distance, so the pace looks alike at each zoom: 0.05
        // seconds at distance 1000 move the view 10 units.
        var centre = Camera.GetViewCenter() + (way * seconds * Camera.getCurrentCameraDist() / ScrollPace);
        Camera.ViewTerrainPos(centre.X, centre.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        // The ground under a resting finger changes as the view moves, so the lines need a new
        // end.
        DrawLines(m_edgePoint);
    }

    private void DrawLines(Vector2 point) => selection.DrawLines(MapPicking.GroundAt(point).XZ());

    /// <summary>Only a standing enemy is attacked; over anything else the troops go to that place.</summary>
    private void TryMarch(long targetId, Vector2 point)
    {
        // Enemies can be selected too, but take no orders. Letting go over the leader itself is no
        // march either.
        if (TroopHelp.GetArmyLandObjData(selection.Leader) is not { isPlayerHave: true } leader || targetId == leader.objectId)
            return;

        var target = TroopHelp.GetArmyLandObjData(targetId);
        // An id of 0 means open ground. Any other id without a troop is a target that has gone,
        // and no order is given.
        if (targetId != 0 && target == null)
            return;

        // The leader is passed separately, so it is cut from the front of the list.
        var others = selection.Ids[1..];
        if (target is { isPlayerHave: false } && !IsBeaten(target))
            Expedition.TroopMarchToEnemy(leader.objectId, targetId, others);
        else
            Expedition.TroopMarchToSpace(leader.objectId, MapPicking.GroundAt(point), others);
    }

    private void ClearMove()
    {
        selection.MarkEnemy(null);
        selection.HideLines();
        m_selectTroopMoveTimer?.Cancel();
        (m_selectTroopMoveTimer, m_isSelectTroopDragMoveByUI) = (null, false);
        // Releasing also widens the limits again and turns the rebound back on, so each way out of
        // a drag has to pass here.
        camera.Release();
    }
}
