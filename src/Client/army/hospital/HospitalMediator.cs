/*
 * Runs the hospital window through its statuses: empty, wounded to choose from, and a healing that
 * is running or finished. Refresh is the centre: it reads status and rows together, sets the
 * panels, then hands over to ChooseAffordable, KeepChoice or ShowHealing. While wounded wait,
 * m_selectList runs parallel to m_soldierList and each change of it ends in RefreshCosts. During a
 * healing, m_progress shares the time among the same rows, and the countdown redraws them until
 * TimeEndCallback closes the window.
 */
using Protomsg;

namespace Client;

/// <summary>The window of the hospitals: empty, with the wounded to choose from, or with those who are being healed.</summary>
public sealed class HospitalMediator(SceneObject go) : WindowMediator<HospitalView>(go)
{
    private const int HealedText = 181101, BedsText = 181104, WoundedTitleText = 181107, HealingTitleText = 181108;

    private EnumHospitalStatus m_showStatus;

    /// <summary>The rows, from the highest rank.</summary>
    private List<SoldiersInfo> m_soldierList = [];

    /// <summary>The chosen count of each row.</summary>
    private List<Amount> m_selectList = [];

    /// <summary>
    /// Null until a healing is first shown, which is why ListViewItemByIndex tests it.
    /// </summary>
    private HealingProgress? m_progress;

    private static HospitalProxy Hospital => Proxy<HospitalProxy>();

    /// <summary>
    /// The pattern matches any value and serves to name the proxy, so default is not reached.
    /// </summary>
    private static HealingRules Rules => Proxy<PlayerAttributeProxy>() is var bonuses
        ? new(Data, bonuses.GetCityAttribute(HealingRules.DiscountBonus).value, bonuses.GetCityAttribute(HealingRules.SpeedBonus).value)
        : default;

    private static bool IsCityInBattle => Proxy<CityBuildingProxy>().GetCastleDataByRid(Proxy<PlayerProxy>().Rid)?.IsBattle == true;

    private static HospitalQueueInfo Queue => Proxy<PlayerProxy>().GetTreatmentQueue();

    /// <summary>With the time that speed-ups have saved.</summary>
    private static long Elapsed => Math.Max(0, ServerNow + Queue.firstEndTime - Queue.startTime - Queue.endTime);

    private static long PriceOfRest => Orders.GemsUntil(Queue.endTime, EnumSpeedUpType.heal);

    private IEnumerable<Amount> Wounded => m_soldierList.Select(kind => new Amount(kind.id, kind.num));

    /// <summary>
    /// Builds new records and a new dictionary at each call, so a caller can hold on to the result.
    /// Ids must not repeat among chosen rows, or ToDictionary throws.
    /// </summary>
    private Dictionary<int, SoldiersInfo> Chosen =>
        m_selectList.Where(kind => kind.Count > 0).ToDictionary(kind => kind.Id, kind => new SoldiersInfo(kind.Id, kind.Count));

    private Order Healing => Rules.Heal(m_selectList);

    public override bool onMenuBackCallback()
    {
        if (!view.m_pl_explain.Object.Active)
            return false;

        ShowExplanation(false);
        return true;
    }

    protected override void Listen()
    {
        // m_showStatus still holds the old status when the argument is evaluated, as Refresh reads
        // the new one later. A choice is thus kept only from one Wound view to the next; after a
        // healing a fresh one is made.
        On(
            [CmdConstant.treatmentChange, CmdConstant.SeriousInjuredChange],
            () => Redraw(() => Refresh(keepsChoice: m_showStatus == EnumHospitalStatus.Wound)));
        On([CmdConstant.UpdateCurrency, CmdConstant.CityBattleStatusChange], () => Redraw(RefreshCosts));
        // The stock may have grown in that window, so an empty choice is tried again, while one
        // that already has soldiers is left alone.
        On(CmdConstant.AddResWinClose, () =>
        {
            if (m_showStatus == EnumHospitalStatus.Wound && Chosen.Count == 0)
                ChooseAffordable();
        });
    }

