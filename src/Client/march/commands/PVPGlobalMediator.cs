namespace Client;

/// <summary>Runs the marches of the world map for one login, and tells the server where the camera looks.</summary>
public sealed class PVPGlobalMediator : GameMediator
{
    /// <summary>While the camera moves by itself or slides, its place is looked at no more often than this, in seconds.</summary>
    private const double CheckInterval = 0.5;

    /// <summary>From this many client units off the served area's middle, a new one is asked for.</summary>
    private const int ReportDistance = 30;

    private double m_lastCheck = double.NegativeInfinity;
    private bool m_hasReported;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    // Later(marches): Update (the camera's follow, the hover ring, the end of a drag, two fingers) and BindUIEvent (the 2D touches).
    public override void LateUpdate()
    {
        AutoMoveMgr.Instance.Update();
        Map.TroopMgr?.UpdateArmyDir();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        Clear(isNet: true);
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
    }

    /// <param name="isNet">Whether the marks of the selection go too. A reconnect leaves them.</param>
    public void Clear(bool isNet)
    {
        Map.Clear();
        SummonerTroopMgr.Instance.Clear();
        AutoMoveMgr.Instance.Clear();

        // Later(marches): RemoveTroopLine; if isNet, RemoveSelectEffect and RemovePlaySelectEffectTimer.
        if (isNet)
            Map.MapSelectEffectHandler?.Remove();
        TroopLodMgr.Instance?.DropPending();
    }

    public void OnWorldViewChange(float x, float y, float dxf)
    {
        // Until the city stands the camera is anywhere, and the server's view is at the city already.
        if (!PlayerProxy.LoadCityFinished)
            return;
        if (Time.Now - m_lastCheck < CheckInterval && WorldMainCamera.Instance is { } camera && (camera.IsAutoMoving() || camera.IsSlipping()))
            return;

        m_lastCheck = Time.Now;
        CheckMapViewOutDis(x, y);
    }

    /// <summary>The first move is reported however short it is.</summary>
    public void CheckMapViewOutDis(float x, float y)
    {
        var distance = Vector2.Distance(Proxy<RssProxy>().GetMapMoveCenter(), new Vector2(x, y));
        if (distance == 0 || (m_hasReported && distance < ReportDistance))
            return;

        Proxy<RssProxy>().SendMapMove((long)x, (long)y);
        m_hasReported = true;
    }

    protected override void InitData()
    {
        Map.Initialize();
        SummonerTroopMgr.Instance.Initialize();
        IsOpenUpdate = true;
        WorldMainCamera.Instance?.AddViewChange(OnWorldViewChange);

        // Later(marches): the three durations of Config, and CreateSelectEffect.
    }

    protected override void Listen()
    {
        // Later(marches): the notifications of touches, selections, drawn lines and the camera's follow, and MapViewChange.
        On(CmdConstant.NetWorkReconnecting, OnReconnecting);
        On<List<LandObjDataBase>>(CmdConstant.LandObjRemove, RemoveMarches);
        On<List<MapObjectChangeData>>(CmdConstant.MapObjectChange, ApplyRecords);
    }

    private static void RemoveMarches(List<LandObjDataBase> removed)
    {
        foreach (var data in removed)
        {
            if (!TroopHelp.IsTroopType(data.objectType))
                continue;

            Map.TroopLinesHandler?.GetITroopLine().RemoveTroopLine(data.objectId);
            Map.TroopMgr?.RemoveTroop(data.objectId);

            // Later(marches): OnTouchUnSelect("", "") if it is the selected march.
        }
    }

    private static void ApplyRecords(List<MapObjectChangeData> changes)
    {
        foreach (var change in changes)
        {
            if (change.MapObjectInfo is not { } info)
                continue;

            if (info.objectType < 1)
                Map.UpdateMapDataHandler?.UpdateMapData(info);
            else
                Map.UpdateMapDataHandler?.InitMapData(info);
        }
    }

    /// <summary>The marches of the guide's films are not the server's, and would not come back.</summary>
    private void OnReconnecting()
    {
        if (GuideProxy.IsGuideing)
            return;

        Notify(CmdConstant.MapClearTroopHud);
        Clear(isNet: false);
    }
}
