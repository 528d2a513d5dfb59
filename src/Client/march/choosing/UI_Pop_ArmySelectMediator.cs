namespace Client;

/// <summary>The pop-up that chooses who goes to a target. While it is open the camera stands back, and the map takes no commands.</summary>
public sealed class UI_Pop_ArmySelectMediator(SceneObject go) : WindowMediator<UI_Pop_ArmySelectView>(go)
{
    private const string Overview = "FTE_Scout";
    private const float ZoomMilliseconds = 300, PanMilliseconds = 200;

    private IMarchChoice m_choice = null!;
    private OpenPanelData m_target = null!;
    private Timer? m_timer;
    private float m_cameraHeight;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    public override void WinClose()
    {
        // The window of a new march takes the model over.
        if (!UI.s_createAnmy.IsActive)
            CoreUtils.assetService.Destroy(m_target.TakeModel());

        m_timer?.Cancel();
        m_choice.Leave();
        Marches.IsArmyPopUITargetMarch = false;
        Camera.SetCameraDxf(Math.Max(m_cameraHeight, Camera.getCameraDxf(Overview)), ZoomMilliseconds);
    }

    protected override void Listen()
    {
        On(CmdConstant.OnTroopDataChanged, () => m_choice.OnRefreshView());
        On(CmdConstant.MapMonsterRemove, id => CloseIf(id == m_target.id));
        On(CmdConstant.MapObjectStatusChange, id => CloseIf(id == m_target.id
            && TroopHelp.GetArmyLandObjData(id) is { } army && TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH)));
        On(CmdConstant.ExpeditionTroopRemove, OnExpeditionTroopRemove);
        On([CmdConstant.ExpeditionFightFinish, CmdConstant.NetWorkReconnecting], Close);
    }

    protected override void InitData()
    {
        (m_target, m_cameraHeight) = (OpenData<OpenPanelData>(), Camera.getCurrentCameraDxf());
        var shown = TroopHelp.GetLandObjData(m_target.id);
        (Marches.PopUITargetMarchEntityId, Marches.IsArmyPopUITargetMarch) = (m_target.id, true);
        Marches.TroopSelectTargetPos = (shown?.objectPos ?? m_target.pos) * 1000;

        Camera.SetCameraDxf(Camera.getCameraDxf(Overview), ZoomMilliseconds);
        if (m_target is { type: OpenPanelType.Reinfore or OpenPanelType.GuildBuilding, pos: { X: > 0, Y: > 0 } }
            && shown is not ArmyLandObjData { isRally: true })
            Camera.ViewTerrainPos(m_target.pos.X, m_target.pos.Y, PanMilliseconds);

        var expedition = SummonerTroopMgr.Instance.ExpeditionTroop;
        m_choice = GameModeManager.Instance.CurGameMode == GameModeType.Expedition
            ? new ExpeditionMarchChoice(view, m_target, () => [.. expedition.GetPlayerTroopDatas(), .. expedition.GetEnemyDatas()])
            : new WorldMarchChoice(view, m_target);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_StandardButton_Yellow.OnOrder(() =>
        {
            if (!UI.s_createMainTroops.IsClosing)
                m_choice.Go();
        });
        view.m_ck_selectAll_GameToggle.ValueChanged.AddListener(m_choice.OnSelectAll);
        m_choice.Open();
        m_timer = Every(1, m_choice.UpdateTimer);
    }

    private void CloseIf(bool isTargetGone)
    {
        if (isTargetGone)
            Close();
    }

    private void OnExpeditionTroopRemove(ArmyData troop)
    {
        if (troop.objectId == m_target.id)
            Close();
        else if (troop.isPlayerHave)
            m_choice.OnRefreshView();
    }
}
