/*
 * Runs an expedition stage from arrival to departure by listening for notices and passing the work
 * to its helpers. Enter switches the game mode, loads the stage's land and, once that has loaded,
 * saves the camera, fills the proxy and calls Prepare, which a retry calls again. Touches go to
 * FieldTouch only while the mode is Expedition. FinishFight clears what one battle leaves behind,
 * while Leave also drops the stage's data and brings the world back. The mode and the proxy's
 * status are the shared state that the late callbacks and the guards check.
 */
using static Client.CmdConstant;

namespace Client;

/// <summary>Turns the world's map into the field of an expedition's stage, and back.</summary>
public sealed class ExpeditionMediator : GameMediator
{
    /// <summary>The expedition's land lies beyond the world, as wide as that.</summary>
    private const int Side = MapTiles.WorldWidth * MapTiles.TileWidth, BlocksBeyond = 3;

    private static readonly UIInfo[] s_windows =
    [
        UI.s_expeditionFightTask, UI.s_expeditionFightReady, UI.s_expeditionFightWar, UI.s_expeditionFightWin, UI.s_expeditionFightFail,
    ];

    private readonly FieldCamera m_camera = new();
    private readonly SlotMarkers m_markers = new();
    private readonly FieldSelection m_selection = new();
    private readonly DragGuide m_guide = new();
    private readonly FieldTouch m_touch;

    public ExpeditionMediator() => m_touch = new FieldTouch(m_selection, m_camera);

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static ExpeditionTroop Troops => SummonerTroopMgr.Instance.ExpeditionTroop;

    private static TerrainManager? Terrain => TerrainManager.Instance;

    private static bool IsOnField => GameModeManager.Instance.CurGameMode == GameModeType.Expedition;

    /// <summary>
    /// Removal in mid-stage brings the world back with an empty callback, so no window opens. That
    /// step is skipped while the core itself is being cleared.
    /// </summary>
    public override void OnRemove()
    {
        FinishFight();
        m_markers.Destroy();
        if (IsOnField && !CoreUtils.IsClearCore)
            ReturnToWorld(() => { });
        base.OnRemove();
    }

    protected override void Listen()
    {
        On(EnterExpeditionMap, Enter);
        On(ExitExpeditionMap, Leave);
        On(RetryExpedtionFight, Prepare);
        On(ExpeditionFightStart, OnFightStart);
        On(ExpeditionFightFinish, FinishFight);
        // With the status at None there is no stage to give up, so a reconnect then changes
        // nothing.
        On(NetWorkReconnecting, () =>
        {
            if (Expedition.ExpeditionStatus != ExpeditionFightStatus.None)
                Leave();
        });
        On(ExpeditionPrepareTroopChanage, m_markers.Refresh);
        // The army's record outlives this notice, so its objectId can still be read here to drop
        // it from the selection.
        On(ExpeditionTroopRemove, army => m_selection.Remove(army.objectId));

        On(ExpeditionSelectEnemyToMarch, PreviewMarch);
        On(ExpeditionClearSelectEnemyToMarch, param => param.TroopObjectIds.ForEach(m_selection.HideLine));
        On(ExpeditionSelectTroopByUI, SelectFromList);
        On(ExpeditionMutiSelectTroopByUI, m_selection.Clear);
        On(ExpeditionSelectTroopDragMoveByUI, id =>
        {
            // The list can name a troop that has no figure on the map, and a drag needs one to
            // start from.
            if (TroopHelp.GetArmyLandObjData(id) is { } army && army.gameobject.Exists())
                m_touch.BeginFromList(army);
        });

        OnTouch(TouchColliderBegin, m_touch.Begin);
        OnTouch(TouchColliderMove, m_touch.Move);
        OnTouch(TouchColliderEnd, m_touch.End);
        On(CancleTouchCollider, () =>
        {
            if (IsOnField)
                m_touch.Clear();
        });
    }

    /// <summary>
    /// The old tiles are cleared before the new ones are read. Whatever needs the new land belongs
    /// in the callback, not after the call.
    /// </summary>
    private static void ShowLand(string tiles, int blocksBeyond, Action shown)
    {
        Terrain?.ClearMapTileBrief();
        Terrain?.ReadMapBriefDataFromFile2(tiles, 0, blocksBeyond, shown);
    }

    private void OnTouch(Note<TouchColliderData> name, Action<TouchColliderData> act) => On(name, touch =>
    {
        if (IsOnField)
            act(touch);
    });

