/*
 * Shows who garrisons one map object, and lets the player join, recall an own army or ask for
 * another leader. The object comes from OpenData; GarrisonHost describes it, GarrisonRows holds
 * the list rows and AllianceBuildInfoUI its building state. ReList rebuilds these three and the
 * list, and is where notices about the object lead. It ends in UpdateInfo, which also runs each
 * second to refresh the header. ReList must have run before UpdateInfo, Describe or Join, since it
 * is what sets m_buildInfo. ShowAll swaps the army list for a flat list of soldiers.
 */
using Protomsg;
using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>The armies in a building of the alliance, a holy place, a pass or a city: joining them, recalling one's own, and who leads.</summary>
public sealed class UI_Win_GuildBuildMediator(SceneObject go) : HallStandInMediator<UI_Win_GuildBuildView>(go)
{
    private const int ReinforceTitle = 730122, BuildTitle = 3240005, GatherTitle = 170014;
    private const int CityText = 730317, TaggedText = 300030, SoldiersText = 730318;
    private const int HelpBuildText = 732084, DefendText = 732085, DefendCityText = 730249, GatherHereText = 730251;
    private const int BuiltText = 732094, TimeLeftText = 732095, DurabilityText = 732072, StateText = 732074;
    private const int GivenUpText = 732066, RemainingText = 732096, GatherersText = 732097;
    private const int ArrivesText = 730308, StationedText = 732076, GatheringText = 732088, ShareText = 181104, BuildingText = 3240030;
    private const int LeadQuestion = 730320, ConfirmText = 100036, CancelText = 300011, NoRightText = 730277;
    /// <summary>
    /// LeaderHelp is handed to HelpTip.CreateTip as a number, while CityHelpText goes through Text
    /// first, so the two can't be swapped for one another.
    /// </summary>
    private const int NeedsResearchText = 500101, LowLevelText = 180501, CityHelpText = 730323, LeaderHelp = 4007;
    /// <summary>
    /// Row heights, indexed by prefab_index like the list's ItemPrefabDataList. A new kind of row
    /// needs an entry at the same position in both.
    /// </summary>
    private static readonly float[] s_heights = [88, 94, 90];

    private readonly AllianceBuildInfoUI m_allianceData = new();
    private LandObjDataBase m_mapData = null!;
    private GarrisonHost m_buildInfo = null!;
    private GarrisonRows m_rows = null!;
    private bool m_showsAll;
    /// <summary>
    /// The number of gatherers at the last update. It starts at 0, so the first update that finds
    /// gatherers asks the server for the armies once more.
    /// </summary>
    private int m_gatherers;

    private UI_Model_Reinforce_SubView Panel => view.m_UI_Model_Reinforce;

    private bool IsUnderConstruction => m_allianceData.buildingStatus == KMapBuildingStatusBuild;

    private bool IsBuilding => m_mapData is GuildBuildingLandObjData;

    /// <summary>
    /// A mine counts as open only once it is built. Until then it is titled and described like
    /// other building sites.
    /// </summary>
    private bool IsOpenCentre => m_mapData.Family == MapFamily.AllianceMine && !IsUnderConstruction;

