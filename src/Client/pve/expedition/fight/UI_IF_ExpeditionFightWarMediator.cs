/*
 * Runs the battle window from opening to result. InitData takes the troop lists, wires the
 * portraits and starts the clock; after that, notifications and camera moves lead to Refresh or to
 * the edge heads alone. Taps and drags on portraits become notifications about troop ids, and Mark
 * shows which are selected. The battle ends through a result message or through a leave request;
 * ExpeditionStatus and IsBattleFinish on the proxy keep the two from overlapping.
 */
using SprotoType;

namespace Client;

/// <summary>What stands around the field during an expedition's battle: enemies, the player's troops, the time and the way out.</summary>
public sealed class UI_IF_ExpeditionFightWarMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightWarView>(go)
{
    public const float FlightMilliseconds = 1000;

    private const int CountText = 181104, StageText = 805048, LeaveText = 805010;
    private const double DoubleTapSeconds = 0.2, ResultSeconds = 2, ReplySeconds = 10;

    private readonly EdgeHeads m_edge = new();
    private ExpeditionFightWarViewData m_viewData = null!;
    private List<ArmyData> m_enemyList = [], m_playerTroopList = [];
    /// <summary>
    /// Portrait and troop share an index: head 0 belongs to the first entry of m_playerTroopList.
    /// </summary>
    private UI_Item_MainIFArm_SubView[] m_playerTroopHead = [];
    /// <summary>
    /// Runs while a second tap may still follow. All portraits share it, so two quick taps on
    /// different portraits also count as a double tap.
    /// </summary>
    private Timer? m_clickTimer;
    private bool m_btnArrowExpand = true;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    public override bool onMenuBackCallback()
    {
        AskToLeave();
        return true;
    }

    public override void WinClose()
    {
        WorldMainCamera.Instance?.RemoveViewChange(OnView);
        m_edge.Destroy();

        // This comes after the closing clip. By then the next stage may be open.
        if (Expedition.ExpeditionStatus != ExpeditionFightStatus.PrepareNormal)
            UI.s_expeditionFightTask.Close();
        UI.s_buffList.Close();
        // Undoes what InitData set for the time of the battle.
        WorldMainCamera.Instance?.stopUITouchWhenAutoMoving = true;
        // Orders are refused while this is set, so it must be cleared before the next battle.
        Expedition.IsBattleFinish = false;
    }

    protected override void Listen()
    {
        OnRaw(Expedition_BattleInfo.TagName, note =>
        {
            // The first result counts; the flag is raised at once, which stops orders and leaving
            // during the two seconds before the result window.
            if (note.Body is Expedition_BattleInfo.request result && !Expedition.IsBattleFinish)
            {
                Expedition.IsBattleFinish = true;
                After(ResultSeconds, () => OnBattleFinish(result));
            }
        });
        OnRaw(Expedition_Exit.TagName, note =>
        {
            // AfterClosing returns an action, which is invoked right here; the notification to
            // exit the map is its continuation.
            if (note.Body is Expedition_Exit.response { result: true })
                AfterClosing(() => Notify(CmdConstant.ExitExpeditionMap))();
            else
                StayInBattle();
        });
        On(CmdConstant.MapObjectChange, Refresh);
        On(CmdConstant.ExpeditionTroopRemove, army =>
        {
            // The head goes first, because Refresh ends by aiming every head that is left.
            m_edge.Remove(army.objectId);
            Refresh();
        });
        On(CmdConstant.ExpeditionTaskUICloseWhenFightting, () => view.m_pl_target_ArabLayoutCompment.SetVisible(true));
        On(CmdConstant.ExpeditionShowArmySelectUI, () => view.m_pl_myself_ContentSizeFitter.SetVisible(false));
        On(CmdConstant.ExpeditionHideArmySelectUI, () => view.m_pl_myself_ContentSizeFitter.SetVisible(true));
        On(CmdConstant.ExpeditionSelectTroopForUI, Mark);
    }

