/*
 * Draws one technology from the player's level in it and lets the player start its next level, by
 * waiting or for gems. Level, Next and Order are worked out anew at each reading, so BindUIData
 * can redraw everything when currency or research changes. It passes what is still missing to
 * ShowState, which picks the panels to show. The second page, with all levels, covers the offer;
 * whether it is active decides what ShowOffer shows and what the back key does. Starting a
 * research keeps the level that was clicked and compares it with Next before going on.
 */
using Protomsg;

namespace Client;

/// <summary>The window of one technology: what its next level gives and takes, and on a second page all its levels.</summary>
public sealed class ResearchUpateMediator(SceneObject go) : WindowMediator<ResearchUpateView>(go)
{
    private const int LevelText = 180306, PowerText = 300005, LockedText = 402019, CompleteText = 402020, BusyText = 402023;
    private const int NeedsText = 1962040;
    private const string SuccessEffect = "UI_10015";

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    private static CityBuildingInfo? Academy => Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Academy);

    private List<ScienceDefine> Levels => Research.GetTechnologyList(GetStudyDefine().id)!;

    /// <summary>
    /// The cap keeps Next and the progress bar in range. Levels[0] is level 1, so with 3 of 10
    /// reached Next is Levels[3], level 4; with all 10 reached it stays Levels[9].
    /// </summary>
    private int Level => Math.Min(Research.GetCrrTechnologyLv(GetStudyDefine().id), Levels.Count);

    /// <summary>The last level, once all are reached.</summary>
    private ScienceDefine Next => Levels[Math.Min(Level, Levels.Count - 1)];

    private Order Order => ResearchRules.Research(Next, Proxy<PlayerAttributeProxy>().GetCityAttribute(ResearchRules.SpeedBonus).origvalue);

    public ScienceDefine GetStudyDefine() => OpenData<ScienceDefine>();

    /// <summary>
    /// True means that the back key has been used up by leaving the second page; false leaves it to
    /// the caller.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        if (!view.m_pl_power.Object.Active)
            return false;

        OnBack();
        return true;
    }

    protected override void Listen() =>
        On([CmdConstant.UpdateCurrency, CmdConstant.technologyChange, CmdConstant.technologyQueueChange], () => Redraw(BindUIData));

    protected override void BindUIData()
    {
        var looks = Research.LooksOf(GetStudyDefine());
        view.m_UI_Model_Window_Type1.setWindowTitle(looks.Name);
        view.m_lbl_des_LanguageText.text = looks.Description;
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, looks.Icon);
        view.m_lbl_leveLow_LanguageText.Set(LevelText, Level);
        view.m_lbl_leveHight_LanguageText.text = $"{Level + 1}";
        view.m_pl_upPlane.SetVisible(Level < Levels.Count);
        view.m_pb_bar_GameSlider.Value = (float)Level / Levels.Count;
        view.m_lbl_barText_LanguageText.text = $"{Level}/{Levels.Count}";
        // At level 0 the index is -1, which gives null: no bonus and no power yet.
        ShowGains(Levels.ElementAtOrDefault(Level - 1));
        // Needs whose row the table lacks come as null and are dropped, so the rows below can rely
        // on their data.
        ShowState([.. Research.CheckPreAllTechnology(Next).OfType<ScienceDefine>()]);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setBackHandle(OnBack);
        view.m_btn_more_GameButton.OnClick(onMore);
        view.m_btn_research.OnOrder(OnResearch);
        view.m_btn_researchNow.OnOrder(OnResearchNow);
        OneOf([view.m_btn_research.gameObject, view.m_btn_researchNow.gameObject], GetStudyDefine().id);
        view.m_UI_BuildingUpLimit.m_btn_jump.OnClick(GoResBuild);
        view.m_pl_speedUp.Cancelling = Close;
    }

    private static decimal NumberOf(string bonus) => ClientUtils.ConvertToDecimal(bonus.Replace("%", "").Replace("+", ""));

    private void ShowGains(ScienceDefine? current)
    {
        // Next repeats the last level once all are reached, so only then are the two rows the
        // same, and the gains stay blank.
        var (list, isComplete) = (view.m_UI_Model_AttrList, current == Next);
        list.ClearAllData();
        if (Next.I_buffDesNum != "")
        {
            // The table holds totals, so the gain is a difference: from "+5%" to "+7.5%" the bonus
            // is 5 and the gain 2.5.
            var bonus = NumberOf(current?.I_buffDesNum ?? "0");
            var gain = isComplete ? "" : ClientUtils.FormatPercent(NumberOf(Next.I_buffDesNum) - bonus);
            list.AddAttr(Next.I_buffDesID, ClientUtils.FormatPercent(bonus), gain, p: Next.I_buffDesNum.Contains('%'));
        }

        var power = current?.power ?? 0;
        list.AddAttr(PowerText, ClientUtils.FormatComma(power), isComplete ? "" : ClientUtils.FormatComma(Next.power - power));
        list.RefreshUI();
    }

    private void ShowState(List<ScienceDefine> missing)
    {
        var isComplete = Level == Levels.Count;
        // Locked is narrower than lacking something: the first missing technology must itself be
        // at level 0. If it is at level 2 and 3 is needed, the conditions are shown instead.
        var isLocked = Level == 0 && missing.Count > 0 && Research.GetCrrTechnologyLv(missing[0].id) == 0;
        view.m_pl_state.SetVisible(isComplete || isLocked);
        view.m_img_lock_PolygonImage.SetVisible(isLocked);
        view.m_img_complete_PolygonImage.SetVisible(isComplete);
        view.m_lbl_unlock_LanguageText.Set(isComplete ? CompleteText : LockedText);
        view.m_lbl_needs_LanguageText.text = isLocked ? Text(NeedsText, Research.LooksOf(missing[0]).Name) : "";

        // Another technology's research counts as none here, so the bar appears only in the window
        // of the one that runs.
        var isRunning = view.m_pl_speedUp.Show(Research.Running is { } work && work.technologyType == Next.id ? work : null);
        view.m_pl_condition.SetVisible(!isComplete && !isLocked && !isRunning);
        Order.Show(EnumSpeedUpType.research, view.m_UI_Model_ResCost, view.m_btn_research, view.m_btn_researchNow);
        view.m_btn_researchNow.StandsFor = Next;

        var isAcademyLow = (Academy?.level ?? 0) < Next.request_college_lv;
        // One of these three shows at a time. A low academy goes before missing technologies, and
        // the buttons come only when neither stands in the way; having no academy counts as level
        // 0.
        view.m_pl_BuildingUpLimit.SetVisible(isAcademyLow);
        view.m_pl_needPreResearch.SetVisible(!isAcademyLow && missing.Count > 0);
        view.m_pl_btns.SetVisible(!isAcademyLow && missing.Count == 0);
        if (isAcademyLow)
            ShowAcademy(view.m_UI_BuildingUpLimit);
        else if (missing.Count > 0)
            view.m_sv_preResearchList_ListView.Fill<ResearchPreItemView, ScienceDefine>(missing, PreItemByIndex);
    }

    private void ShowAcademy(UI_ResearchPreItem_SubView row)
    {
        row.m_lbl_name_LanguageText.Set(Data.Get<CityBuildingDefine>((int)EnumCityBuildingType.Academy).l_nameId);
        row.m_lbl_lv_LanguageText.Set(LevelText, Next.request_college_lv);
        BuildingPicture.Show(view.m_pl_academy, EnumCityBuildingType.Academy);
    }

    private void PreItemByIndex(ResearchPreItemView row, ScienceDefine needed)
    {
        var looks = Research.LooksOf(needed);
        row.Show(looks.Name, needed.lv, looks.Icon, () =>
        {
            // If the trees are not open there is nothing to move, and this window just closes.
            FindMediator<ResearchMainMediator>()?.SetJump(needed.id);
            Close();
        });
    }

    private void OnBack()
    {
        // Hidden first, because ShowOffer reads whether this page is active.
        view.m_pl_power.SetVisible(false);
        ShowOffer();
    }

    /// <summary>Unless the table of all levels is there.</summary>
    private void ShowOffer()
    {
        view.m_img_update.SetVisible(!view.m_pl_power.Object.Active);
        view.m_UI_Model_Window_Type1.m_btn_back_GameButton.SetVisible(view.m_pl_power.Object.Active);
    }

    private void onMore()
    {
        view.m_pl_power.SetVisible(true);
        view.m_lbl_subDes_LanguageText.text = Levels[0].I_buffDesID > 0 ? Text(Levels[0].I_buffDesID) : "";
        view.m_sv_power_ListView.Fill<ResearchPowerItemView, ScienceDefine>(Levels, (row, level) =>
        {
            row.m_lbl_lv_LanguageText.text = $"{level.lv}";
            // The civilisation's own description comes first, then the general text for a level
            // without a number, then the number.
            row.m_lbl_ack_LanguageText.text = Research.IsSoldierRes(level.clientid) is { } own ? Text(own.l_desID)
                : level.I_buffDesNum == "" ? Text(level.I_function) : level.I_buffDesNum;
            row.m_lbl_power_LanguageText.text = $"+{ClientUtils.FormatComma(level.power)}";
            row.m_img_select_PolygonImage.SetVisible(level.lv == Level);
        });
        view.m_pl_power.Object.ShowFilled(ShowOffer);
    }

    private void OnResearch()
    {
        if (IsWaiting || view.info?.IsClosing == true)
            return;

        // Kept so that the request is for the level that was clicked. If that level is reached in
        // the meantime, Next moves on and isWanted turns false. A finished research that waits to
        // be collected does not count as busy here, because Running is then null.
        var level = Next;
        if (Research.Running != null)
            Tip.CreateTip(BusyText).Show();
        else if (!Orders.RefusedForCost(Order.Cost))
            InTurn(level, Start, isWanted: () => Next == level)();

        void Start() => RequestAndClose<MsgGS2CLResearchnReply>(() => Research.StudyTechnology(level.id, now: false));
    }

    private void OnResearchNow()
    {
        if (IsWaiting)
            return;

        var level = Next;
        // The price is asked for through a function that gives null once Next has moved on, so a
        // question put for level 4 does not quote level 5. A running research does not stop this
        // way of buying.
        GemSpending.Ask(() => Next == level ? Order.Gems(EnumSpeedUpType.research) : null, () =>
            Request<MsgGS2CLInstantResearchnReply>(() => Research.StudyTechnology(level.id, now: true), ShowResearchEffect));
    }

    private void ShowResearchEffect(MsgGS2CLInstantResearchnReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        ClientUtils.UIAddEffect(SuccessEffect, view.m_img_icon_PolygonImage.Object, autoRemove: true, removeTime: 3);
        Orders.FlyToPower(Research.LooksOf(Next).Icon, view.m_btn_researchNow);
    }

    private static void GoResBuild()
    {
        // Both windows close before the camera is sent to the building; without an academy,
        // closing is all that happens.
        ResearchMainMediator.CloseAcademy();
        if (Academy is { } academy)
            Notify(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, academy);
    }
}