    /// <summary>A second call while the land is loading does nothing.</summary>
    private void Enter(ExpeditionDefine? level)
    {
        // A null level is looked up as battle 0. Without a battle record nothing has changed yet,
        // so returning here leaves the world as it was.
        if (IsOnField || Data.Find<ExpeditionBattleDefine>(level?.battleID ?? 0) is not { } battle)
            return;

        // The mode changes before the land is asked for, which is what makes the guard above stop
        // a second call during loading.
        GameModeManager.Instance.ChangeMode(GameModeType.Expedition);
        WorldMainCamera.Instance!.enableReboundXY = true;
        Notify(SetFogBorderVisible, false);
        ShowLand($"{battle.mapID}_data", BlocksBeyond, () =>
        {
            // The range is one Side wide on both axes: 0 to Side - 1 on the first, and 3 * Side to
            // 4 * Side - 1 on the second, past the three blocks given to ShowLand.
            Expedition.SetMapRange(0, Side - 1, Side * BlocksBeyond, (Side * (BlocksBeyond + 1)) - 1);
            // This must come before Prepare, whose LookAtStage overwrites the very limits and view
            // that are saved here.
            m_camera.Save();
            UI.s_expeditionFight.Close();
            UI.s_battleMain.Close();
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpBattleStart);
            // Prepare gives up when the proxy lacks either config, so the data goes in before it
            // is called.
            Expedition.InitData(level, battle);
            m_markers.Create(level!.troopsNumber);
            Prepare();
        });
    }

    private void Prepare()
    {
        if (Expedition is not { ExpeditionCfg: { } level, ExpeditionBattleCfg: { } battle })
            return;

        m_camera.LookAtStage();
        m_guide.End();
        // The status has to be set before the enemy formations are requested, because a model that
        // arrives in any status but the two of preparation is destroyed.
        Expedition.ExpeditionStatus = ExpeditionFightStatus.PrepareNormal;
        m_markers.Refresh();
        Expedition.GetAllMonsterTroopData().ForEach(Troops.CreatePreviewMonsterFormation);
        UI.s_expeditionFightTask.Show(new ExpeditionFightTaskViewData { ExpeditionCfg = level, ExpeditionBattleCfg = battle });
    }

    private void Leave()
    {
        if (!IsOnField)
            return;

        m_selection.Clear();
        // From here on, a preview model that is still loading will be thrown away on arrival
        // instead of appearing in the world.
        Expedition.ExpeditionStatus = ExpeditionFightStatus.None;

        // A lost connection ends the expedition in any of its windows.
        Array.ForEach(s_windows, static window => window.Close());
        FinishFight();
        m_markers.Destroy();
        Expedition.ClearAllData();
        ReturnToWorld(() =>
        {
            UI.s_expeditionFight.Show();
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpBattleEnd);
        });
    }

    private void ReturnToWorld(Action returned)
    {
        Notify(SetFogBorderVisible, true);
        // The mode stays Expedition until the world's tiles are in. The camera gets its old limits
        // first, and the caller's own step runs last, in world mode.
        ShowLand(MapFile.WorldTiles, 0, () =>
        {
            m_camera.Restore();
            GameModeManager.Instance.ChangeMode(GameModeType.World);
            returned();
        });
    }

    private void FinishFight()
    {
        // Stopping the touch first cancels the edge scroll timer, which would otherwise go on
        // drawing lines through a selection that has been destroyed.
        m_touch.Stop();
        m_selection.Destroy();
        m_guide.End();
        Troops.Clear();
    }

    private void OnFightStart()
    {
        m_markers.Refresh();
        // The guide is only for a stage of level 1 that has no record of progress yet.
        if (Expedition.ExpeditionCfg is { level: 1, ID: var id } && ExpeditionProgress.RecordOf(id) == null)
            m_guide.Show();
    }

    private void PreviewMarch(SelectEnemyToMarchPreviewParam march)
    {
        // A line needs both ends, so nothing is drawn when either troop or its figure is gone.
        if (TroopHelp.GetArmyLandObjData(march.PlayerTroopObjectId)?.gameobject.OrNull() is { } own
            && TroopHelp.GetArmyLandObjData(march.EnemyTroopObjectId)?.gameobject.OrNull() is { } enemy)
            m_selection.DrawLine(march.PlayerTroopObjectId, own.Position.XZ(), enemy.Position.XZ());
    }

    private void SelectFromList(long id)
    {
        // Choosing the only selected troop again would clear and rebuild the same selection, so it
        // is left alone.
        if (m_selection.IsOnly(id) || TroopHelp.GetArmyLandObjData(id) is not { } army || army.gameobject.IsMissing())
            return;

        m_selection.Clear();
        m_selection.Select(army, isPress: false);
    }
}
