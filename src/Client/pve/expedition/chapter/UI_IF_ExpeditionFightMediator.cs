/*
 * Runs the chapter window from loading to the start of a battle. InitData picks a stage and
 * preloads the page prefabs; LayOut then builds the ChapterRoad, has the list draw its pages
 * through ShowPage and fills the panels. A tap on a flag either asks for that stage's chest or
 * changes m_selectedLevelId, which the panel, the pages and the challenge button read. Server
 * answers and progress changes arrive through Listen and redraw what depends on them.
 */
using Engine.UI;
using SprotoType;

namespace Client;

/// <summary>The expedition's chapter: the road with its stages, and the chosen stage with its rewards.</summary>
public sealed class UI_IF_ExpeditionFightMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightView>(go)
{
    private const int StageText = 805048, DailyText = 805006, FirstText = 805007, TroopsText = 805008, NotOpenText = 100045;
    private const int FirstStageGuide = 19, Leaderboard = 208, Above = 6;

    /// <summary>
    /// Null until LayOut knows the page size; ShowPage relies on it being set, while FlagOf checks.
    /// </summary>
    private ChapterRoad? m_road;
    private int m_selectedLevelId, m_lastUnlockLevelId;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static RewardGroupProxy Rewards => Proxy<RewardGroupProxy>();

    private static RoleInfoEntity Role => Proxy<PlayerProxy>().CurrentRoleInfo;

    private ListView Pages => view.m_sv_list_view_ListView;

    /// <summary>
    /// Null when the selected ID has no row, in which case the methods that read it do nothing.
    /// </summary>
    private ExpeditionDefine? Selected => Data.Find<ExpeditionDefine>(m_selectedLevelId);

