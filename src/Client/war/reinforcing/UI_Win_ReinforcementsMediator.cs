/*
 * Shows the armies reinforcing the player's city against its capacity, and on request a history in
 * a second panel of the same window. InitData asks the server to monitor the city; each
 * AllianceBuildArmyUpdate then rebuilds the rows from the proxy's Info through ReinforcementRows.
 * The timers merely redraw arrival states and the bar, which change with the clock and need no
 * message. ShowHistrtoy switches between the two panels.
 */
using Protomsg;

namespace Client;

/// <summary>Who has come, or is coming, to defend the player's city, and who came in the past.</summary>
public sealed class UI_Win_ReinforcementsMediator(SceneObject go) : WindowMediator<UI_Win_ReinforcementsView>(go)
{
    private const int Title = 730304, HistoryTitle = 730311, BarText = 730318, CapacityTip = 730306;
    private const int ArrivesText = 730308, StationedText = 732076, SendHomeText = 730310, YesText = 300014, NoText = 300013;
    private const float RowHeight = 96;

    /// <summary>
    /// Remembers the unfolded armies by entity id, so they stay unfolded when an update replaces
    /// the rows.
    /// </summary>
    private readonly ReinforcementRows m_rows = new();
    private List<ReinforceDetailItemData> m_reinforceList = [];
    private long m_maxArmCount;
    private bool m_showHistroy;

    /// <summary>
    /// 0 while the city's object is unknown.
    /// </summary>
    private static long CityId => Proxy<CityBuildingProxy>().MyCityObjData?.objectId ?? 0;

    /// <summary>Null until the server has told who is here.</summary>
    private static ReenforceInfo? Info => Proxy<TroopProxy>().GetReenforceInfo(CityId);

    public void ShowHistrtoy(bool show)
    {
        m_showHistroy = show;
        view.m_UI_Model_Window_Type3.m_lbl_title_LanguageText.Set(show ? HistoryTitle : Title);
        view.m_pl_histroy.SetVisible(show);
        view.m_pl_armyList.SetVisible(!show);
    }