    protected override void BindUIData()
    {
        ClientUtils.LoadSprite(view.m_img_place_PolygonImage, SoldierProxy.OfOwnCivilisation("army_stage[hospital]"));
        ClientUtils.LoadSprite(view.m_img_manFull_PolygonImage, SoldierProxy.OfOwnCivilisation("troops_show[wounded]"));
        Refresh();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window.setCloseHandle(Close);
        view.m_UI_Model_Window.setBackHandle(() => ShowExplanation(false));
        view.m_btn_countInfo_GameButton.OnClick(() => ShowExplanation(true));
        view.m_UI_Model_max.OnClick(OnMax);
        view.m_UI_Model_blue.OnOrder(OnTreatment);
        view.m_UI_Model_speedUp.OnClick(() => WorkplaceSpeedUp.Open(EnumCityBuildingType.Hospital));
        view.m_UI_Model_yellow.OnOrder(OnNowTreatment);
        OneOf([view.m_UI_Model_blue.gameObject, view.m_UI_Model_yellow.gameObject]);
    }

    private void ReadSoldiers()
    {
        m_showStatus = Hospital.GetHospitalStatus();
        // The comparison relies on the enum's order: Treatment and Finished list those being
        // healed, None and Wound those who wait.
        m_soldierList = m_showStatus >= EnumHospitalStatus.Treatment ? Hospital.GetTreatmentData() : Hospital.GetWoundedData();
    }

    private void Refresh(bool keepsChoice = false)
    {
        ReadSoldiers();
        var (isEmpty, isWound) = (m_showStatus == EnumHospitalStatus.None, m_showStatus == EnumHospitalStatus.Wound);
        // Covers both Treatment and Finished, so a finished healing still shows its rows and time
        // bar.
        var isHealing = !isEmpty && !isWound;

        ClientUtils.LoadSprite(view.m_img_img_PolygonImage, RS.HospitalMarkFrame[HospitalProxy.Mark]);
        // Counts only those who wait; soldiers being healed are not in this sum.
        view.m_lbl_countTotal_LanguageText.Set(BedsText, ClientUtils.FormatComma(Hospital.GetWoundedData2().Sum(kind => kind.num)),
            ClientUtils.FormatComma(Hospital.GetHospitalCapacity()));
        view.m_UI_Model_yellow.StandsFor = m_showStatus;
        view.m_img_manNone_PolygonImage.SetVisible(isEmpty);
        view.m_img_manFull_PolygonImage.SetVisible(!isEmpty);
        view.m_pl_hostipalEmpty_PolygonImage.SetVisible(isEmpty);
        view.m_pl_notlEmpty.SetVisible(!isEmpty);
        view.m_pl_bg_effect.SetVisible(isHealing);
        view.m_pl_res.SetVisible(isWound);
        view.m_pl_timebar.SetVisible(isHealing);
        view.m_lbl_title2_LanguageText.Set(isWound ? WoundedTitleText : HealingTitleText);
        // ShowHealing adds a queue for this slider again, so the old one goes first. Removing it
        // in the other statuses too keeps an old countdown from calling back into a view without a
        // healing.
        CityHudCountDownManager.Instance.RemoveUiQueue(view.m_sd_count_GameSlider);
        if (isWound && keepsChoice)
            KeepChoice();
        else if (isWound)
            ChooseAffordable();
        else if (isHealing)
            ShowHealing();
    }

    private void ShowExplanation(bool isShown)
    {
        view.m_pl_explain.SetVisible(isShown);
        view.m_UI_Model_Window.m_btn_back_GameButton.SetVisible(isShown);
        view.m_pl_right_content_ArabLayoutCompment.SetVisible(!isShown);
        view.m_pl_count.SetVisible(!isShown);
    }