    public override bool onMenuBackCallback()
    {
        Leave();
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.PlayerExpeditionInfoChange, () =>
        {
            RefreshRewardCD();
            Pages.ForceRefresh();
        });
        // The check on the body's type lets through only answers, not other notes under the same
        // tag.
        OnRaw(Expedition_OneKeyAward.TagName, note =>
        {
            if (note.Body is Expedition_OneKeyAward.response answer)
                OnOneKeyGetRewardResponse(answer);
        });
        On([CmdConstant.ExpeditionCoinChange, CmdConstant.UpdateFloatCurrency], RefreshCurrecny);
    }

    protected override void InitData()
    {
        Notify(CmdConstant.PlayExpeditionUIBGM);
        m_lastUnlockLevelId = ExpeditionProgress.GetLastUnlockLevelId();
        // The stage last challenged wins; 0 means there is none, so the last unlocked one is
        // taken, which is why that is read first.
        m_selectedLevelId = Expedition.LastSelectedLevelId != 0 ? Expedition.LastSelectedLevelId : m_lastUnlockLevelId;
        // The panels stay hidden until the prefabs have loaded and LayOut shows them.
        ShowPanels(false);
        ClientUtils.PreLoadRes(view.gameObject, Pages.ItemPrefabDataList, (Dictionary<string, SceneObject> pages) => LayOut(pages));
        RefreshStoreRedPoint();
        // Repeated so that the red point can appear when the reminder falls due while the window
        // is open.
        Every(1, RefreshStoreRedPoint);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Leave);
        view.m_btn_challage.OnClick(OnClickedChallageButton);
        view.m_btn_challageNumbg_GameButton.OnClick(ShowBattleTroopNumTip);
        // No ID is set here, unlike in a tap on one stage; an answer with ID 0 opens the window of
        // rewards.
        view.m_btn_box_GameButton.OnClick(() => Expedition.Ask(new Expedition_OneKeyAward.request()));
        view.m_btn_shop_GameButton.OnClick(OnClickedStore);
        view.m_btn_rank_GameButton.OnClick(OnClickedRank);
        view.m_btn_rule_GameButton.OnClick(() => UI.s_expeditionRule.Show());
        view.m_btn_introduce_GameButton.OnClick(() =>
            UI.s_WinArmyShow.Show(new ArmyShowViewData { OpenType = ArmyShowOpenType.ForExpedition }));
    }

    private static void OnClickedRank()
    {
        if (Data.Find<RankingDefine>(Leaderboard) is { } board)
            UI.s_ranking.Show(new RankingViewData { TargetLeaderboard = board });
        else
            Tip.CreateTip(NotOpenText).Show();
    }

    /// <summary>
    /// Shared by the back key and the interface's button, so that either way out also drops the
    /// cached player troops and stops the music.
    /// </summary>
    private void Leave()
    {
        Close();
        Expedition.ClearPlayerTroopDataCache();
        Notify(CmdConstant.StopExpeditionUIBGM);
    }

    private void ShowPanels(bool isShown)
    {
        view.m_pl_buttom_Animator.SetVisible(isShown);
        view.m_btn_box_GameButton.SetVisible(isShown);
        view.m_pl_coin_CanvasGroup.SetVisible(isShown);
    }

    private void LayOut(Dictionary<string, SceneObject> pages)
    {
        ShowPanels(true);
        // The first prefab's size stands for that of every page; without it no road is built and
        // the list stays unfilled.
        if (pages.GetValueOrDefault(Pages.ItemPrefabDataList[0])?.Rect() is not { } page)
            return;

        m_road = new ChapterRoad(new(page.Width, page.Height));
        // Must be set before RefreshSelectedLevelInfo, which prints it beside the stage's own
        // level.
        Expedition.MaxExpeditionLevel = Data.All<ExpeditionDefine>().Max(level => level.level);
        // The prefabs take turns by page index: with three of them, page 4 uses prefab 1.
        Pages.SetInitData(pages, new ListView.FuncTab
        {
            ItemEnter = ShowPage,
            GetItemPrefabName = item => Pages.ItemPrefabDataList[item.index % Pages.ItemPrefabDataList.Count],
        });
        Pages.FillContent(m_road.PageCount);
        RefreshSelectedLevelInfo();
        RefreshRewardCD();
        RefreshCurrecny();
        // Comes before the guide, because ShowGuide finds a flag only on a page that the list
        // currently holds.
        LocationLastUnlockLevel();
        // The guide starts only while stage 1 is both the selected and the last unlocked one.
        if (m_selectedLevelId == 1 && m_lastUnlockLevelId == 1)
            Notify(CmdConstant.FuncGuideTrigger, FirstStageGuide);
        if (view.data is GOScrptGuide { taskType: EnumTaskType.LongJourney })
            ShowGuide();
    }

    private void ShowPage(ListView.ListItem item)
    {
        // Each page lays its mist over the edge of the one above.
        foreach (var page in Pages.itemList)
            page.go?.SetAsLastSibling();

        // The nodes follow the order of FlagsOf, and FlagOf depends on that to find a stage's node
        // by its child index.
        var flags = m_road!.FlagsOf(item.index);
        item.go!.ViewAs<UI_Item_ExpeditionFightMap1View>().m_UI_Item_ExpeditionMapLevel.Repeat(flags.Count, (node, index) =>
        {
            var level = Data.Get<ExpeditionDefine>(flags[index].ExpeditionId);
            var record = ExpeditionProgress.RecordOf(level.ID);
            node.gameObject.Rect()!.AnchoredPosition = flags[index].PosInItem;
            node.Show(level, record, ExpeditionProgress.IsOpen(level), isChosen: level.ID == m_selectedLevelId);
            node.m_btn_btn_GameButton.OnClick(() => OnClickedLevelFlag(level, record));
        });
    }

    /// <summary>The first tap on a stage with a chest takes that.</summary>
    private void OnClickedLevelFlag(ExpeditionDefine level, ExpeditionInfo? record)
    {
        // Returning here leaves the selection unchanged; the chest's content arrives later in
        // OnOneKeyGetRewardResponse.
        if (ExpeditionProgress.HasChest(record))
        {
            Expedition.Ask(new Expedition_OneKeyAward.request { id = level.ID });
            return;
        }

        m_selectedLevelId = level.ID;
        ClientUtils.PlayUIAnimation(view.m_pl_buttom_Animator, "Show");
        RefreshSelectedLevelInfo();
        // Redraws the flags so that the mark of the chosen stage moves to the new one.
        Pages.ForceRefresh();
    }

    private void RefreshSelectedLevelInfo()
    {
        if (Selected is not { } level)
            return;

        // A stage without a record shows its first reward and the matching caption; one with a
        // record shows the daily caption and hides the first reward's row.
        var record = ExpeditionProgress.RecordOf(level.ID);
        view.m_lbl_level_LanguageText.Set(StageText, level.level, Expedition.MaxExpeditionLevel);
        view.m_lbl_rewardget1_LanguageText.Set(record != null ? DailyText : FirstText);
        UI_Item_ExpeditionMapLevel_SubView.ShowStars(
            [view.m_img_starHighlight1_PolygonImage, view.m_img_starHighlight2_PolygonImage, view.m_img_starHighlight3_PolygonImage], record);

        view.m_pl_reward1_GridLayoutGroup.SetVisible(record == null);
        view.m_img_firstBg_PolygonImage.SetVisible(record == null);
        // An unknown reward group becomes an empty list, which hides all three cells.
        Show([view.m_UI_Model_RewardGet1, view.m_UI_Model_RewardGet2, view.m_UI_Model_RewardGet3],
            [.. Rewards.GetRewardByGroupId(level.firstReward) ?? []]);
        // Only the first reward of each group is taken. A missing group stays in the list as null,
        // so the other rewards keep their own cells.
        Show([view.m_UI_Model_RewardGet4, view.m_UI_Model_RewardGet5, view.m_UI_Model_RewardGet6],
            [.. new[] { level.reward1, level.reward2, level.reward3 }.Select(group => Rewards.GetRewardByGroupId(group)?.FirstOrDefault())]);

        PolygonImage[] men =
        [
            view.m_img_blueman0_PolygonImage, view.m_img_blueman1_PolygonImage, view.m_img_blueman2_PolygonImage,
            view.m_img_blueman3_PolygonImage, view.m_img_blueman4_PolygonImage,
        ];
        // A troopsNumber of 3 shows the men at indexes 0, 1 and 2 and hides the other two.
        foreach (var (index, man) in men.Index())
            man.SetVisible(level.troopsNumber > index);
        view.m_lbl_Num_LanguageText.Set(TroopsText, level.troopsNumber);
        // A stage can be challenged again once it has a record; without one, only the last
        // unlocked stage can.
        view.m_btn_challage.Enable(record != null || m_selectedLevelId == m_lastUnlockLevelId);
    }

    /// <summary>A reward that the tables lack leaves its cell out.</summary>
    private static void Show(UI_Model_RewardGet_SubView[] cells, List<RewardData?> rewards)
    {
        foreach (var (index, cell) in cells.Index())
        {
            // Past the end of the list this gives null, so two rewards hide the third cell.
            var reward = rewards.ElementAtOrDefault(index);
            cell.SetVisible(reward != null);
            if (reward != null)
                cell.RefreshReward(reward);
        }
    }

    private void OnClickedChallageButton()
    {
        if (Selected is not { } level)
            return;

        // Stored in the proxy so that the window opens on this stage next time.
        Expedition.LastSelectedLevelId = level.ID;
        Notify(CmdConstant.EnterExpeditionMap, level);
    }

    private void ShowBattleTroopNumTip()
    {
        if (Selected is { } level)
            HelpTip.CreateTip(Text(TroopsText, level.troopsNumber), view.m_btn_challageNumbg_GameButton.Object)
                .SetStyle(HelpTipData.Style.arrowDown).Show();
    }

    private void RefreshRewardCD()
    {
        // One flag drives the whole box: with a chest waiting it is clickable, coloured and
        // closed, without a timer; otherwise it is grey and opened, with the countdown showing.
        var hasChest = ExpeditionProgress.HasAnyChest;
        view.m_btn_box_GameButton.SetInteractable(hasChest);
        view.m_lbl_time_LanguageText.Object.Parent!.SetActive(!hasChest);
        view.m_UI_Model_AnimationBox.SetBox(isOpened: !hasChest, isCanOpen: true);
        MakeChildrenGray[] pictures = [view.m_img_box_MakeChildrenGray, view.m_UI_Model_AnimationBox.m_UI_Model_AnimationBox_MakeChildrenGray];
        foreach (var picture in pictures)
        {
            if (hasChest)
                picture.Normal();
            else
                picture.Gray();
        }

        // The countdown gets this same method as its callback, so its end checks for chests again
        // and either stops the timer or starts the next one.
        if (hasChest)
            view.m_lbl_time_LanguageText.StopCountdown();
        else
            Countdown(view.m_lbl_time_LanguageText, ServerNow + ServerTimeModule.Instance.GetDistanceUTCNextDayTime(), RefreshRewardCD);
    }

    /// <summary>The chest of one stage flies from its place; those of all open the window of rewards.</summary>
    private void OnOneKeyGetRewardResponse(Expedition_OneKeyAward.response answer)
    {
        // An answer without reward info counts as an empty list.
        var rewards = answer.rewardInfo == null ? [] : Rewards.GetRewardDataByRewardInfo(answer.rewardInfo);
        if (answer.id == 0)
            UI.s_rewardGetWin.Show(rewards);
        else if (FlagOf(Data.Find<ExpeditionDefine>((int)answer.id)) is { } flag)
            UIHelper.FlyRewardEffect(flag.Rect(), rewards, sendTips: false);
        // Taking a chest changes both the flags and the balance, so both are redrawn even if no
        // flag was found to fly from.
        Pages.ForceRefresh();
        RefreshCurrecny();
    }

    /// <summary>Null if the stage is out of view.</summary>
    private SceneObject? FlagOf(ExpeditionDefine? level)
    {
        if (level == null || m_road == null || Pages.GetItemByIndex(m_road.PageOf(level))?.go is not { } page)
            return null;

        // The position in FlagsOf equals the child index under the map picture, as ShowPage lays
        // out the nodes in that order.
        var index = m_road.FlagsOf(m_road.PageOf(level)).FindIndex(flag => flag.ExpeditionId == level.ID);
        return index < 0 ? null : page.ViewAs<UI_Item_ExpeditionFightMap1View>().m_img_map_PolygonImage.Object.GetChild(index);
    }

    private void RefreshCurrecny()
    {
        view.m_UI_medal.SetRes(EnumCurrencyType.conquerorMedal, Role.expeditionCoin);
        view.m_UI_gem.SetRes(EnumCurrencyType.denar, Proxy<PlayerProxy>().GetAllGemNum(0));
    }

    /// <summary>The store has new goods each day, until it has been looked at.</summary>
    private void RefreshStoreRedPoint() =>
        view.m_UI_Common_Redpoint.ShowSmallRedPoint(DailyReminders.IsDue(TipRemindProxy.ExpeiditonStoreResetRemind) ? 1 : 0);

    private void OnClickedStore()
    {
        // Skipping comes before the refresh below, which reads the reminder again and so clears
        // the red point at once.
        DailyReminders.SkipToday(TipRemindProxy.ExpeiditonStoreResetRemind);
        Notify(CmdConstant.ExpeditionInfoChange);
        RefreshStoreRedPoint();
        UI.s_expeditionStore.Show();
    }

    /// <summary>
    /// Centres the selected stage, which need not be the last unlocked one. With a view size of
    /// 1000, a stage at 1800 scrolls to 1300 and one at 300 to 0; near the far end the position is
    /// held at the container size less the view size.
    /// </summary>
    private void LocationLastUnlockLevel()
    {
        if (Selected is { } level)
            Pages.SetContainerPos(Math.Min(
                Pages.GetContainerSize() - Pages.viewSize, Math.Max(0, level.battleCoordinate[1] - (Pages.viewSize / 2))));
    }

    private void ShowGuide()
    {
        if (FlagOf(Selected) is { } flag)
            UIHelper.ShowFinger(new FingerTargetParam { AreaTarget = flag, ArrowDirection = Above });
    }
}
