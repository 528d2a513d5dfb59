using Protomsg;
using static Client.CityGlobalMediator;

namespace Client;

/// <summary>The player's hand on the selected building: drags it across the cells, and puts it down or back.</summary>
internal sealed class BuildingHand(CityGlobalMediator scene)
{
    private PlacementMarkers? m_markers;

    /// <summary>It has left its cells, which are free until it comes down.</summary>
    private CityBuildingInfo? m_lifted;

    /// <summary>What its record said then.</summary>
    private ((int x, int y) Cell, int Level, BuildingStatus Status) m_liftedFrom;

    private bool m_isMoving, m_isGridUsed;

    /// <summary>The point of the city's ground from which the finger's next whole cell is counted.</summary>
    private Vector2 m_startMovePos;

    /// <summary>The cells of the player's city; null while it is not in the scene.</summary>
    public CityCells? Cells { get; private set; }

    public CityLayout Layout => Cells?.Layout ?? new CityLayout(City.GetCitySize());

    /// <summary>The finger is on the selected building, and the camera keeps still for it.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>The building in hand stands where it cannot stay.</summary>
    public bool IsGridUsed
    {
        get => m_isGridUsed;
        set
        {
            if (m_isGridUsed != value)
                Notify(CmdConstant.CreateTempBuildEnable, m_isGridUsed = value);
        }
    }

    /// <summary>Where the selected building's model stands, which is not its record's cell while it is in hand.</summary>
    public (int x, int y) Cell => CellAt(Model!.LocalPosition.XZ());

    private CityBuildingInfo? Selected => scene.SelectedBuilding;

    private SceneObject? Model => scene.Selection.Model;

    /// <summary>Not while it is scaled up from afar, or waits for the server's word.</summary>
    public bool CanMove() =>
        Cells != null && Model is { LocalScale.X: <= 1.001f } && BuildingRules.TakesCells(Selected!.type) && !scene.isSendCreateBuildRequest;

    public void SetUp(SceneObject root)
    {
        m_markers = new PlacementMarkers(root);
        MakeCells();
    }

    public void Clear()
    {
        (Cells, m_markers, m_lifted) = (null, null, null);
        (m_isGridUsed, m_isMoving) = (false, false);
    }

    public void MakeCells()
    {
        Cells = scene.CityBuildingContainer == null ? null : new CityCells(new CityLayout(City.GetCitySize()), City.MakeCityMapEmpty());
        Debug($"初始化网格数据{City.GetAgeType()}");
        MarkCells();
    }

    /// <summary>Marks the cells anew from the records, so that none is ever left behind, and shows them to the people.</summary>
    public void MarkCells()
    {
        Cells?.Mark(City.CityBuildingInfoDic.Values.Where(building => building.IsConfirmed && building != m_lifted));
        if (Cells != null && scene.CityBuildingContainer is { } root)
            root.Get<CityGridPathFinder>()?.SetMapData(Cells.GridState, Cells.Layout.Side, root);
    }

    public bool Holds(CityBuildingInfo building) => building == m_lifted;

    /// <summary>
    /// Puts the lifted building back if it is meant and its record has changed. The server's word on the move before is no change.
    /// </summary>
    public void Drop(Func<CityBuildingInfo, bool> isMeant)
    {
        if (m_lifted != null && isMeant(m_lifted) && StateOf(m_lifted) != m_liftedFrom)
            scene.ResetBuildMovePos(false);
    }

    public void Grab(int x, int y)
    {
        if (!CanMove() || !WorldCamera.canDrag)
            return;

        (IsPressed, m_startMovePos) = (true, GroundUnder(x, y));
        WorldCamera.Hold(this, CameraGesture.Drag | CameraGesture.Click);
    }

    public void ReleaseCamera()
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

    public void EndDrag()
    {
        if (!m_isMoving)
            return;

        SetMoving(false);
        Tint();
        RefreshMarkers();
    }

    /// <summary>A new building that was left outside the wall jumps to where the player touches the ground.</summary>
    public void FetchFromOutside(int x, int y)
    {
        if (CanMove() && Layout.IsCityOutBounds(Model!.LocalPosition))
            MoveTo(CellAt(GroundUnder(x, y)));
    }

    /// <summary>Puts the selected building down on free cells. The server is asked, and a refusal brings the old city back.</summary>
    public void PutDown(string colliderName)
    {
        if (Selected is not { } building || Model is not { } model || (m_lifted == null && !Roads.IsRotate()))
            return;

        var cell = Cell;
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
            scene.RefreshBuildingPos(building);
        }