    private void OnNowTreatment()
    {
        if (IsWaiting)
            return;

        if (m_showStatus == EnumHospitalStatus.Wound)
        {
            // Both are copies made at the click. The choice can change before the player confirms,
            // and price and request must still speak of the same soldiers.
            var (wounded, chosen) = (m_selectList.ToList(), Chosen);
            GemSpending.Ask(() => Rules.Heal(wounded).Gems(EnumSpeedUpType.heal), () => Request<MsgGS2CLHospitalTreatmentReply>(
                () => Hospital.Treament(chosen, immediately: true),
                reply => ImmediatelyCompletedProcess(reply.ErrorCode, [.. chosen.Values])));
            return;
        }

        // Refresh puts another list into m_soldierList before the healed are counted, so the
        // present one is held here for the report.
        var patients = m_soldierList;
        // The price is passed as a function because PriceOfRest depends on the time left.
        GemSpending.Ask(() => PriceOfRest, () => Request<MsgGS2CLHospitalFinishAtOnceReply>(
            Hospital.TreamtSpeedUpImmediately, reply => ImmediatelyCompletedProcess(reply.ErrorCode, patients)));
    }

    private void ImmediatelyCompletedProcess(int errorCode, List<SoldiersInfo> healed)
    {
        // Redraws before looking at the error, so a refused request also leaves the window showing
        // the current state.
        Refresh();
        if (errorCode != 0)
            return;

        Tip.CreateTip(HealedText, ClientUtils.FormatComma(healed.Sum(kind => kind.num))).Show();
        healed.ForEach(kind => Orders.OnPowerUpShow(kind.id, view.m_UI_Model_yellow));
    }

    /// <summary>Chooses as many as the player can pay for, from the highest rank.</summary>
    private void ChooseAffordable()
    {
        m_selectList = Rules.Affordable(Wounded, Orders.Stock);
        RefreshContent(rewind: true);
    }

    /// <summary>Those whom a fight has just added are not chosen.</summary>
    private void KeepChoice()
    {
        var chosen = Chosen;
        // Caps each old choice at the number now waiting: 30 chosen of 50 becomes 20 if only 20
        // are left, and kinds that were not chosen get 0.
        m_selectList = [.. Wounded.Select(kind => kind with { Count = Math.Min(kind.Count, chosen.GetValueOrDefault(kind.Id)?.num ?? 0) })];
        RefreshContent(rewind: false);
    }

    private void RefreshContent(bool rewind)
    {
        view.m_sv_armyList_ListView.Fill<UI_Item_HospitalArmyCount_SubView>(m_soldierList.Count, ListViewItemByIndex, rewind);
        RefreshCosts();
    }

    private void ListViewItemByIndex(UI_Item_HospitalArmyCount_SubView row, int index)
    {
        // Only the Wound status has a choice to read by index. The other rows take their fill from
        // m_progress, whose row numbers are those of m_soldierList.
        if (m_showStatus == EnumHospitalStatus.Wound)
            row.ShowWounded(m_soldierList[index], m_selectList[index].Count, count => NumChangeCallback(count, index));
        else if (m_progress != null && index < m_soldierList.Count)
            row.ShowHealing(m_soldierList[index], m_progress.Healed(index, Elapsed), isCurrent: index == m_progress.CurrentRow(Elapsed));
    }

    private void NumChangeCallback(int count, int index)
    {
        m_selectList[index] = m_selectList[index] with { Count = count };
        RefreshCosts();
    }

    private void RefreshCosts()
    {
        // Listen calls this in any status. Without the return, RefreshMaxButton could hide the
        // yellow button that a running healing needs.
        if (m_showStatus != EnumHospitalStatus.Wound)
            return;

        var order = Healing;
        order.Show(EnumSpeedUpType.heal, view.m_UI_Model_ResCost, view.m_UI_Model_blue, view.m_UI_Model_yellow);
        view.m_UI_Model_yellow.StandsFor = string.Join(' ', m_selectList.Where(kind => kind.Count > 0));
        // An order of 0 seconds has nothing to heal, so the max button takes the place of the two
        // healing buttons.
        RefreshMaxButton(isShowMaxBtn: order.Seconds == 0);
    }