    protected override void InitData()
    {
        m_viewData = OpenData<ExpeditionFightWarViewData>();
        WorldMainCamera.Instance!.stopUITouchWhenAutoMoving = false;
        m_enemyList = SummonerTroopMgr.Instance.ExpeditionTroop.GetEnemyDatas();
        m_playerTroopList = SummonerTroopMgr.Instance.ExpeditionTroop.GetPlayerTroopDatas();
        m_playerTroopHead =
        [
            view.m_UI_Item_MainIFArm1, view.m_UI_Item_MainIFArm2, view.m_UI_Item_MainIFArm3, view.m_UI_Item_MainIFArm4,
            view.m_UI_Item_MainIFArm5,
        ];
        // Pressing a portrait selects its troop; dragging out of the portraits' panel turns the
        // press into a move order.
        foreach (var (index, head) in m_playerTroopHead.Index())
            head.AddLongTouchListener(
                view.m_pl_myself_PolygonImage.RectTransform, pressed: () => Press(index), draggedOut: () => PullOut(index), released: null);
        // Needs the view data, both lists and the portraits, so it follows their assignment.
        Refresh();
        Mark([]);
        view.m_lbl_time_LanguageText.CountDownTo(Expedition.ExpeditionFightEndTime);
        view.m_lbl_turn_LanguageText.Set(StageText, m_viewData.ExpeditionCfg.level, Expedition.MaxExpeditionLevel);
        new BuffRow(view.m_UI_Item_MainIFBuff).RefreshCityBuffView();
        // Paired with RemoveViewChange in WinClose, which must get the same handler.
        WorldMainCamera.Instance.AddViewChange(OnView);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(AskToLeave);
        view.m_btn_icon_GameButton.OnClick(() =>
        {
            view.m_pl_target_ArabLayoutCompment.SetVisible(false);
            UI.s_expeditionFightTask.Show(new ExpeditionFightTaskViewData
            {
                ExpeditionCfg = m_viewData.ExpeditionCfg, ExpeditionBattleCfg = m_viewData.ExpeditionBattleCfg,
            });
        });
        view.m_btn_arrow_GameButton.OnClick(() =>
        {
            // The panel starts expanded, so the first click plays "toHide".
            m_btnArrowExpand = !m_btnArrowExpand;
            ClientUtils.PlayUIAnimation(view.m_pl_target_ArabLayoutCompment.Get<Animator>(), m_btnArrowExpand ? "toShow" : "toHide");
        });
    }

