using static Client.CommandSource;

namespace Client;

/// <summary>Reads a finger on the world map as a tap, a long press or a drag, and hands each to whoever acts on it.</summary>
internal sealed class MapGestures
{
    private const float DiveMilliseconds = 1000;

    private readonly CommandSource m_source;
    private readonly MarchSelection m_selection;
    private readonly MarchFollow m_follow;
    private readonly OrderLines m_lines;
    private readonly MarchDrop m_drop;
    private MapHit m_pressed = MapHit.Ground;

    /// <summary>The point of a press from afar, which a tap does not leave.</summary>
    private Vector2? m_startMouse;
    private bool m_isMoveOp;

    public MapGestures(CommandSource source, MarchSelection selection, MarchFollow follow, OrderLines lines)
    {
        (m_source, m_selection, m_follow, m_lines) = (source, selection, follow, lines);
        (m_drop, Taps) = (new MarchDrop(source, selection), new MapTaps(selection));
        (LongPress, Drag) = (new LongPress(source, selection), new MarchDrag(source, selection, lines));
    }

    public MapTaps Taps { get; }

    public LongPress LongPress { get; }

    public MarchDrag Drag { get; }

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    private static MapViewLevel Level => Global<GlobalViewLevelMediator>().GetViewLevel();

    private static bool IsChoosingMarch => Proxy<TroopProxy>().IsArmyPopUITargetMarch;

    private static bool IsOnWorldMap =>
        GameModeManager.Instance.CurGameMode == GameModeType.World && Global<WorldMgrMediator>().IsWorldMapStateNormal();

    private static bool TakesCommands => IsOnWorldMap && Level <= MapViewLevel.Tactical && !IsChoosingMarch;

    private static bool IsInTouchTerrainViewLevel => GameModeManager.Instance.CurGameMode == GameModeType.Expedition
        || (TakesCommands && Camera.getCurrentCameraDxf() >= Camera.getCameraDxf(MarchFollow.Tactical));

    public void OnTouchBegan(int x, int y)
    {
        (m_isMoveOp, m_startMouse) = (false, null);
        if (IsChoosingMarch || !IsOnWorldMap)
            return;

        m_follow.CancelFollow();
        Drag.CancelLongDragTimer();
        if (Level > MapViewLevel.Tactical && !CoreUtils.inputManager.IsIgnoreToucheTerrain())
            m_startMouse = new Vector2(x, y);
    }

    public void OnTouchMoved(int x, int y)
    {
        if (!m_isMoveOp)
            CoreUtils.uiManager.CloseNoMaskPopView();

        m_isMoveOp = true;
        LongPress.OnRemoveTerrainSelections();
        if (TakesCommands && m_source.IsHeld && (m_source.Kind == Kinds.City || m_source.GetCurSelectArmyData() is { isPlayerHave: true }))
            Drag.MoveTo(new Vector2(x, y));
    }

    public void OnTouchEnded(int x, int y)
    {
        if (IsChoosingMarch)
        {
            if (!m_isMoveOp)
                UI.s_createMainTroops.Close();

            // The same touch is not also a tap on what lies beneath.
            m_isMoveOp = true;
            return;
        }

        Drag.CancelLongDragTimer();
        CoreUtils.uiManager.CloseNoMaskPopView();
        if (!m_isMoveOp && m_startMouse == new Vector2(x, y))
        {
            Dive(MapPicking.GroundAt(m_startMouse.Value));
        }
        else if (m_source is { IsFromInterface: true, IsDragged: true } && TakesCommands && !CoreUtils.inputManager.IsOverWidget())
        {
            // The widget has cleared the target as it was let go.
            Drag.Hover.CheckTouchMoveOnItem(new Vector2(x, y));
            Drop(new Vector2(x, y));
        }
    }

