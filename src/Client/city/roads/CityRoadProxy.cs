using Protomsg;

namespace Client;

/// <summary>The roads of the player's city by their cells, so that each shows the piece that joins its neighbours.</summary>
public sealed class CityRoadProxy : GameProxy
{
    public const string ProxyNAME = nameof(CityRoadProxy);

    private const double RefreshDelay = 0.03;

    private readonly Dictionary<(int x, int y), RoadBlock> m_byCell = [];
    private readonly Dictionary<long, RoadBlock> m_byIndex = [];

    /// <summary>Their sprites must be chosen again.</summary>
    private readonly HashSet<RoadBlock> m_stale = [];

    private readonly RoadSelection m_selection;
    private Timer? m_delayRefreshTimer;

    public CityRoadProxy() => m_selection = new RoadSelection(this);

    private static CityGlobalMediator CityScene => Global<CityGlobalMediator>();

    /// <summary>Gives the roads of another player's city the templates that join them.</summary>
    public static void RefreshOtherRoads(IReadOnlyCollection<BuildingObjData> roads)
    {
        var cells = roads.Select(road => road.buildingInfoEntity.pos).ToHashSet();
        foreach (var road in roads)
            road.curmodelId += RoadBlock.GetBlockStyle(RoadBlock.LinksAt(road.buildingInfoEntity.pos, cells.Contains));
    }

    /// <summary>A new object that draws the meshes of all these as one.</summary>
    public static SceneObject CombineRoad(SceneObject[] roads)
    {
        var combined = new SceneObject("Roads");
        combined.Add<MeshRenderer>().Mesh = Mesh.Combine(
            from road in roads let mesh = road.Get<MeshRenderer>()?.Mesh where mesh != null select (mesh, road.LocalToWorld));
        return combined;
    }

    public override void OnRegister() => Log.Info(" CityRoadProxy register");

    public override void OnRemove()
    {
        Clear();
        Log.Info(" CityRoadProxy remove");
    }

    public void Clear()
    {
        m_delayRefreshTimer?.Cancel();
        m_byCell.Clear();
        m_byIndex.Clear();
        m_stale.Clear();
        m_selection.Clear();
    }

    /// <summary>A road has a record, a new cell or a new model.</summary>
    public void RefreshRoadDataByInfo(CityBuildingInfo road)
    {
        if (!m_byIndex.TryGetValue(road.buildingIndex, out var block))
            m_byIndex[road.buildingIndex] = block = new RoadBlock(road.buildingIndex, road.pos);
        Lay(block, road.pos, isConfirmed: road.IsConfirmed);
    }

    public void RemoveRoadDataByInfo(CityBuildingInfo road)
    {
        if (!m_byIndex.Remove(road.buildingIndex, out var block))
            return;

        TakeUp(block);
        m_selection.Forget(block);
        RefreshAllRoadSprite();
    }

    /// <summary>The template of the road on a cell.</summary>
    public string GetModelIdByType(string modelId, (int x, int y) cell) =>
        modelId + RoadBlock.GetBlockStyle(m_byCell.ContainsKey(cell) ? LinksAt(cell) : RoadLinks.None);

    public bool CheckHasAdjacentByIndex(long index) => m_byIndex.TryGetValue(index, out var block) && LinksAt(block.Cell) != RoadLinks.None;

    /// <summary>Roads in hand keep their look.</summary>
    public void RefreshAllRoadSprite()
    {
        foreach (var block in m_stale.Where(block => !m_selection.IsInHand(block)))
        {
            block.Links = LinksAt(block.Cell);
            block.RefreshSprite();
        }

        m_stale.Clear();
    }

    /// <summary>Many changes in a row become one refresh.</summary>
    public void DelayRefreshAllRoadSprite()
    {
        m_delayRefreshTimer?.Cancel();
        m_delayRefreshTimer = Timer.Start(RefreshDelay, RefreshAllRoadSprite);
    }

    /// <summary>All take the look of a new age.</summary>
    public void ClearAllRendererInfo()
    {
        m_stale.UnionWith(m_byIndex.Values);
        RefreshAllRoadSprite();
    }

    public void AddRoad(CityBuildingDefine type, (int x, int y) cell) =>
        Send(new MsgCL2GSCityAddRoadRequest { Coords = { PosHelper.ClientPosToServerBuildingPos(cell) }, RoadType = (uint)type.id });

