/*
 * Keeps the placement visuals in step with what was last asked for, though their objects load
 * asynchronously. The public methods first store the wanted state in fields, then either start a
 * load or apply that state to what is already there. When a load ends, its callback reads the
 * fields again, so an object that arrives late shows the newest state and not the one that started
 * it. Arrows, cell markers and grid are kept under the container and reused, while each outline
 * belongs to its building.
 */
namespace Client;

/// <summary>A cell under the building in hand, and whether it is taken.</summary>
public readonly record struct CityBuildingGridInfo(bool IsUsed, Vector3 LocalPos);

/// <summary>What shows where a building can go: arrows, green and red cells, the outlines of the others and the grid.</summary>
internal sealed class PlacementMarkers(SceneObject container)
{
    /// <summary>
    /// Free cells rank above taken ones, and outlines far below both: a building of size 3 gets 50
    /// + 3 = 53.
    /// </summary>
    private const int UsedOrder = 900, FreeOrder = 950, OutlineOrders = 50;

    private static readonly Color s_used = new(1, 0, 0), s_free = new(0, 1, 0);
    /// <summary>
    /// The order pairs each way with a child and an offset: index 0 is +Z, "arrow1" and Offsets[0].
    /// </summary>
    private static readonly Vector3[] s_arrowWays = [Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitX];

    /// <summary>
    /// Names of shared objects on their way; a second request for one is dropped.
    /// </summary>
    private readonly HashSet<string> m_loading = [];
    private readonly List<ChangeColorHelper> m_cellMarkers = [];
    private SceneObject? m_arrowObj;
    private CityGridMesh? m_cityMesh;

    // What is wanted, for the objects that are still on their way.
    private (SceneObject? Building, int Size, Vector3[] Offsets) m_arrows;
    private IReadOnlyList<CityBuildingGridInfo> m_cells = [];
    private bool m_showsMesh;

    /// <param name="building">Null hides them.</param>
    /// <param name="size">Its cells on a side.</param>
    /// <param name="offsets">Of each arrow, in half cells.</param>
    public void SetMoveArrow(SceneObject? building, int size, Vector3[] offsets)
    {
        m_arrows = (building, size, offsets);
        if (m_arrowObj == null && building != null)
            Load("building_move_arrow", arrows => (m_arrowObj = arrows).SetActive(false), PlaceArrows);
        else
            PlaceArrows();
    }

    /// <summary>Without cells, the outlines are hidden too.</summary>
    public void SetBuildBottom(IReadOnlyList<CityBuildingGridInfo> cells)
    {
        // Has to be read before the field is replaced. Outlines change only when the cells go from
        // none to some or back, not at each move of the building.
        var wasShown = m_cells.Count > 0;
        m_cells = cells;
        if (wasShown != cells.Count > 0)
            SetBottomLine();
        if (m_cellMarkers.Count == 0 && cells.Count > 0)
            Load("building_move_bottom", marker => m_cellMarkers.Add(marker.GetOrAdd<ChangeColorHelper>()), SetBuildBottomColor);
        else
            SetBuildBottomColor();
    }

    public void DrawMesh(CityCells cells)
    {
        m_showsMesh = true;
        if (m_cityMesh.Exists())
        {
            // The mesh keeps the points it was first given; showing it again only fades it in.
            m_cityMesh.Fade(true);
            return;
        }

        Load("CityMesh", grid =>
        {
            // The mesh is laid out along the world's axes, and its object turned back by as much as the city is turned.
            var points = cells.Ground.Select(cell => container.TransformDirection(cells.Layout.ConvertMeshGirdToLocal(cell.x, cell.y)))
                .SelectMany(point => new[] { point.X, point.Z }).ToArray();
            (grid.LocalPosition, grid.LocalAngles) = (Vector3.Zero, new Vector3(0, 45, 0));
            m_cityMesh = grid.Get<CityGridMesh>();
            m_cityMesh?.ShowMesh(points, points.Length);
        }, () => m_cityMesh?.Fade(m_showsMesh));
    }

