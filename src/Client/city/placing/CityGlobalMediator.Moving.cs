namespace Client;

// Dragging the selected building across the cells, and putting it down or back.
public sealed partial class CityGlobalMediator
{
    private CityCells? m_cells;
    private PlacementMarkers? m_markers;

    /// <summary>It has left its cells, which are free until it comes down.</summary>
    private CityBuildingInfo? m_lifted;

    /// <summary>The finger is on the selected building, and the camera keeps still for it.</summary>
    private bool m_pressed;

    private bool m_isMoving, m_isGridUsed;

    /// <summary>The point of the city's ground from which the finger's next whole cell is counted.</summary>
    private Vector2 m_startMovePos;

    /// <summary>The cells of the player's city; null while it is not in the scene.</summary>
    public CityCells? Cells => m_cells;

    public CityLayout Layout => m_cells?.Layout ?? new CityLayout(City.GetCitySize());

    /// <summary>The building in hand stands where it cannot stay.</summary>
    public bool IsGridUsed
    {
        get => m_isGridUsed;
        private set
        {
            if (m_isGridUsed != value)
                Notify(CmdConstant.CreateTempBuildEnable, m_isGridUsed = value);
        }
    }

    /// <summary>Where the selected building's model stands, which is not its record's cell while it is in hand.</summary>
    private (int x, int y) SelectedCell => CellAt(SelectedModel!.LocalPosition.XZ());

    /// <summary>The ground under a point of the screen.</summary>
    public static Vector3 ScreenToMapPosition(int x, int y) => WorldCamera.GetTouchTerrainPos(WorldCamera.GetCamera(), x, y);

    /// <summary>A point of the map in the frame of the player's city.</summary>
    public Vector2 MakeLocalPos(float x, float z) => CityBuildingContainer?.InverseTransformPoint(new Vector3(x, 0, z)).XZ() ?? default;

    /// <summary>Not while it is scaled up from afar, or waits for the server's word.</summary>
    public bool IsSelectBuildCanMove() =>
        m_cells != null && SelectedModel is { LocalScale.X: <= 1.001f } && BuildingRules.TakesCells(m_selected!.type)
        && !isSendCreateBuildRequest;

    /// <summary>Marks the cells anew from the records, so that none is ever left behind.</summary>
    public void UpdateBuildGrids()
    {
        m_cells?.Mark(City.CityBuildingInfoDic.Values.Where(building => building.IsConfirmed && building != m_lifted));
        ShowCellsToPeople();
    }

    /// <summary>Puts back what is in hand, gives up a new building, and selects nothing.</summary>
    /// <param name="isMenuClose">The menu is closing already.</param>
    public void ResetBuildMovePos(bool isMenuClose)
    {
        if (CityBuildingContainer == null)
            return;

        CreateTempBuildingNo(isMenuClose: true);
        ResetSelectBuild();
        if (!isMenuClose)
            ShowBuildMenu(false);
    }

    /// <summary>A line of roads has been taken or turned.</summary>
    internal void OnLineChanged()
    {
        IsGridUsed = Roads.MultiSelected_IsUse;
        RefreshMarkers();
    }

    private void MakeCells()
    {
        m_cells = CityBuildingContainer == null ? null : new CityCells(new CityLayout(City.GetCitySize()), City.MakeCityMapEmpty());
        Debug($"初始化网格数据{City.GetAgeType()}");
        UpdateBuildGrids();
    }

    private (int x, int y) CellAt(Vector2 local) => Layout.ConvertCityObjLocalToTile(m_selected!.type, local.X, local.Y);

    private Vector2 GroundUnder(int x, int y) => ScreenToMapPosition(x, y) is var ground ? MakeLocalPos(ground.X, ground.Z) : default;

    private void Grab(int x, int y)
    {
        if (!IsSelectBuildCanMove() || !WorldCamera.canDrag)
            return;

        (m_pressed, m_startMovePos) = (true, GroundUnder(x, y));
        WorldCamera.canDrag = WorldCamera.canClick = false;
    }

    private void ReleaseCamera()
    {
        if (m_pressed)
            (WorldCamera.canDrag, WorldCamera.canClick) = (!GuideProxy.IsGuideing, true);
        m_pressed = false;
    }