    /// <summary>Where the next piece is offered: straight on from the last, or else beside it.</summary>
    public (int x, int y) GetNewRoadPos((int x, int y) last)
    {
        var (cells, (x, y)) = (CityScene.Cells!, last);
        (int x, int y)[] beside = [(x, y - 1), (x, y + 1), (x - 1, y), (x + 1, y)];
        var ahead = Array.IndexOf([RoadLinks.Up, RoadLinks.Down, RoadLinks.Right, RoadLinks.Left], LinksAt(last));
        foreach (var cell in ahead < 0 ? beside : [beside[ahead], .. beside])
        {
            if (!cells.CheckGridIsUeded(cell))
                return cell;
        }

        return cells.GetRandBuildLogic(1);
    }

    // The road or line in hand: RoadSelection
    /// <inheritdoc cref="RoadSelection.IsBlocked"/>
    public bool MultiSelected_IsUse => m_selection.IsBlocked;
    public bool IsSelected() => !m_selection.IsEmpty;
    public bool IsMultiSelected() => m_selection.IsLine;
    public bool IsRotate() => m_selection.IsTurned;
    public bool CheckInMultiSelected((int x, int y) cell) => m_selection.Covers(cell);
    public bool MultiSelectedContain(long index) => m_selection.Contains(index);
    /// <inheritdoc cref="RoadSelection.Take"/>
    public void SelectRoad(long index) => m_selection.Take(index);
    /// <inheritdoc cref="RoadSelection.TakeLine"/>
    public bool SelectLineRoad() => m_selection.TakeLine();
    /// <inheritdoc cref="RoadSelection.ArrowOffsets"/>
    public Vector3[] CalcArrowOffset() => m_selection.ArrowOffsets();
    /// <inheritdoc cref="RoadSelection.DragRoad"/>
    public void MoveRoadPos((int x, int y) cell) => m_selection.DragRoad(cell);
    /// <inheritdoc cref="RoadSelection.DragLine"/>
    public void MoveLinePos((int x, int y) cell) => m_selection.DragLine(cell);
    public void RotateLineRoad() => m_selection.Turn();
    /// <inheritdoc cref="RoadSelection.Targets"/>
    public IEnumerable<((int x, int y) Cell, bool IsUsed)> CheckGridIsUse() => m_selection.Targets();
    /// <inheritdoc cref="RoadSelection.Drop"/>
    public void RoadMove() => m_selection.Drop();
    /// <inheritdoc cref="RoadSelection.PutBack"/>
    public void BackToLogicPos() => m_selection.PutBack();
    /// <inheritdoc cref="RoadSelection.End"/>
    public void ResetSelectedBuild() => m_selection.End();
    /// <inheritdoc cref="RoadSelection.Destroy"/>
    public void SendDestroyRoad(Action<Vector3>? callback) => m_selection.Destroy(callback);

    internal RoadBlock? Find(long index) => m_byIndex.GetValueOrDefault(index);

    internal RoadBlock? At((int x, int y) cell) => m_byCell.GetValueOrDefault(cell);

    private RoadLinks LinksAt((int x, int y) cell) =>
        RoadBlock.LinksAt(cell, beside => m_byCell.TryGetValue(beside, out var block) && !m_selection.IsInHand(block));

    /// <summary>A road that is only being placed leaves a cell to the one that lies there.</summary>
    internal void Lay(RoadBlock block, (int x, int y) cell, bool isConfirmed = true)
    {
        TakeUp(block);
        block.Cell = block.Target = cell;
        if (isConfirmed || !m_byCell.ContainsKey(cell))
            m_byCell[cell] = block;
        m_stale.Add(block);
        MarkAround(cell);
    }

    private void TakeUp(RoadBlock block)
    {
        // When a line slides along itself, the road behind may have taken the cell already.
        if (m_byCell.GetValueOrDefault(block.Cell) == block)
            m_byCell.Remove(block.Cell);
        MarkAround(block.Cell);
    }

    internal void MarkAround((int x, int y) cell)
    {
        var (x, y) = cell;
        foreach (var near in (ReadOnlySpan<(int, int)>)[cell, (x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)])
        {
            if (m_byCell.TryGetValue(near, out var block))
                m_stale.Add(block);
        }
    }
}