    public void OnTouche3DBegin(Touche3DData touch)
    {
        if (IsChoosingMarch)
            return;

        m_pressed = MapPicking.At(new Vector2(touch.x, touch.y), isDragMoveOn: false);
        LongPress.UnSelectCity();
        Drag.CreateLongDragTimer();

        // A head of the interface lets its press through so that it can be dragged, and not for what happens to lie beneath it.
        if (CoreUtils.inputManager.IsIgnoreToucheTerrain())
            return;

        if (m_pressed.IsGround && IsInTouchTerrainViewLevel)
        {
            Proxy<TroopProxy>().ClearMultiSelectTroopList();
            LongPress.LongPressTerrain(new Vector2(touch.x, touch.y));
        }
        else if (TakesCommands && m_pressed.IsMarch)
        {
            if (!GuideManager.Instance.IsGuideFightSecondBarbarian && m_pressed.Target is ArmyLandObjData army)
                m_selection.Press(army);
        }
        else if (TakesCommands && Level == MapViewLevel.Tactical)
        {
            LongPress.OnObject(m_pressed);
        }
    }

    public void OnTouche3DEnd(Touche3DData touch)
    {
        if (IsChoosingMarch)
            return;

        var point = new Vector2(touch.x, touch.y);
        var hit = MapPicking.At(point, isDragMoveOn: false);
        if (LongPress.IsLongPressTerrain && hit.IsGround && IsInTouchTerrainViewLevel)
            UI.s_Pop_WorldObjectOpening.Show(MapPicking.GroundAt(point));

        if (!TakesCommands)
        {
            LongPress.UnSelectCity();
            return;
        }

        if (m_source.IsDragged)
        {
            Drop(point);
            return;
        }

        // A march that has walked out from under a resting finger was tapped all the same.
        if (!m_isMoveOp && m_pressed.IsMarch)
            hit = m_pressed;

        if (!m_isMoveOp && !Global<FogSystemMediator>().IsClickUnlockFog(touch.x, touch.y))
            Taps.Tap(hit);

        OnTouchUnSelect(keepsMarches: !hit.IsGround && hit == m_pressed);
    }

    public void Update()
    {
        Drag.Update();
        var fingers = CoreUtils.inputManager.GetTouchCount();
        if (fingers > 1)
        {
            OnTouchUnSelect(keepsMarches: !m_source.IsDragged);
        }
        else if (fingers == 0 && m_source.IsDragged)
        {
            // It was let go over a widget.
            if (m_source.Kind == Kinds.City)
                CityDrop.OpenCreateTroopPanel(MapPicking.GroundAt(Drag.MovePos).XZ());

            OnTouchUnSelect(keepsMarches: false);
        }
        else if (fingers == 0 && (m_source.IsHeld || LongPress.IsActive))
        {
            Drag.End();
            LongPress.UnSelectCity();
        }
    }

    /// <summary>Ends whatever the finger was doing.</summary>
    public void OnTouchUnSelect(bool keepsMarches)
    {
        m_follow.CancelFollow();
        Drag.End();
        m_lines.RemoveDrawLine();
        if (!keepsMarches)
            m_selection.Drop();

        LongPress.UnSelectCity();
    }

    /// <summary>A tap from afar flies down to that place.</summary>
    private static void Dive(Vector3 place)
    {
        if (Camera.IsAutoMoving() || CoreUtils.inputManager.IsIgnoreToucheTerrain()
            || Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Z))
            return;

        Camera.ViewTerrainPos(place.X, place.Z, DiveMilliseconds,
            () => Camera.SetCameraDxf(Camera.getCameraDxf(MarchFollow.Tactical), DiveMilliseconds));
    }

    /// <summary>A march that is put back where it was taken stays selected.</summary>
    private void Drop(Vector2 point)
    {
        var hit = Drag.Hover.Hit;
        var isPutBack = hit.IsMarch && hit.Id == m_source.MarchId;
        m_drop.OnTouchEndSelect(hit, MapPicking.GroundAt(point));
        OnTouchUnSelect(keepsMarches: isPutBack);
    }
}
