namespace Client;

/// <summary>A drag across the map: its lines, the target under it, and the map that scrolls when it nears an edge of the screen.</summary>
internal sealed class MarchDrag(CommandSource source, MarchSelection selection, OrderLines lines)
{
    private const float EdgeShare = 0.1f;

    /// <summary>In camera distances a second.</summary>
    private const float ScrollSpeed = 0.4f;

    private Timer? m_longDragTimer;
    private bool m_isShowLongDrayTip;

    public DragHover Hover { get; } = new(source);

    /// <summary>On the screen.</summary>
    public Vector2 MovePos { get; private set; }

    /// <summary>The way in which the map scrolls under a finger there; zero away from the edges.</summary>
    public static Vector2 EdgeDirection(Vector2 screenPos, Vector2 screen)
    {
        var (low, high) = (screen * EdgeShare, screen - (screen * EdgeShare));
        return screenPos == Vector2.Clamp(screenPos, low, high) ? Vector2.Zero : Vector2.Normalize(screenPos - (screen / 2));
    }

    public void MoveTo(Vector2 screenPos)
    {
        (MovePos, source.IsDragged) = (screenPos, true);
        Hover.CheckTouchMoveOnItem(screenPos);
        UpdateDragMove();
        ShowTipIfDue();
    }

    public void Update()
    {
        Hover.Update();
        if (!source.IsDragged)
            return;

        CheckDragTroopMoveOutScreen();
        UpdateDragMove();
    }

    /// <summary>A drag that lasts gets a hint at the foot of the screen.</summary>
    public void CreateLongDragTimer() => m_longDragTimer ??= Timer.Start(Data.Config.dragTipsTime / 1000.0, () =>
    {
        m_isShowLongDrayTip = true;
        ShowTipIfDue();
    });

    public void CancelLongDragTimer()
    {
        if (m_longDragTimer == null)
            return;

        m_longDragTimer.Cancel();
        (m_longDragTimer, m_isShowLongDrayTip) = (null, false);
        UI.s_longDragTip.Close();
    }

    public void End()
    {
        if (source.IsDragged)
            lines.RemoveGroupLines();

        source.StopDragAndMove();
        Hover.Clear();
        lines.RemoveTroopLine();
        CancelLongDragTimer();
    }

    private void ShowTipIfDue()
    {
        if (!m_isShowLongDrayTip || !source.IsDragged)
            return;

        m_isShowLongDrayTip = false;
        UI.s_longDragTip.Show();
    }

    /// <summary>Scrolls the map while the finger is at the edge of the screen.</summary>
    private void CheckDragTroopMoveOutScreen()
    {
        var direction = EdgeDirection(MovePos, new Vector2(Screen.Width, Screen.Height));
        if (direction == Vector2.Zero || WorldMainCamera.Instance is not { } camera)
            return;

        var centre = camera.viewCenter + (direction * camera.getCurrentCameraDist() * ScrollSpeed * Time.Delta);
        camera.ViewTerrainPos(centre.X, centre.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        Hover.CheckTouchMoveOnItem(MovePos);
    }

    private void UpdateDragMove()
    {
        var (ground, targetId) = (MapPicking.GroundAt(MovePos).XZ(), Hover.Marked?.objectId ?? 0);
        var isAtSource = TroopHelp.CheckInRadius(source.Id, MovePos);
        if (source.Kind == CommandSource.Kinds.March && selection.CheckIsInMultSelectTroops(source.MarchId))
            lines.LayGroupLines(selection.Group, ground, isAtSource ? source.MarchId : targetId);
        else if (isAtSource || TroopHelp.CheckIsTangency(source.Id, targetId))
            lines.RemoveTroopLine();
        else
            lines.LayDragLine(ground, targetId);
    }
}
