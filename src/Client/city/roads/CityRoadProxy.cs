using Protomsg;

namespace Client;

/// <summary>The roads of the player's city by their cells, so that each shows the piece that joins its neighbours.</summary>
public sealed partial class CityRoadProxy : GameProxy
{
    public const string ProxyNAME = nameof(CityRoadProxy);

    private const double RefreshDelay = 0.03;

    private readonly Dictionary<(int x, int y), RoadBlock> m_byCell = [];
    private readonly Dictionary<long, RoadBlock> m_byIndex = [];

    /// <summary>Their sprites must be chosen again.</summary>
    private readonly HashSet<RoadBlock> m_stale = [];

    private Timer? m_delayRefreshTimer;

    private static CityGlobalMediator CityScene => Global<CityGlobalMediator>();

    /// <summary>Gives the roads of another player's city the templates that join them.</summary>
    public static void RefreshOtherRoads(IReadOnlyCollection<BuildingObjData> roads)
    {
        var cells = roads.Select(road => road.buildingInfoEntity!.pos).ToHashSet();
        foreach (var road in roads)
            road.curmodelId += RoadBlock.GetBlockStyle(RoadBlock.LinksAt(road.buildingInfoEntity!.pos, cells.Contains));
    }

    /// <summary>A new object that draws the meshes of all these as one.</summary>
    public static SceneObject CombineRoad(SceneObject[] roads)
    {
        var combined = new SceneObject("Roads");
        combined.Add<MeshRenderer>().Mesh = Mesh.Combine(
            from road in roads let mesh = road.Get<MeshRenderer>()?.Mesh where mesh != null select (mesh, road.LocalToWorld));
        return combined;
    }

    public override void OnRegister() => CoreUtils.logService.Info(" CityRoadProxy register");

    public override void OnRemove()
    {
        Clear();
        CoreUtils.logService.Info(" CityRoadProxy remove");
    }

    public void Clear()
    {
        m_delayRefreshTimer?.Cancel();
        m_byCell.Clear();
        m_byIndex.Clear();
        m_stale.Clear();
        m_selection.Clear();
        (m_isLifted, m_isRotate) = (false, false);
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
        m_selection.Remove(block);
        RefreshAllRoadSprite();
    }

    /// <summary>The template of the road on a cell.</summary>
    public string GetModelIdByType(string modelId, (int x, int y) cell) =>
        modelId + RoadBlock.GetBlockStyle(m_byCell.ContainsKey(cell) ? LinksAt(cell) : RoadLinks.None);

    public bool CheckHasAdjacentByIndex(long index) => m_byIndex.TryGetValue(index, out var block) && LinksAt(block.Cell) != RoadLinks.None;

    /// <summary>Roads in hand keep their look.</summary>
    public void RefreshAllRoadSprite()
    {
        foreach (var block in m_stale.Where(block => !IsInHand(block)))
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

    private RoadLinks LinksAt((int x, int y) cell) =>
        RoadBlock.LinksAt(cell, beside => m_byCell.TryGetValue(beside, out var block) && !IsInHand(block));

    /// <summary>A road that is only being placed leaves a cell to the one that lies there.</summary>
    private void Lay(RoadBlock block, (int x, int y) cell, bool isConfirmed = true)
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

    private void MarkAround((int x, int y) cell)
    {
        var (x, y) = cell;
        foreach (var near in (ReadOnlySpan<(int, int)>)[cell, (x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)])
        {
            if (m_byCell.TryGetValue(near, out var block))
                m_stale.Add(block);
        }
    }
}
