using Protomsg;

namespace Client;

/// <summary>The road or the straight line of roads that the player has taken: moving, turning and removing it.</summary>
internal sealed class RoadSelection(CityRoadProxy roads)
{
    /// <summary>The first is the road that was tapped, about which a line turns.</summary>
    private readonly List<RoadBlock> m_selection = [];

    /// <summary>The selection has left its cells, and its neighbours do not join it any more.</summary>
    private bool m_isLifted;

    private bool m_isTurned;

    /// <summary>A selected road is held over a cell that is taken.</summary>
    public bool IsBlocked => Targets().Any(target => target.IsUsed);

    public bool IsEmpty => m_selection.Count == 0;

    public bool IsLine => m_selection.Count > 1;

    public bool IsTurned => IsLine && m_isTurned;

    private static CityGlobalMediator CityScene => Global<CityGlobalMediator>();

    public bool Covers((int x, int y) cell) => m_selection.Exists(block => block.Cell == cell);

    public bool Contains(long index) => m_selection.Exists(block => block.buildingIndex == index);

    public bool IsInHand(RoadBlock block) => m_isLifted && m_selection.Contains(block);

    /// <summary>Forgets a road that is gone.</summary>
    public void Forget(RoadBlock block) => m_selection.Remove(block);

    public void Clear()
    {
        m_selection.Clear();
        (m_isLifted, m_isTurned) = (false, false);
    }

    /// <summary>Does nothing for a building that is no road.</summary>
    public void Take(long index)
    {
        if (roads.Find(index) is not { } block)
            return;

        End();
        m_selection.Add(block);
    }

    /// <summary>Takes the longer of the two lines through the selected road; of equal ones the row. False without a selection.</summary>
    public bool TakeLine()
    {
        if (m_selection is not [var anchor, ..])
            return false;
        if (anchor.Model == null)
        {
            Log.Error("选中道路初始化失败");
            Notify(CmdConstant.OnCloseBuildingHudMenu, null);
            return false;
        }

        Take(anchor.buildingIndex);
        List<RoadBlock> column = [.. Walk(0, 1), .. Walk(0, -1)], row = [.. Walk(-1, 0), .. Walk(1, 0)];
        m_selection.AddRange(column.Count > row.Count ? column : row);
        m_selection.ForEach(block => block.Model?.Get<CityBuildingLogic>()?.RoadLineMat());
        CityScene.OnLineChanged();
        return true;

        IEnumerable<RoadBlock> Walk(int dx, int dy)
        {
            for (var block = anchor; roads.At((block.Cell.x + dx, block.Cell.y + dy)) is { } next; block = next)
                yield return next;
        }
    }

    /// <summary>How far each of the four arrows stands from where it would for one road, in half cells.</summary>
    public Vector3[] ArrowOffsets()
    {
        var (low, high) = (Vector3.Zero, Vector3.Zero);
        foreach (var block in m_selection)
        {
            var away = new Vector3(block.Target.x - m_selection[0].Target.x, 0, block.Target.y - m_selection[0].Target.y);
            (low, high) = (Vector3.Min(low, away), Vector3.Max(high, away));
        }

        var mid = low + high;
        return [mid with { Z = 2 * high.Z }, mid with { X = 2 * high.X }, mid with { Z = 2 * low.Z }, mid with { X = 2 * low.X }];
    }

    /// <summary>A single road is dragged; the scene moves its model.</summary>
    public void DragRoad((int x, int y) cell)
    {
        if (m_selection is [var road, ..] && road.Cell != cell)
            Lift();
    }

    /// <summary>Holds the selection so that its first road is over that cell.</summary>
    public void DragLine((int x, int y) cell)
    {
        if (m_selection is not [{ Target: var from }, ..] || from == cell)
            return;

        Lift();
        m_selection.ForEach(block => block.Target = (block.Target.x + cell.x - from.x, block.Target.y + cell.y - from.y));
        m_selection.ForEach(PlaceModel);
    }

    public void Turn()
    {
        if (!IsLine)
            return;

        Lift();
        m_isTurned = true;
        foreach (var block in m_selection)
        {
            block.TurnAbout(m_selection[0].Target);
            block.RefreshSprite();
            PlaceModel(block);
        }

        CityScene.OnLineChanged();
    }

    /// <summary>The cells over which the selection is held. Those that it leaves count as free.</summary>
    public IEnumerable<((int x, int y) Cell, bool IsUsed)> Targets() => m_selection.Select(block =>
        (block.Target, !Covers(block.Target) && CityScene.Cells?.CheckGridIsUeded(block.Target) != false));

    /// <summary>Lays the selection where it is held and asks the server, or takes it back from cells that are taken.</summary>
    public void Drop()
    {
        if (IsBlocked)
        {
            PutBack();
            return;
        }

        var request = new MsgCL2GSCityMoveRoadRequest();
        foreach (var block in m_selection.Where(block => block.Target != block.Cell))
        {
            request.Olds.Add(PosHelper.ClientPosToServerBuildingPos(block.Cell));
            request.News.Add(PosHelper.ClientPosToServerBuildingPos(block.Target));
        }

        if (request.Olds.Count > 0)
            Send(request);
        PutDown();
    }

    /// <summary>Ends the selection where it was taken.</summary>
    public void PutBack()
    {
        foreach (var block in m_selection.Where(block => block.Target != block.Cell))
        {
            block.Target = block.Cell;
            PlaceModel(block);
        }

        End();
    }

    /// <summary>Ends the selection. A line that was turned stays so, if it can.</summary>
    public void End()
    {
        if (m_selection.Exists(block => block.Target != block.Cell))
            Drop();
        else if (m_isLifted)
            PutDown();
        if (IsLine)
            m_selection.ForEach(block => block.Model?.Get<CityBuildingLogic>()?.BuildResetMat());
        m_selection.Clear();
    }

    /// <param name="callback">Gets the place of each road that goes.</param>
    public void Destroy(Action<Vector3>? callback)
    {
        var taken = m_selection.ToList();
        var request = new MsgCL2GSCityRemoveRoadRequest();
        request.Coords.Add(taken.Select(road => PosHelper.ClientPosToServerBuildingPos(road.Cell)));
        foreach (var model in taken.Select(road => road.Model).OfType<SceneObject>())
            callback?.Invoke(model.Position);
        PutBack();
        foreach (var road in taken.Select(road => road.Building).OfType<CityBuildingInfo>())
            Notify(CmdConstant.RemoveBuild, road);
        if (taken.Count > 0)
            Send(request);
    }

    private static void PlaceModel(RoadBlock block) =>
        block.Model?.LocalPosition = CityScene.Layout.ConvertMeshGirdToLocal(block.Target.x, block.Target.y);

    private void Lift()
    {
        if (m_isLifted)
            return;

        m_isLifted = true;
        m_selection.ForEach(block => roads.MarkAround(block.Cell));
        roads.RefreshAllRoadSprite();
    }

    private void PutDown()
    {
        (m_isLifted, m_isTurned) = (false, false);
        m_selection.ForEach(block => roads.Lay(block, block.Target, block.Building is { IsConfirmed: true }));
        roads.RefreshAllRoadSprite();
    }
}