        MarkCells();
        scene.RefreshUpgradeBoard();
        if (hasMoved)
        {
            // Only now do their paths lead round the new place.
            CityPeople.Own?.BuildingMoveDown(building.buildingIndex);
            CityPeople.Own?.BuildingMoveDownAfter();
        }

        if (!Roads.IsMultiSelected())
            scene.ShowMenu(building, colliderName: colliderName);
    }

    public void PutBack()
    {
        SetMoving(false);
        if (m_lifted is not { } building)
            return;

        m_lifted = null;
        Roads.BackToLogicPos();
        scene.RefreshBuildingPos(building);
        MarkCells();
        scene.RefreshUpgradeBoard();
    }

    /// <summary>Shows a new building in hand where it stands.</summary>
    public void Take(CityBuildingInfo building, int size)
    {
        m_markers!.DrawMesh(Cells!);
        IsGridUsed = Cells!.CheckGridIsUeded(building.pos, size);
        Tint();
    }

    public void HideCells() => m_markers?.HideMesh();

    /// <summary>The arrows around a building that can move, and the cells under one that is in hand.</summary>
    public void RefreshMarkers()
    {
        var size = Selected == null ? 0 : CityLayout.GetBuildCellRow(Selected.type);
        var isInHand = Model != null && (m_isMoving || IsGridUsed || scene.tempBuildingInfoEntity != null);
        m_markers?.SetMoveArrow(CanMove() ? Model : null, size, Roads.CalcArrowOffset());
        m_markers?.SetBuildBottom(isInHand ? CellsInHand() : []);
        if (Selected != null)
            Notify(isInHand ? CmdConstant.BuildingMoving_HideStaging : CmdConstant.BuildingMoving_ShowStaging, Selected.buildingIndex);
    }

    private (int x, int y) CellAt(Vector2 local) => Layout.ConvertCityObjLocalToTile(Selected!.type, local.X, local.Y);

    private Vector2 GroundUnder(int x, int y) => ScreenToMapPosition(x, y) is var ground ? scene.MakeLocalPos(ground.X, ground.Z) : default;

    private static ((int x, int y) Cell, int Level, BuildingStatus Status) StateOf(CityBuildingInfo building) =>
        (building.pos, building.level, building.buildingStatus);

    private void Lift()
    {
        m_lifted = Selected == scene.tempBuildingInfoEntity ? null : Selected;
        m_liftedFrom = m_lifted == null ? default : StateOf(m_lifted);
        MarkCells();
        SetMoving(true);
        ShowUpgradeBoard(Model, false);
        m_markers!.DrawMesh(Cells!);
    }

    private void MoveTo((int x, int y) cell)
    {
        Model!.LocalPosition = Layout.ConvertCityObjTileToLocal(Selected!.type, cell);
        if (Roads.IsMultiSelected())
            Roads.MoveLinePos(cell);
        else
            Roads.MoveRoadPos(cell);
        IsGridUsed = CellsInHand().Any(marker => marker.IsUsed);
        Tint();
        RefreshMarkers();
    }

    private void SetMoving(bool isMoving)
    {
        if (m_isMoving != isMoving)
            Notify(CmdConstant.HideBuildingHudMenu, m_isMoving = isMoving);
    }

    private void Tint()
    {
        if (Roads.IsMultiSelected())
            return;

        if (m_isMoving || IsGridUsed || scene.tempBuildingInfoEntity != null)
            scene.Selection.Look?.BuildMoveMat(IsGridUsed);
        else
            scene.Selection.Look?.BuildSelectedMat();
    }

    private List<CityBuildingGridInfo> CellsInHand()
    {
        var (corner, size) = (Cell, CityLayout.GetBuildCellRow(Selected!.type));
        var cells = Roads.IsMultiSelected()
            ? Roads.CheckGridIsUse()
            : Enumerable.Range(0, size * size).Select(i => (x: corner.x + (i / size), y: corner.y + (i % size)))
                .Select(cell => (Cell: cell, IsUsed: Cells!.CheckGridIsUeded(cell)));
        return [.. cells.Select(each => new CityBuildingGridInfo(each.IsUsed, Layout.ConvertMeshGirdToLocal(each.Cell.x, each.Cell.y)))];
    }
}
