/*
 * The status in ExpeditionProxy decides what the window allows. In PrepareNormal the player edits
 * slots, and PreparePreview shows the field without the briefing. A start sets WatingForStart and
 * calls up the banner; the notice at the banner's end sends the challenge, and the answer creates
 * the armies, sets Fightting and opens the battle window. Without an answer GiveUp returns to
 * PrepareNormal. The troops are kept by the proxy and their figures by SummonerTroopMgr, so each
 * change of a slot must reach both as well as the cell.
 */
using Engine.UI;
using SprotoType;
using static Client.ExpeditionFightStatus;

namespace Client;

/// <summary>The briefing of a stage: its goals and enemies, and the slots that the player fills with troops. Also shown in the battle.</summary>
public sealed class UI_IF_ExpeditionFightTaskMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightTaskView>(go)
{
    private const int CountText = 181104, LeaveText = 805010, PowerHelp = 6000;
    /// <summary>
    /// Counted from the sending of the challenge, not from the click on start.
    /// </summary>
    private const double ReplySeconds = 10;

    private ExpeditionFightTaskViewData m_viewData = null!;
    /// <summary>
    /// Slots count from 1 and this array from 0, so slot 1 is the cell at index 0.
    /// </summary>
    private UI_Item_ExpeditionFightList_SubView[] m_troopViewList = [];

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static ExpeditionTroop Troops => SummonerTroopMgr.Instance.ExpeditionTroop;

    private static ExpeditionFightStatus Status
    {
        get => Expedition.ExpeditionStatus;
        set => Expedition.ExpeditionStatus = value;
    }

    /// <summary>
    /// The stage's number, held to the cells that exist: 3 gives 3, and 7 gives 5.
    /// </summary>
    private int SlotCount => Math.Min(m_viewData.ExpeditionCfg.troopsNumber, m_troopViewList.Length);

    public override bool onMenuBackCallback()
    {
        GoBack();
        return true;
    }

    public override void WinClose()
    {
        // Enemy descriptions are opened from this window and would otherwise be left standing
        // after it.
        UI.s_battleTroopsTips.Close();
        UI.s_buffList.Close();
    }

    protected override void Listen()
    {
        On(CmdConstant.CreateExpeditionTroop, CreateTroop);
        On(CmdConstant.ExpeditionReadyAniEnd, StartExpedition);
        OnRaw(Expedition_ExpeditionChallenge.TagName, note =>
        {
            // Another kind of body under the same tag is not taken for an answer.
            if (note.Body is Expedition_ExpeditionChallenge.response answer)
                OnOpenFightResponse(answer);
        });
    }