    private void OnTouchMoved(int x, int y)
    {
        m_isMoveOp = true;
        if (!m_pressed || !IsSelectBuildCanMove())
            return;

        var cells = Vector2.Truncate((GroundUnder(x, y) - m_startMovePos) * CityObjData.CITY_GRID_SIZE_RECIPROCAL);
        if (cells == Vector2.Zero)
            return;

        if (!m_isMoving)
            Lift();
        m_startMovePos += cells * CityObjData.CITY_GRID_SIZE;
        MoveSelected((SelectedCell.x + (int)cells.X, SelectedCell.y + (int)cells.Y));
        AudioManager.Instance.PlaySound(AudioEvent.UIBuildingDrag);
    }

    private void OnTouchEnded(int x, int y)
    {
        if (!m_isMoving)
            return;

        SetBuildMoveState(false);
        BuildMoveMat();
        RefreshMarkers();
    }

    private void Lift()
    {
        m_lifted = m_selected == tempBuildingInfoEntity ? null : m_selected;
        UpdateBuildGrids();
        SetBuildMoveState(true);
        ShowUpgradeBoard(SelectedModel, false);
        m_markers!.DrawMesh(m_cells!);
    }

    private void MoveSelected((int x, int y) cell)
    {
        SelectedModel!.LocalPosition = Layout.ConvertCityObjTileToLocal(m_selected!.type, cell);
        if (Roads.IsMultiSelected())
            Roads.MoveLinePos(cell);
        else
            Roads.MoveRoadPos(cell);
        IsGridUsed = CellsInHand().Any(marker => marker.IsUsed);
        BuildMoveMat();
        RefreshMarkers();
    }

    private void SetBuildMoveState(bool isMove)
    {
        if (m_isMoving != isMove)
            Notify(CmdConstant.HideBuildingHudMenu, m_isMoving = isMove);
    }

    private void BuildMoveMat()
    {
        if (Roads.IsMultiSelected())
            return;

        if (m_isMoving || IsGridUsed || tempBuildingInfoEntity != null)
            SelectedLook?.BuildMoveMat(IsGridUsed);
        else
            SelectedLook?.BuildSelectedMat();
    }

    /// <summary>Puts the selected building down on free cells. The server is asked, and a refusal brings the old city back.</summary>
    private void BuildMoveNewPos(string colliderName)
    {
        if (m_selected is not { } building || SelectedModel is not { } model || (m_lifted == null && !Roads.IsRotate()))
            return;

        var cell = SelectedCell;
        var hasMoved = cell != building.pos && !Roads.IsSelected();
        m_lifted = null;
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
            RefreshBuildingPos(building);
        }

        UpdateBuildGrids();
        RefreshUpgradeBoard();
        if (hasMoved)
        {
            // Only now do their paths lead round the new place.
            m_npcManager?.BuildingMoveDown(building.buildingIndex);
            m_npcManager?.BuildingMoveDownAfter();
        }

        if (!Roads.IsMultiSelected())
            ShowMenu(building, colliderName: colliderName);
    }

    private void PutBack()
    {
        SetBuildMoveState(false);
        if (m_lifted is not { } building)
            return;

        m_lifted = null;
        Roads.BackToLogicPos();
        RefreshBuildingPos(building);
        UpdateBuildGrids();
        RefreshUpgradeBoard();
    }

    private List<CityBuildingGridInfo> CellsInHand()
    {
        var (corner, size) = (SelectedCell, CityLayout.GetBuildCellRow(m_selected!.type));
        var cells = Roads.IsMultiSelected()
            ? Roads.CheckGridIsUse()
            : Enumerable.Range(0, size * size).Select(i => (x: corner.x + (i / size), y: corner.y + (i % size)))
                .Select(cell => (Cell: cell, IsUsed: m_cells!.CheckGridIsUeded(cell)));
        return [.. cells.Select(each => new CityBuildingGridInfo(each.IsUsed, Layout.ConvertMeshGirdToLocal(each.Cell.x, each.Cell.y)))];
    }

    /// <summary>The arrows around a building that can move, and the cells under one that is in hand.</summary>
    private void RefreshMarkers()
    {
        var size = m_selected == null ? 0 : CityLayout.GetBuildCellRow(m_selected.type);
        var isInHand = SelectedModel != null && (m_isMoving || IsGridUsed || tempBuildingInfoEntity != null);
        m_markers?.SetMoveArrow(IsSelectBuildCanMove() ? SelectedModel : null, size, Roads.CalcArrowOffset());
        m_markers?.SetBuildBottom(isInHand ? CellsInHand() : []);
        if (m_selected != null)
            Notify(isInHand ? CmdConstant.BuildingMoving_HideStaging : CmdConstant.BuildingMoving_ShowStaging, m_selected.buildingIndex);
    }
}