    /// <summary>
    /// Returns true when it had the soldier list to leave, and false when the armies were already
    /// in view. OnCloseClick closes the window only on false, so from the soldier list it takes two
    /// presses to get out.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        var isLeft = m_showsAll;
        ShowAll(false);
        return isLeft;
    }

    protected override void Listen()
    {
        On(CmdConstant.LandObjRemove, gone =>
        {
            if (gone.Exists(data => data.objectId == m_mapData.objectId))
                Close();
        });
        On(CmdConstant.LandObjHUDUpdate, ids =>
        {
            if (ids.Contains(m_mapData.objectId))
                ReList();
        });
        On(CmdConstant.AllianceBuildArmyUpdate, ReList);
        On<MsgGS2CLReenforceUpdateInfoNotice>(_ => ReList());
        // A refused removal, or one of another building, leaves the window open.
        On(CmdConstant.AllianceRemoveBuildingReply, reply =>
        {
            if (reply.ErrorCode == 0 && (long)reply.EntityId == m_mapData.objectId)
                Close();
        });
    }

    protected override void InitData()
    {
        m_mapData = OpenData<LandObjDataBase>();

        // Gatherers come and go without a notice, so what was told the last time may be long past.
        if (m_mapData.Family == MapFamily.AllianceMine)
            Proxy<TroopProxy>().RemoveReenForceTroopDic(m_mapData.objectId);
        m_rows = new GarrisonRows(m_mapData);
        m_allianceData.UpdateData(m_mapData);
        Proxy<TroopProxy>().SendMonitorBuildArmy(m_mapData.objectId);
    }

    protected override void BindUIData()
    {
        // Must come first: it sets m_buildInfo, whose icon the next line loads.
        ReList();
        ClientUtils.LoadSprite(Panel.m_img_icon_PolygonImage, m_buildInfo.Icon);
        view.m_pl_banner.SetVisible(m_mapData is GuildFlagLandObjData);
        AllianceSigns.SetUIFlag(m_allianceData.guildFlagSigns, view.m_pl_banner.Object);
        Panel.m_img_icon_PolygonImage.SetVisible(m_mapData is not CastleLandObjData);
        Panel.m_UI_PlayerHead.SetVisible(m_mapData is CastleLandObjData);
        if (m_mapData is CastleLandObjData city)
            Panel.m_UI_PlayerHead.LoadPlayerIcon(city.headId, city.headFrameID);
        ShowAll(false);
        // The clocks, durability and remaining stock are worked out from the server's time, so
        // they go stale without a regular refresh.
        Every(1, UpdateInfo);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(OnCloseClick);
        // Both conditions are read once, when the events are bound. A right gained or lost later
        // doesn't change the button while the window is open.
        Panel.m_btn_cancel_GameButton.SetVisible(IsBuilding && StrongholdRemoval.IsAllowed);
        Panel.m_btn_cancel_GameButton.OnClick(() => StrongholdRemoval.Ask(m_mapData.objectId));
        Panel.m_btn_info_GameButton.OnClick(OnInfoClick);
    }

    private void OnCloseClick()
    {
        if (!onMenuBackCallback())
            Close();
    }

    private void OnInfoClick()
    {
        if (m_mapData is CastleLandObjData)
            HelpTip.CreateTip(Text(CityHelpText), Panel.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show();
        else
            ShowAll(!m_showsAll);
    }

    /// <summary>The soldiers of all armies together, in place of the armies.</summary>
    private void ShowAll(bool isShown)
    {
        // ReList reads this flag to decide whether the soldier list needs filling again after a
        // change.
        m_showsAll = isShown;
        view.m_UI_Model_Window_Type3.m_btn_close_GameButton.StandsFor = isShown;
        Panel.m_sv_list_ListView.SetVisible(!isShown);
        view.m_sv_all_ListView.SetVisible(isShown);
        if (isShown)
            FillAll();
    }

    /// <summary>
    /// Each row has four heads, so ten entries become rows of 4, 4 and 2. The last array may be
    /// shorter than four.
    /// </summary>
    private void FillAll() =>
        view.m_sv_all_ListView.Fill<UI_Item_WarMenberDetialView, Protomsg.TroopData[]>([.. m_rows.AllSoldiers().Chunk(4)], ShowTroops);

    private void ReList()
    {
        // The order matters: IsUnderConstruction reads m_allianceData, and the rows need the
        // capacity of the new m_buildInfo. Updating the rows first would build them from the
        // former state.
        m_allianceData.UpdateData(m_mapData);
        m_buildInfo = GarrisonHost.Of(m_mapData);
        m_rows.Update(m_buildInfo.Capacity, IsUnderConstruction);
        var (list, rows) = (Panel.m_sv_list_ListView, m_rows.Rows);
        list.Fill(rows.Count, new ListView.FuncTab
        {
            GetItemSize = item => s_heights[rows[item.index].prefab_index],
            GetItemPrefabName = item => list.ItemPrefabDataList[rows[item.index].prefab_index],
            ItemEnter = item => ShowRow(item.go!, rows[item.index]),
            ItemTimerCallback = item =>
            {
                // Runs each second for a row in view. Only army rows have a clock, and only their
                // state is redrawn, so the button handlers set by ShowArmy stay as they are.
                if (rows[item.index] is { prefab_index: GarrisonRows.ArmyRow, LevelMember: { } army })
                    ShowState(item.go!.ViewAs<UI_Item_WarMemberView>(), army);
            },
            TimerCallbackInterval = 1,
        });
        if (m_showsAll)
            FillAll();
        view.m_UI_Model_Window_Type3.m_lbl_title_LanguageText.Set(
            IsUnderConstruction ? BuildTitle : IsOpenCentre ? GatherTitle : ReinforceTitle);
        UpdateInfo();
    }

    private void UpdateInfo()
    {
        // Read again each time, because the data of the map object can change between two calls of
        // ReList.
        m_allianceData.UpdateData(m_mapData);
        if (m_allianceData.collectDataList.Count != m_gatherers)
        {
            // They come and go without a notice of their own.
            m_gatherers = m_allianceData.collectDataList.Count;
            // The new count is stored before asking, so an unchanged number of gatherers doesn't
            // send a request every second.
            Proxy<TroopProxy>().SendMonitorBuildArmy(m_mapData.objectId);
        }

        var (soldiers, capacity) = (m_rows.Soldiers, m_buildInfo.Capacity);
        // Keeps the bar's range above zero when the capacity is 0. The text below still shows the
        // real capacity.
        Panel.m_pb_rogressBar_GameSlider.MaxValue = Math.Max(1, capacity);
        Panel.m_pb_rogressBar_GameSlider.Value = soldiers;
        Panel.m_lbl_pro_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(soldiers), ClientUtils.FormatComma(capacity));
        Panel.m_pb_rogressBar_GameSlider.SetVisible(!IsOpenCentre && m_rows.IsKnown);
        Panel.m_lbl_name_LanguageText.text = m_mapData is CastleLandObjData
            ? Text(CityText, AllianceProxy.FormatGuildName(m_allianceData.playerName, m_allianceData.guildAbbName, TaggedText))
            : m_buildInfo.Name;
        var (description, state, time) = Describe();
        Panel.m_lbl_desc_LanguageText.Set(description);
        Panel.m_lbl_statepro_LanguageText.text = state;
        Panel.m_lbl_time_LanguageText.text = time;
    }

    /// <summary>
    /// Picks the three header texts, first match wins: a building site, an open mine, an object
    /// that isn't an alliance building, and last a finished building with its durability. A site
    /// that fails the IsBuilding test falls through to the plain defence text.
    /// </summary>
    private (int Description, string State, string Time) Describe()
    {
        // An end time of 0 means that no completion is set, so the clock runs towards GivenUpTime
        // instead of the end of the work.
        if (IsUnderConstruction && IsBuilding)
            return (HelpBuildText, Text(BuiltText, m_allianceData.PercentBuilt(m_buildInfo.Goal)),
                m_allianceData.buildEndTime == 0
                ? Text(GivenUpText, Clock(m_allianceData.GivenUpTime - ServerNow))
                : Text(TimeLeftText, Clock(m_allianceData.buildEndTime - ServerNow)));
        if (IsOpenCentre)
            return (GatherHereText, Text(RemainingText, ClientUtils.FormatComma(m_allianceData.RemainingNow())),
                Text(GatherersText, m_allianceData.collectDataList.Count));
        if (!IsBuilding)
            return (m_mapData is CastleLandObjData ? DefendCityText : DefendText, "", "");

        // The limit is raised to at least 1 to avoid dividing by zero. The cast to int cuts the
        // fraction off, so 99.9 per cent shows as 99 and 100 appears only at full durability.
        var share = m_allianceData.DurabilityNow(m_buildInfo.ReturnHp) / Math.Max(1, m_allianceData.durableLimit);
        return (DefendText, Text(DurabilityText, (int)(share * 100)),
            Text(StateText, RS.GetBuildingStatusText(m_allianceData.buildingStatus)));
    }

    /// <summary>
    /// The end can pass before newer data arrives; the clock then stands at zero rather than going
    /// negative.
    /// </summary>
    private static string Clock(long seconds) => ClientUtils.FormatTimeSplit((int)Math.Max(0, seconds));

    private static void ShowTroops(UI_Item_WarMenberDetialView row, Protomsg.TroopData[] troops) =>
        RallySoldiers.Show([row.m_UI_head1, row.m_UI_head2, row.m_UI_head3, row.m_UI_head4], troops);

    private void ShowRow(SceneObject go, AllianceBuildArmyLevel row)
    {
        // A row's kind decides which view its scene object must have. Kinds without a case here
        // are drawn as armies, and so must carry a LevelMember; a TroopsRow must carry
        // subItemData.
        switch (row.prefab_index)
        {
            case GarrisonRows.JoinRow:
                go.ViewAs<UI_Item_WarMemberJoinView>().m_btn_Join_GameButton.OnOrder(Join);
                break;
            case GarrisonRows.TroopsRow:
                ShowTroops(go.ViewAs<UI_Item_WarMenberDetialView>(), [.. row.subItemData!]);
                break;
            default:
                ShowArmy(go.ViewAs<UI_Item_WarMemberView>(), row);
                break;
        }
    }

    private void ShowArmy(UI_Item_WarMemberView item, AllianceBuildArmyLevel row)
    {
        var army = row.LevelMember!;
        item.ShowArmy(army, row.isSelected, () =>
        {
            // Toggling changes the row's state in m_rows, and ReList then lays the list out again
            // to match.
            m_rows.Toggle(row);
            ReList();
        });
        ShowState(item, army);
        var leads = Proxy<AllianceProxy>().Garrison.IsBuildArmsLeader((long)army.EntityId);
        item.m_btn_leader_GameButton.SetVisible(leads);
        item.m_btn_leader_GameButton.OnClick(
            () => HelpTip.CreateTip(LeaderHelp, item.m_btn_leader_GameButton.Object).SetStyle(HelpTipData.Style.arrowDown).Show());
        // Leadership is offered only for an army that has arrived and doesn't lead yet. Cities and
        // open mines don't offer it.
        item.m_btn_head_GameButton.SetVisible(!leads && army.ArrivedTime > 0 && m_mapData is not CastleLandObjData && !IsOpenCentre);
        item.m_btn_head_GameButton.OnClick(() => AskToLead(army));
        item.m_btn_back_GameButton.StandsFor = army.EntityId;
        item.m_btn_back_GameButton.OnOrder(() =>
        {
            // The recall needs the army's own map data. If none is found, the press does nothing.
            if (TroopHelp.GetArmyLandObjData((long)army.EntityId) is { } own)
                Proxy<TroopProxy>().Recall(own);
        });
    }

    /// <summary>
    /// Draws the changing part of an army row, called by ShowArmy and then each second by the
    /// list's timer. An army is either on its way, the player's own at work in an open mine, or at
    /// rest.
    /// </summary>
    private void ShowState(UI_Item_WarMemberView item, ReenforceArmyData army)
    {
        var isOwn = (long)army.PlayerId == Proxy<PlayerProxy>().Rid;
        // An ArrivedTime below 1 means that no arrival is recorded, so the estimate stands in.
        // Once the estimate has passed, the row counts as arrived even while ArrivedTime is still
        // 0.
        var arrival = army.ArrivedTime < 1 ? army.EstimateArrivedTime : army.ArrivedTime;
        // Resets the bar, because the gathering case below may have left a share in it.
        item.m_pb_collect_GameSlider.Value = 1;
        if (arrival > ServerNow)
        {
            item.ShowCountdown(ArrivesText, arrival, isOwn);
        }
        else if (IsOpenCentre && isOwn && m_allianceData.OwnGathering() is { } work)
        {
            var gathered = AllianceBuildInfoUI.GatheredNow(work);
            // Ends the countdown at the present moment, as nothing is left to wait for. The label
            // and the bar then take the gathered amount.
            item.ShowCountdown(ArrivesText, ServerNow, canSendHome: true);
            item.m_lbl_colPro_LanguageText.Set(ShareText, ClientUtils.FormatComma(gathered), ClientUtils.FormatComma(work.MaxCollectCount));
            // The cast keeps the fraction: 250 of 1000 gives 0.25, where whole numbers would give
            // 0. A maximum of 0 is divided by as 1.
            item.m_pb_collect_GameSlider.Value = (double)gathered / Math.Max(1, work.MaxCollectCount);
        }
        else
        {
            item.ShowRest(IsOpenCentre ? GatheringText : StationedText, isOwn);
            // Merit follows from the number of soldiers and the seconds since arrival. That span
            // can't be negative here, as later arrivals went into the first case.
            if (IsUnderConstruction)
                item.m_lbl_state_LanguageText.Set(BuildingText, ClientUtils.FormatComma(
                    AllianceRules.BuildersMerit(RallyTroopsProxy.GetReinforceArmyCount(army), ServerNow - arrival)));
        }
    }

    private void AskToLead(ReenforceArmyData army)
    {
        var (alliance, own) = (Proxy<AllianceProxy>(), Proxy<PlayerProxy>().Rid);
        // Officers, the master, members who pass CheckIsR45 and the owner of the army that leads
        // here may choose a leader. The last test reads LevelMember, so a row with the player's id
        // must hold an army.
        var isAllowed = alliance.GetGuildOfficerByPlayerId(own) != null || alliance.GetGuildMasterId() == own || alliance.CheckIsR45(own)
            || m_rows.Rows.Exists(row => row.playerId == own && alliance.Garrison.IsBuildArmsLeader((long)row.LevelMember!.EntityId));
        if (!isAllowed)
        {
            Tip.CreateTip(NoRightText, Tip.TipStyle.Middle).Show();
            return;
        }

        // Nothing is sent until the player confirms. The request names the building by EntityId
        // and the new leader by the id of the army, not of its player.
        Alert.CreateAlert(LeadQuestion)
            .SetRightButton(null, Text(CancelText))
            .SetLeftButton(
                () => Send(new MsgCL2GSReenforceChangeLeaderRequest { EntityId = (ulong)m_mapData.objectId, LeaderId = army.EntityId }),
                Text(ConfirmText))
            .SetSubject((nameof(AskToLead), army.EntityId))
            .Show();
    }

    /// <summary>
    /// Both checks run before the window closes, so a player who is turned away still has the
    /// garrison in view.
    /// </summary>
    private void Join()
    {
        var research = Proxy<ResearchProxy>();
        // Research above 0 names a technology that must have at least level 1. The list's first
        // entry only supplies the name for the tip; with an empty list the check is passed over.
        if (m_buildInfo.Research > 0 && research.GetCrrTechnologyLv(m_buildInfo.Research) == 0
            && research.GetTechnologyList(m_buildInfo.Research) is [var first, ..])
        {
            Tip.CreateTip(NeedsResearchText, Text(first.name), m_buildInfo.Name).Show();
            return;
        }

        // GuildGemResCenter is exempt from the level limit. A player exactly at the required level
        // may join.
        if (m_mapData.Family == MapFamily.AllianceMine && m_mapData.objectType != RssType.GuildGemResCenter
            && Proxy<PlayerProxy>().Level < Data.Config.allianceResourcePointReqLevel)
        {
            Tip.CreateTip(LowLevelText, Data.Config.allianceResourcePointReqLevel).Show();
            return;
        }

        Proxy<AllianceProxy>().IsShowFromGuildMain = false;
        Close();

        // The city of an ally who is out of view has no scene object, and so only this place.
        var (id, place) = (m_mapData.objectId, m_mapData.objectPos * PosHelper.Const1000);
        // The last argument is the room left: a capacity of 50,000 with 30,000 soldiers inside
        // leaves 20,000.
        FightHelper.Instance.Reinfore(id, 0, id, place.X, place.Y, isAllianceBulid: true, m_buildInfo.Capacity - m_rows.Soldiers);
    }
}