    private static bool IsBeaten(ArmyData army) => TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH);

    /// <summary>Only a troop that stands on the map can be looked at or sent.</summary>
    private static bool IsOnField(ArmyData army) => army.go.Exists() && !IsBeaten(army);

    private static void LookAt(ArmyData army)
    {
        // Tap checks this too, but LookAt runs up to 0.2 seconds later, when the troop may have
        // fallen.
        if (!IsOnField(army))
            return;

        WorldMainCamera.Instance!.ViewTerrainPos(army.go!.Position.X, army.go.Position.Z, FlightMilliseconds);
        Notify(CmdConstant.ExpeditionSelectTroopByUI, army.objectId);
    }

    /// <summary>
    /// A camera move changes only where the heads point, so the lists are not refilled.
    /// </summary>
    private void OnView(float x, float y, float dxf) => m_edge.Refresh();

    private void Refresh()
    {
        view.m_sv_target_ListView.Fill<UI_Item_ExpeditionFightWarQueue_SubView, ArmyData>(
            m_enemyList, (row, enemy) => row.Show(enemy, () => LookAt(enemy)));
        // With five enemies created and two beaten, this shows 3 and 5.
        view.m_lbl_num_LanguageText.Set(CountText, m_enemyList.Count(enemy => !IsBeaten(enemy)), Expedition.GetMonsterTroopCount());
        m_playerTroopHead.Fill(m_playerTroopList.Count, (head, index) => head.Show(m_playerTroopList[index], () => Tap(index)));

        // A boss level has a single enemy, so entry 0 is the boss. The count check guards the
        // indexing below while the list is still empty.
        var isBoss = m_viewData.ExpeditionCfg.type == (int)ExpeditionLevelType.Boss && m_enemyList.Count > 0;
        view.m_pl_hp.SetVisible(isBoss);
        if (isBoss)
        {
            view.m_UI_Model_CaptainHead.SetHero(m_enemyList[0].heroId);
            // The cast makes this a float division: 3000 of 12000 gives 0.25.
            view.m_pb_Hp_GameSlider.Value = (float)m_enemyList[0].troopNums / m_enemyList[0].troopNumMax;
        }

        m_edge.Refresh();
    }

    /// <summary>One tap takes up a troop, a second at once lets all of them go.</summary>
    private void Tap(int index)
    {
        if (!IsOnField(m_playerTroopList[index]))
            return;

        // A timer still running means that this is the second tap. Cancelling it keeps the first
        // tap from flying the camera and selecting its troop afterwards.
        if (m_clickTimer is { IsDone: false })
        {
            m_clickTimer.Cancel();
            Notify(CmdConstant.ExpeditionMutiSelectTroopByUI);
            Mark([]);
            return;
        }

        m_clickTimer = After(DoubleTapSeconds, () =>
        {
            LookAt(m_playerTroopList[index]);
            Mark([m_playerTroopList[index].objectId]);
        });
    }

    /// <summary>A press may become a drag. While several troops are in hand, it takes all of them along.</summary>
    private void Press(int index)
    {
        // With no or one portrait marked, the pressed troop becomes the selection. With two or
        // more, the marks stay, so that the drag applies to the group.
        if (IsOnField(m_playerTroopList[index]) && m_playerTroopHead.Count(head => head.m_img_choose_PolygonImage.Object.Active) < 2)
            Mark([m_playerTroopList[index].objectId]);
    }

    private void PullOut(int index)
    {
        if (IsOnField(m_playerTroopList[index]))
            Notify(CmdConstant.ExpeditionSelectTroopDragMoveByUI, m_playerTroopList[index].objectId);
    }

    private void Mark(List<long> selected)
    {
        // Sets every portrait, so the given ids replace the former selection and an empty list
        // clears it. With three troops, portraits four and five find no army and stay unmarked.
        foreach (var (index, head) in m_playerTroopHead.Index())
            head.m_img_choose_PolygonImage.SetVisible(
                m_playerTroopList.ElementAtOrDefault(index) is { } army && selected.Contains(army.objectId) && !IsBeaten(army));
    }

    private void AskToLeave()
    {
        // No question once the result is in or while an earlier request to leave is pending.
        if (!Expedition.IsBattleFinish && Expedition.ExpeditionStatus != ExpeditionFightStatus.WatingForFinish)
            Alert.CreateAlert(LeaveText).SetLeftButton().SetRightButton(LeaveBattle).Show();
    }

    private void LeaveBattle()
    {
        // Checked again, because the battle may have ended or the window closed while the question
        // was on screen.
        if (Expedition.IsBattleFinish || !UI.s_expeditionFightWar.IsOpen)
            return;

        // Must precede Ask, which calls the answerer directly: a refusal can arrive before Ask
        // returns, and StayInBattle only acts on this status.
        Expedition.ExpeditionStatus = ExpeditionFightStatus.WatingForFinish;
        // If no answer has changed the status after ten seconds, the battle goes on and the player
        // can ask to leave again.
        After(ReplySeconds, StayInBattle);
        Expedition.Ask(new Expedition_Exit.request());
    }

    /// <summary>The server has refused to end the battle, or has not answered.</summary>
    private void StayInBattle()
    {
        // The timer also fires after an answer has come; the check keeps it from putting a status
        // that has moved on back to Fightting.
        if (Expedition.ExpeditionStatus == ExpeditionFightStatus.WatingForFinish)
            Expedition.ExpeditionStatus = ExpeditionFightStatus.Fightting;
    }

    private void OnBattleFinish(Expedition_BattleInfo.request result)
    {
        Close();
        Notify(CmdConstant.ExpeditionFightFinish);
        // The message carries the enum's number: 0 and 1 are the two kinds of defeat, 2 is
        // victory.
        if (result.win != (long)ExpeditionFightResult.Win)
        {
            AudioManager.Instance.PlaySound(AudioEvent.ExpeditionFail);
            UI.s_expeditionFightFail.Show(new ExpeditionFightFailViewData
            {
                ExpeditionCfg = m_viewData.ExpeditionCfg, Result = (ExpeditionFightResult)result.win,
            });
            return;
        }

        AudioManager.Instance.PlaySound(AudioEvent.ExpeditionWin);
        // A victory drops the remembered level; a defeat returns earlier and keeps it.
        Expedition.LastSelectedLevelId = 0;
        UI.s_expeditionFightWin.Show(new ExpeditionFightWinViewData
        {
            ExpeditionCfg = m_viewData.ExpeditionCfg, Star = (int)result.star, IsFirstReward = result.firstReward,
            Rewards = result.rewardInfo ?? [], StarResult = result.starResult ?? [],
        });
    }
}