    protected override void InitData()
    {
        m_viewData = OpenData<ExpeditionFightTaskViewData>();
        m_troopViewList =
        [
            view.m_UI_Item_ExpeditionFightList1, view.m_UI_Item_ExpeditionFightList2, view.m_UI_Item_ExpeditionFightList3,
            view.m_UI_Item_ExpeditionFightList4, view.m_UI_Item_ExpeditionFightList5,
        ];
        ShowPanels(isBriefing: true, isPreview: false);
        view.m_UI_Item_ExpeditionFightTask.Show(m_viewData.ExpeditionCfg);
        ShowEnemies();
        InitTroopListView();
        new BuffRow(view.m_UI_Item_MainIFBuff).RefreshCityBuffView();
        // In the battle the window only informs. This must follow InitTroopListView, whose refresh
        // enables the start buttons as soon as one troop stands in a slot.
        if (Status == Fightting)
        {
            view.m_btn_preview.SetVisible(false);
            EnableStart(false);
        }
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(GoBack);
        view.m_btn_start1.OnClick(OnClickedStart);
        view.m_btn_start2.OnClick(OnClickedStart);
        view.m_btn_preview.OnClick(() =>
        {
            // The status changes along with the panels, because GoBack reads it to tell a return
            // to the briefing from leaving the map.
            Status = PreparePreview;
            ShowPanels(isBriefing: false, isPreview: true);
        });
        view.m_btn_info_GameButton.OnClick(() =>
            HelpTip.CreateTip(PowerHelp, view.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    /// <summary>
    /// Callers set at most one of the two. With neither, all panels are hidden, as while the battle
    /// is being called.
    /// </summary>
    private void ShowPanels(bool isBriefing, bool isPreview)
    {
        view.m_img_mask_PolygonImage.SetVisible(isBriefing);
        view.m_pl_buff_GridLayoutGroup.SetVisible(isPreview);
        Show(view.m_pl_center_Animator, isBriefing);
        Show(view.m_pl_side_Animator, isBriefing);
        Show(view.m_pl_preview_Animator, isPreview);

        static void Show(Animator panel, bool isShown)
        {
            panel.SetVisible(isShown);
            if (isShown)
                ClientUtils.PlayUIAnimation(panel, "Show");
        }
    }

    private void ShowEnemies()
    {
        var enemies = Expedition.GetAllMonsterTroopData();
        UI_Item_ExpenditionCaptain_SubView[] cells =
        [
            view.m_UI_Item_ExpenditionCaptain1, view.m_UI_Item_ExpenditionCaptain2, view.m_UI_Item_ExpenditionCaptain3,
            view.m_UI_Item_ExpenditionCaptain4, view.m_UI_Item_ExpenditionCaptain5,
        ];
        cells.Fill(enemies.Count, (cell, index) =>
        {
            var enemy = enemies[index];
            // The point is worked out at the click, from where the cell is then. The offset is
            // half the head's scaled width: 120 wide at a scale of 0.5 gives 30.
            cell.Show(enemy.TroopsCfg.heroID1, enemy.TroopsCfg.heroLevel1, () => UI.s_battleTroopsTips.Show(new BattleTroopsTipsData
            {
                ScreenPosition = CoreUtils.uiManager.GetUICamera().WorldToScreenPoint(cell.gameObject.Position),
                EnemyTroopIndex = enemy.Index,
                Offset = new(cell.m_UI_Model_CaptainHead.gameObject.Rect()!.Width / 2 * cell.m_UI_Model_CaptainHead.gameObject.LocalScale.X, 0),
            }));
        });
    }

    private void InitTroopListView()
    {
        // Has to come before the loop, which fills each cell from the proxy. In other statuses the
        // proxy's troops are shown as they are.
        if (Status == PrepareNormal)
            RestoreTroops();
        foreach (var (index, cell) in m_troopViewList.Index())
        {
            cell.RemoveTroop();
            // Cells beyond the stage's number are locked and get neither a troop nor listeners.
            cell.SetViewType(index < SlotCount ? FightTroopViewType.Normal : FightTroopViewType.Lock);
            if (index < SlotCount)
                FillSlot(cell, index + 1);
        }

        // Needed even after the loop, since CreateTroop refreshes only for a slot that has a
        // troop.
        RefreshTroops();
    }

    /// <summary>The troops of the last challenge stand ready again.</summary>
    private void RestoreTroops()
    {
        // Both the number of troops and their slots are held to this stage: with three slots, a
        // cached troop of slot 4 is not restored.
        foreach (var troop in Expedition.GetPlayeyTroopDataCache().Take(SlotCount).Where(troop => troop.Index <= SlotCount))
            Expedition.AddPlayerTroop(troop.Index, troop.MainHeroId, troop.DeputyHeroId, troop.Soldiers, isFromCache: true);
    }

    private void FillSlot(UI_Item_ExpeditionFightList_SubView cell, int slot)
    {
        if (Status == PrepareNormal)
        {
            CreateTroop(slot);
            cell.AddAddListener(() => WhilePreparing(() => FightHelper.Instance.OpenCreateArmyPanel(
                new OpenPanelData(0, OpenPanelType.Common) { ExpeditionTroopIndex = slot })));
            cell.AddRemoveListener(() => WhilePreparing(() => RemoveTroop(slot)));
            return;
        }

        // Outside preparation a slot shows its captain but can be neither filled nor emptied.
        if (Expedition.GetPlayerTroopData(slot) is { } troop)
            cell.SetTroop(Proxy<HeroProxy>().GetHeroByID(troop.MainHeroId));
        cell.m_img_normal_GameButton.SetInteractable(false);
        cell.m_btn_reduce_GameButton.SetVisible(false);
    }

    private static void WhilePreparing(Action act)
    {
        // The listeners stay on the cells when the status moves on, so it is tested at each click
        // and not when they are added.
        if (Status == PrepareNormal)
            act();
    }

    private void CreateTroop(long slot)
    {
        // An empty slot is left alone, which lets FillSlot call this for every open slot.
        if (Expedition.GetPlayerTroopData(slot) is not { } troop)
            return;

        m_troopViewList[slot - 1].SetTroop(Proxy<HeroProxy>().GetHeroByID(troop.MainHeroId));
        Troops.CreatePreviewPlayerFormation(troop);
        OnSlotChanged(slot);
    }

    private void RemoveTroop(long slot)
    {
        // The proxy comes first, because the refresh at the end counts the troops that it still
        // holds.
        Expedition.RemovePlayerTroop(slot);
        Troops.DestroyPreviewPlayerFormation(slot);
        m_troopViewList[slot - 1].RemoveTroop();
        OnSlotChanged(slot);
    }

    private void OnSlotChanged(long slot)
    {
        RefreshTroops();
        Notify(CmdConstant.ExpeditionPrepareTroopChanage, (int)slot);
    }

    /// <summary>The first free slot is marked. The tip compares the soldiers of both sides.</summary>
    private void RefreshTroops()
    {
        // With slots 1 and 3 of three filled, this is 2. When all are filled it is 0, which no
        // cell matches, so none is marked.
        var free = Status == PrepareNormal || Status == PreparePreview
            ? Enumerable.Range(1, SlotCount).FirstOrDefault(slot => Expedition.GetPlayerTroopData(slot) == null) : 0;
        foreach (var (index, cell) in m_troopViewList.Index())
            cell.SetSelected(index + 1 == free);
        view.m_lbl_tropNum_LanguageText.Set(CountText, Expedition.GetPlayerTroopCount(), m_viewData.ExpeditionCfg.troopsNumber);
        EnableStart(Expedition.GetPlayerTroopCount() > 0);
        var power = ArmyFigures.Power(Expedition.GetReadySoldiers());
        // Without soldiers there is no strength to compare, and the tip stays hidden.
        view.m_lbl_tip_LanguageText.SetVisible(power > 0);
        view.m_lbl_tip_LanguageText.Set(FightHelper.Instance.GetFightingDifficultTip(
            power, Expedition.GetAllMonsterTroopData().Sum(enemy => (long)enemy.MonsterCfg.powerAdvise)));
    }

    private void EnableStart(bool isEnabled)
    {
        view.m_btn_start1.Enable(isEnabled);
        view.m_btn_start2.Enable(isEnabled);
    }

    private void OnClickedStart()
    {
        // A second click finds the status already changed and does nothing. RequireOpen is asked
        // last, only when there are troops to send.
        if (Status == WatingForStart || Expedition.GetPlayerTroopCount() == 0 || !Expedition.RequireOpen())
            return;

        // Set before the banner is shown, because StartExpedition ignores the banner's end in any
        // other status.
        Status = WatingForStart;
        Troops.SwitchTroopShowing(false);
        ShowPanels(isBriefing: false, isPreview: false);
        UI.s_expeditionFightReady.Show();
    }

    private void StartExpedition()
    {
        var troops = Expedition.GetAllPlayerTroopData();
        if (Status != WatingForStart || troops.Count == 0)
            return;

        // From this cache RestoreTroops fills the slots the next time a stage is prepared.
        Expedition.CachePlayerTroopData(troops);
        // The delay is not cancelled by an answer; GiveUp finds out from the status whether it
        // still has anything to do.
        After(ReplySeconds, GiveUp);
        Expedition.Ask(new Expedition_ExpeditionChallenge.request
        {
            id = m_viewData.ExpeditionCfg.ID,
            troops = troops.ConvertAll(troop => new Expedition_ExpeditionChallenge.request.Troops
            {
                mainHeroId = troop.MainHeroId, deputyHeroId = troop.DeputyHeroId, soldiers = troop.Soldiers, armyIndex = troop.Index,
            }),
        });
    }

    /// <summary>Nobody has answered.</summary>
    private void GiveUp()
    {
        // After an answer the status is Fightting. Otherwise the figures and the briefing come
        // back with the slots unchanged, so the player can start again.
        if (Status != WatingForStart)
            return;

        Status = PrepareNormal;
        Troops.SwitchTroopShowing(true);
        ShowPanels(isBriefing: true, isPreview: false);
    }

    private void OnOpenFightResponse(Expedition_ExpeditionChallenge.response answer)
    {
        // Must come before the armies are created, since they go into the same Troops that is
        // emptied here.
        Troops.Clear();
        Expedition.SetFightEndTime(answer.endTime);
        Expedition.GetAllMonsterTroopData().ForEach(Troops.CreateEnemyArmyData);
        Expedition.GetAllPlayerTroopData().ForEach(Troops.CreatePlayerArmyData);
        // Set before the battle window opens and the start is announced, so that whoever reads the
        // status then finds the fight begun.
        Status = Fightting;
        UI.s_expeditionFightWar.Show(new ExpeditionFightWarViewData
        {
            ExpeditionCfg = m_viewData.ExpeditionCfg, ExpeditionBattleCfg = m_viewData.ExpeditionBattleCfg,
        });
        Close();
        // Undoes the hiding in OnClickedStart, now that the armies have been created.
        Troops.SwitchTroopShowing(true);
        Notify(CmdConstant.ExpeditionFightStart);
    }

    private void GoBack()
    {
        // WatingForStart has no case: going back does nothing until the answer comes or the wait
        // runs out.
        switch (Status)
        {
            case PrepareNormal:
                // Only the right button leaves the map, and it closes this window first.
                Alert.CreateAlert(LeaveText).SetLeftButton().SetRightButton(AfterClosing(() => Notify(CmdConstant.ExitExpeditionMap))).Show();
                break;
            case PreparePreview:
                Status = PrepareNormal;
                ShowPanels(isBriefing: true, isPreview: false);
                break;
            case Fightting:
                Close();
                Notify(CmdConstant.ExpeditionTaskUICloseWhenFightting);
                break;
        }
    }
}