    /// <summary>Nobody is healed while the city is in a battle.</summary>
    private void RefreshMaxButton(bool isShowMaxBtn)
    {
        // A battle leaves just the notice; otherwise either the max button or the blue and yellow
        // pair is visible.
        view.m_lbl_cantCure_LanguageText.SetVisible(IsCityInBattle);
        view.m_UI_Model_max.SetVisible(!IsCityInBattle && isShowMaxBtn);
        view.m_UI_Model_blue.SetVisible(!IsCityInBattle && !isShowMaxBtn);
        view.m_UI_Model_yellow.SetVisible(!IsCityInBattle && !isShowMaxBtn);
    }

    private void OnMax()
    {
        ChooseAffordable();
        // If nothing could be chosen, the cost of healing all the wounded is put to
        // Orders.RefusedForCost.
        if (Chosen.Count == 0)
            Orders.RefusedForCost(Rules.Heal(Wounded).Cost);
    }

    private void OnTreatment()
    {
        // The cost check stands last, so it is not reached while a request is pending or the
        // window is closing.
        if (IsWaiting || view.info?.IsClosing == true || Orders.RefusedForCost(Healing.Cost))
            return;

        AudioManager.Instance.PlaySound(AudioEvent.Treatment);
        RequestAndClose<MsgGS2CLHospitalTreatmentReply>(() => Hospital.Treament(Chosen, immediately: false));
    }

    private void PlanProgress()
    {
        // ConvertAll keeps the order, so row i of the plan is soldier i of the list. Ten soldiers
        // at a cost of 30 weigh 300 when the time is shared out.
        var rows = m_soldierList.ConvertAll(kind =>
            new HealingProgress.Row(kind.level, kind.num, Data.Get<TroopDefine>(kind.id).treatment_time_cost));
        // The plan covers the full time before speed-ups, because Elapsed counts saved time as
        // passed. With start 100, first end 700, end 500 and now 150, the plan is 600 and Elapsed
        // 150 + 700 - 100 - 500 = 250; the 350 left equal 500 - 150.
        m_progress = new HealingProgress(rows, Queue.firstEndTime - Queue.startTime);
    }

    private void ShowHealing()
    {
        // The plan must exist before UpdateCountDown fills the rows, which read their healed
        // counts from it.
        PlanProgress();
        // RefreshMaxButton may have hidden this button while the wounded were being chosen.
        view.m_UI_Model_yellow.SetVisible(true);
        UpdateCountDown();
        CityHudCountDownManager.Instance.AddUiQueue(
            null, view.m_lbl_countdown_LanguageText, view.m_sd_count_GameSlider, EnumQueueType.Treatmenting, OpenData(0L),
            Queue.firstEndTime, Queue.endTime, Queue.startTime, UpdateCountDown, _ => TimeEndCallback());
        // The healing was already over when the status was read, so closing is scheduled at once.
        if (m_showStatus == EnumHospitalStatus.Finished)
            TimeEndCallback();
    }

    /// <summary>
    /// Called once directly and then handed to the countdown, since the price of the rest and the
    /// filled rows both change with time.
    /// </summary>
    private void UpdateCountDown()
    {
        view.m_UI_Model_yellow.ShowGems(PriceOfRest);
        UpdateTreatmentData();
    }

    private void UpdateTreatmentData() =>
        view.m_sv_armyList_ListView.Fill<UI_Item_HospitalArmyCount_SubView>(m_soldierList.Count, ListViewItemByIndex);

    /// <summary>The full rows are seen for a moment; the healed are collected at the building.</summary>
    private void TimeEndCallback() => After(0.2, Close);
}