    public void HideMesh()
    {
        // Also reaches a grid still loading, which reads this flag on arrival and fades out.
        m_showsMesh = false;
        m_cityMesh.OrNull()?.Fade(false);
    }

    private void PlaceArrows()
    {
        m_arrowObj?.SetActive(m_arrows.Building.Exists());
        // Past this check the arrows are loaded and the building exists, which the lines below
        // rely on.
        if (m_arrowObj is not { Active: true })
            return;

        m_arrowObj.LocalPosition = m_arrows.Building!.LocalPosition;
        foreach (var (i, way) in s_arrowWays.Index())
        {
            // Counted in half cells from the building's middle. For size 3 the edge is at 3 and
            // the arrow at 4, half a cell outside, before its offset is added.
            var halfCells = (way * (m_arrows.Size + 1)) + m_arrows.Offsets[i];
            m_arrowObj.Find($"arrow{i + 1}")?.LocalPosition = halfCells * CityObjData.CITY_GRID_SIZE_HALF;
        }
    }

    private void SetBuildBottomColor()
    {
        // The first marker is the template, so nothing is copied until it has loaded. With 1
        // marker and 9 cells, 8 copies are made; surplus markers are hidden below and kept for
        // later.
        while (m_cellMarkers.Count > 0 && m_cellMarkers.Count < m_cells.Count)
            m_cellMarkers.Add(m_cellMarkers[0].CopyObject(container));
        foreach (var (i, marker) in m_cellMarkers.Index())
        {
            marker.SetVisible(i < m_cells.Count);
            if (i >= m_cells.Count)
                continue;

            marker.SetLayerOrder(m_cells[i].IsUsed ? UsedOrder : FreeOrder);
            marker.SetColor(m_cells[i].IsUsed ? s_used : s_free);
            marker.Object.LocalPosition = m_cells[i].LocalPos;
        }
    }

    private void SetBottomLine()
    {
        foreach (var building in Proxy<CityBuildingProxy>().BuldingObjDataDic.Values)
        {
            // An outline is loaded when first needed, and only for buildings that take cells;
            // afterwards it is just shown or hidden.
            if (building.bottomLineColorHelper.Exists())
                building.bottomLineColorHelper.SetVisible(m_cells.Count > 0);
            else if (m_cells.Count > 0 && !building.bottomLineLoading && BuildingRules.TakesCells(building.type))
                LoadOutline(building);
        }
    }

    private void LoadOutline(BuildingObjData building)
    {
        // The flag sits on the building because many outlines load at once under one asset name,
        // which the set of names in Load would reduce to one.
        building.bottomLineLoading = true;
        CoreUtils.assetService.InstantiateSlowly("building_move_bottom_Line", line =>
        {
            building.bottomLineLoading = false;
            // The building's object can vanish during the load, leaving the line without a parent.
            if (building.sceneObject == null)
            {
                CoreUtils.assetService.Destroy(line);
                return;
            }

            var size = CityLayout.GetBuildCellRow(building.type);
            line.SetParent(building.sceneObject);
            (line.LocalPosition, line.LocalScale) = (Vector3.Zero, new Vector3(size, 0.01f, size));
            var outline = building.bottomLineColorHelper = line.GetOrAdd<ChangeColorHelper>();
            // The cells may have been cleared during the load, so visibility is decided now.
            outline.SetVisible(m_cells.Count > 0);
            outline.SetLayerOrder(OutlineOrders + size);
            outline.SetScale(size);
        });
    }

    private void Load(string name, Action<SceneObject> keep, Action show)
    {
        if (!m_loading.Add(name))
            return;

        CityEffects.Load(name, container, made =>
        {
            // Removed before the callbacks run, so that they or later calls can load the name
            // again. The object is kept first, because show works on the field that keep fills.
            m_loading.Remove(name);
            keep(made);
            show();
        });
    }
}
