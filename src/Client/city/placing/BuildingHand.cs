using static Client.BuildingFocus;
using static Client.CityShortcuts;

namespace Client;

/// <summary>The player's hand on the selected building: drags it across the cells, and puts it down or back.</summary>
internal sealed class BuildingHand(BuildingFocus focus, BuildingModels models)
{
    private PlacementMarkers? m_markers;
    private bool m_isMoving;

    /// <summary>The point of the city's ground from which the finger's next whole cell is counted.</summary>
    private Vector2 m_startMovePos;

    /// <summary>The finger is on the selected building, and the camera keeps still for it.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>Where the selected building's model stands, which is not its record's cell while it is in hand.</summary>
    public (int x, int y) Cell => CellAt(focus.Model!.LocalPosition.XZ());

    /// <summary>Not while it is scaled up from afar, or waits for the server's word.</summary>
    public bool CanMove() => models.Cells != null && focus.Model is { LocalScale.X: <= 1.001f }
        && BuildingRules.TakesCells(focus.Selected!.type) && focus.Now != Step.AskedFor;

    public void SetUp(SceneObject root)
    {
        m_markers = new PlacementMarkers(root);
        models.MakeCells();
    }

    public void Clear()
    {
        Release();
        (m_markers, m_isMoving) = (null, false);
    }

    public void Grab(int x, int y)
    {
        if (!CanMove() || !WorldCamera.canDrag)
            return;

        (IsPressed, m_startMovePos) = (true, GroundUnder(x, y));
        WorldCamera.Hold(this, CameraGesture.Drag | CameraGesture.Click);
    }

    public void Release()
    {
        WorldMainCamera.Instance?.Release(this);
        IsPressed = false;
    }

    public void Drag(int x, int y)
    {
        if (!IsPressed || !CanMove())
            return;

        var cells = Vector2.Truncate((GroundUnder(x, y) - m_startMovePos) * CityObjData.CITY_GRID_SIZE_RECIPROCAL);
        if (cells == Vector2.Zero)
            return;

        if (!m_isMoving)
            Lift();
        m_startMovePos += cells * CityObjData.CITY_GRID_SIZE;
        MoveTo((Cell.x + (int)cells.X, Cell.y + (int)cells.Y));
        AudioManager.Instance.PlaySound(AudioEvent.UIBuildingDrag);
    }

    /// <summary>The menu is hidden while the finger drags its building.</summary>
    public void SetMoving(bool isMoving)
    {
        if (m_isMoving != isMoving)
            Notify(CmdConstant.HideBuildingHudMenu, m_isMoving = isMoving);
    }

    /// <summary>A new building that was left outside the wall jumps to where the player touches the ground.</summary>
    public void FetchFromOutside(int x, int y)
    {
        if (CanMove() && models.Layout.IsCityOutBounds(focus.Model!.LocalPosition))
            MoveTo(CellAt(GroundUnder(x, y)));
    }

    /// <summary>
    /// Puts the selected building down on free cells. The server is asked, and a refusal brings the old city back. False if it was not in hand.
    /// </summary>
    public bool PutDown()
    {
        if (focus is not { Selected: { } building, Model: { } model } || (focus.Now != Step.Lifted && !Roads.IsRotate()))
            return false;

        var cell = Cell;
        var hasMoved = cell != building.pos && !Roads.IsSelected();
        focus.PutDown();
        if (Roads.IsSelected())
        {
            Roads.MoveLinePos(cell);
            Roads.RoadMove();
        }
        else if (hasMoved)
        {
            building.SetPos(cell.x, cell.y);
            City.BuildMove(building.buildingIndex, cell.x, cell.y);
            CityEffects.AddEffect(CityEffects.Dust, model.Position);
            models.Place(building);
        }

        Tint();
        models.Refresh();
        if (hasMoved)
        {
            // Only now do their paths lead round the new place.
            CityPeople.Own?.BuildingMoveDown(building.buildingIndex);
            CityPeople.Own?.BuildingMoveDownAfter();
        }

        return true;
    }

    public void PutBack()
    {
        SetMoving(false);
        if (focus.Now != Step.Lifted)
            return;

        focus.PutDown();
        Roads.BackToLogicPos();
        models.Place(focus.Selected!);
        models.Refresh();
    }

    /// <summary>Shows a new building in hand where it stands.</summary>
    public void Take(CityBuildingInfo building, int size)
    {
        m_markers!.DrawMesh(models.Cells!);
        focus.IsBlocked = models.Cells!.CheckGridIsUeded(building.pos, size);
        Tint();
    }

    /// <summary>A line of roads has been taken or turned.</summary>
    public void OnLineChanged()
    {
        focus.IsBlocked = Roads.MultiSelected_IsUse;
        RefreshMarkers();
    }

    public void HideCells() => m_markers?.HideMesh();

    /// <summary>The arrows around a building that can move, and the cells under one that is in hand.</summary>
    public void RefreshMarkers()
    {
        var (selected, model) = (focus.Selected, focus.Model);
        var isInHand = model != null && focus.IsInHand;
        m_markers?.SetMoveArrow(CanMove() ? model : null, selected == null ? 0 : CityLayout.GetBuildCellRow(selected.type),
            Roads.CalcArrowOffset());
        m_markers?.SetBuildBottom(isInHand ? CellsInHand() : []);
        if (selected != null)
            Notify(isInHand ? CmdConstant.BuildingMoving_HideStaging : CmdConstant.BuildingMoving_ShowStaging, selected.buildingIndex);
    }

    private static Vector2 GroundUnder(int x, int y) =>
        CityRoot?.InverseTransformPoint(WorldCamera.GetTouchTerrainPos(WorldCamera.GetCamera(), x, y) with { Y = 0 }).XZ() ?? default;

    private (int x, int y) CellAt(Vector2 local) => models.Layout.ConvertCityObjLocalToTile(focus.Selected!.type, local.X, local.Y);

    private void Lift()
    {
        focus.Lift();
        models.Refresh();
        SetMoving(true);
        m_markers!.DrawMesh(models.Cells!);
    }

    private void MoveTo((int x, int y) cell)
    {
        focus.Model!.LocalPosition = models.Layout.ConvertCityObjTileToLocal(focus.Selected!.type, cell);
        if (Roads.IsMultiSelected())
            Roads.MoveLinePos(cell);
        else
            Roads.MoveRoadPos(cell);
        focus.IsBlocked = CellsInHand().Any(marker => marker.IsUsed);
        Tint();
        RefreshMarkers();
    }

    private void Tint()
    {
        if (Roads.IsMultiSelected())
            return;

        if (focus.IsInHand)
            focus.Look?.BuildMoveMat(focus.IsBlocked);
        else
            focus.Look?.BuildSelectedMat();
    }

    private List<CityBuildingGridInfo> CellsInHand()
    {
        var (corner, size) = (Cell, CityLayout.GetBuildCellRow(focus.Selected!.type));
        var cells = Roads.IsMultiSelected()
            ? Roads.CheckGridIsUse()
            : Enumerable.Range(0, size * size).Select(i => (x: corner.x + (i / size), y: corner.y + (i % size)))
                .Select(cell => (Cell: cell, IsUsed: models.Cells!.CheckGridIsUeded(cell)));
        return [.. cells.Select(each => new CityBuildingGridInfo(each.IsUsed, models.Layout.ConvertMeshGirdToLocal(each.Cell.x, each.Cell.y)))];
    }
}