    /// <summary>
    /// True means that the step back was used up by leaving the history. The close button asks this
    /// first, so from the history it takes two clicks to close the window.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        var isLeft = m_showHistroy;
        ShowHistrtoy(false);
        return isLeft;
    }

    protected override void Listen() => On(CmdConstant.AllianceBuildArmyUpdate, RefreshReinforceList);

    protected override void InitData()
    {
        var level = Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.AllianceCenter);
        // A level without a row in the table gives a capacity of 0.
        m_maxArmCount = Data.Find<CityUnionLvDefine>(level)?.reinforcement_capacity ?? 0;
        Proxy<TroopProxy>().SendMonitorBuildArmy(CityId);
    }

    protected override void BindUIData()
    {
        ShowHistrtoy(false);
        // Keeps the slider's range above zero when the capacity is 0; the text beside it still
        // shows the real figure.
        view.m_pb_rogressBar_GameSlider.MaxValue = Math.Max(1, m_maxArmCount);
        RefreshReinforceList();
        Every(1, RefreshArmCountView);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(() =>
        {
            if (!onMenuBackCallback())
                Close();
        });
        view.m_btn_icon_GameButton.OnClick(() =>
            HelpTip.CreateTip(Text(CapacityTip), view.m_btn_icon_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
        view.m_UI_histroy.OnClick(() =>
            Request<MsgCL2GSQueryCastleReenforceHistoryReply>(new MsgCL2GSQueryCastleReenforceHistoryRequest(), OnHistory));
    }

    private static void ShowState(UI_Item_WarMemberView view, ReenforceArmyData army)
    {
        if (army.EstimateArrivedTime < ServerNow)
            view.ShowRest(StationedText, canSendHome: true);
        else
            view.ShowCountdown(ArrivesText, army.EstimateArrivedTime, canSendHome: false);
    }

    private static void AskToSendHome(ReenforceArmyData army) => Alert.CreateAlert(SendHomeText)
        .SetRightButton(null, Text(NoText))
        .SetLeftButton(
            () => Send(new MsgCL2GSReenforceKickRequest { EntityId = (ulong)CityId, TargetEntityId = army.EntityId }), Text(YesText))
        .SetSubject((nameof(AskToSendHome), army.EntityId))
        .Show();

    private static void ShowPast(UI_Item_ReinforcementsHistroyView row, ReenforceArmySimData past)
    {
        row.m_UI_PlayerHead.LoadPlayerIcon2(past.Head);
        row.m_lbl_playerName_LanguageText.text = past.PlayerName;
        row.m_lbl_count_LanguageText.text = ClientUtils.FormatComma(past.TroopNum);
        // ArrivedTime counts seconds from the Unix epoch: 86,400 is the start of 2 January 1970 in
        // UTC.
        row.m_lbl_time_LanguageText.text = Dates.DayAndTime(DateTime.UnixEpoch.AddSeconds(past.ArrivedTime));
    }

    private void RefreshReinforceList()
    {
        m_reinforceList = m_rows.Of(Info?.Reenforces ?? []);
        // While Info is null the comparison yields false, so the note of emptiness stays hidden
        // until the server has answered with an empty list.
        view.m_lbl_Empty_LanguageText.SetVisible(Info?.Reenforces.Count == 0);
        // Sums m_reinforceList, so it has to come after the assignment above.
        RefreshArmCountView();
        view.m_sv_list_ListView.Fill(m_reinforceList.Count, new ListView.FuncTab
        {
            GetItemSize = _ => RowHeight,
            GetItemPrefabName = item => view.m_sv_list_ListView.ItemPrefabDataList[m_reinforceList[item.index].prefab_index],
            ItemEnter = item => ShowRow(item.go!, m_reinforceList[item.index]),
            ItemTimerCallback = item =>
            {
                // Rows of soldiers carry reinforceData too, so the prefab index must be tested
                // before the view is taken for an army's.
                if (m_reinforceList[item.index] is { prefab_index: ReinforcementRows.ArmyRow, reinforceData: { } army })
                    ShowState(item.go!.ViewAs<UI_Item_WarMemberView>(), army);
            },
            TimerCallbackInterval = 1,
        });
    }

    private void ShowRow(SceneObject go, ReinforceDetailItemData row)
    {
        if (row.prefab_index == ReinforcementRows.TroopsRow)
        {
            var troops = go.ViewAs<UI_Item_WarMenberDetialView>();
            RallySoldiers.Show([troops.m_UI_head1, troops.m_UI_head2, troops.m_UI_head3, troops.m_UI_head4], row.soldierInfos!);
            return;
        }

        // This local view hides the window's own view for the rest of the method.
        var (view, army) = (go.ViewAs<UI_Item_WarMemberView>(), row.reinforceData!);
        view.ShowArmy(army, row.isSelected, () =>
        {
            m_rows.Toggle(row);
            RefreshReinforceList();
        });
        view.m_btn_leader_GameButton.SetVisible(false);
        view.m_btn_back_GameButton.OnClick(() => AskToSendHome(army));
        ShowState(view, army);
    }

    /// <summary>Only those who have arrived count.</summary>
    private void RefreshArmCountView()
    {
        // Taken against the clock at each call, so an army joins the sum when its time comes: with
        // 1,000 soldiers here and 500 on the way, the bar shows 1,000 until the second army
        // arrives. Rows of soldiers are left out, as their army's row already holds the count.
        var present = m_reinforceList
            .Where(row => row.prefab_index == ReinforcementRows.ArmyRow && row.reinforceData!.EstimateArrivedTime <= ServerNow)
            .Sum(row => row.armyCount);
        view.m_pb_rogressBar_GameSlider.Value = present;
        view.m_lbl_barText_LanguageText.SetVisible(Info != null);
        view.m_lbl_barText_LanguageText.Set(BarText, ClientUtils.FormatComma(present), ClientUtils.FormatComma(m_maxArmCount));
    }

    private void OnHistory(MsgCL2GSQueryCastleReenforceHistoryReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        var past = reply.Histories.OrderByDescending(entry => entry.ArrivedTime).ToList();
        // Visible before it is filled, while m_showHistroy is still false. ShowHistrtoy(true),
        // handed to ShowFilled as its callback, then changes the title and hides the army list.
        view.m_pl_histroy.SetVisible(true);
        view.m_lbl_none_LanguageText.SetVisible(past.Count == 0);
        view.m_sv_list_histroy_ListView.Fill<UI_Item_ReinforcementsHistroyView, ReenforceArmySimData>(past, ShowPast, rewind: true);
        view.m_pl_histroy.Object.ShowFilled(() => ShowHistrtoy(true));
    }
}
