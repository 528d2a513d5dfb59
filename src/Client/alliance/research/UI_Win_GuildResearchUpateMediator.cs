/*
 * Runs the window of one technology, whose row comes as the window's open data. BindUIData redraws
 * everything from the proxy: ShowGains lists the bonuses, and ShowState decides which of the
 * panels for locked, running, ready or donating is seen. Level, Levels and Next are read afresh at
 * each use, so a redraw after an event needs no stored state. OnMore turns to the page of all
 * levels, which the back button or the menu's back leaves again.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>
/// One technology of the alliance: what its next level gives, and what can be done for it now; on a second page all its levels.
/// </summary>
public sealed class UI_Win_GuildResearchUpateMediator(SceneObject go) : WindowMediator<UI_Win_GuildResearchUpateView>(go)
{
    private const int LevelText = 180306, LevelTitleText = 300004, LockedText = 402019, CompleteText = 402020;
    private const int BusyText = 733202, MissingRankText = 733200, MissingRightText = 730136;
    private const int StoreShortText = 732014, NoticeTitleText = 730184;
    private const string SuccessEffect = "UI_10015";

    /// <summary>
    /// Made at the first visit to the page of levels and kept for later ones.
    /// </summary>
    private BuildingLevelTable? m_levelTable;

    private static AllianceResarchProxy Research => Proxy<AllianceResarchProxy>();

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private static bool IsLeader => Alliance.CheckIsR45(Proxy<PlayerProxy>().Rid);

    private int StudyType => GetStudyDefine().studyType;

    /// <summary>
    /// Relies on the opened row's studyType being in the table; for an unknown one the proxy
    /// returns null.
    /// </summary>
    private List<AllianceStudyDefine> Levels => Research.GetTechnologyList(StudyType)!;

    /// <summary>
    /// Capped at the number of rows, so that the bar and the indexes below stay in range.
    /// </summary>
    private int Level => Math.Min(Research.GetCrrTechnologyLv(StudyType), Levels.Count);

    /// <summary>The last level, once all are reached.</summary>
    private AllianceStudyDefine Next => Levels[Math.Min(Level, Levels.Count - 1)];

    public AllianceStudyDefine GetStudyDefine() => OpenData<AllianceStudyDefine>();

    public override bool onMenuBackCallback()
    {
        // True tells that the back press was used up by leaving the page of levels; false that
        // there was nothing to leave here.
        if (!view.m_pl_sv_level.Object.Active)
            return false;

        ShowLevels(false);
        return true;
    }

    protected override void Listen()
    {
        // Raw, because the body differs: the whole dictionary after a full notice, an
        // AllianceTechParam after a single change.
        OnRaw(CmdConstant.AllianceTechUpdate, change => OnTechUpdate(change.Body));
        On([CmdConstant.AllianceTechWorkUpdate, CmdConstant.AllianceTechRecommendUpdate, CmdConstant.AllianceTechDonateUpdate,
            CmdConstant.AllianceStoreUpdate], () => Redraw(BindUIData));
        On(CmdConstant.UpdateCurrency, ShowDonation);
        On(CmdConstant.AllianceDonateReply, luck =>
        {
            view.m_pl_donate.ShowCrit(luck);
            BindUIData();
        });
    }

    protected override void BindUIData()
    {
        var technology = GetStudyDefine();
        view.m_UI_win.setWindowTitle(Text(technology.l_nameID));
        view.m_lbl_des_LanguageText.Set(technology.l_des);
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, technology.icon);
        view.m_lbl_leveLow_LanguageText.Set(LevelText, Level);
        view.m_lbl_leveHight_LanguageText.text = $"{Level + 1}";
        view.m_pl_upPlane.SetVisible(Level < Levels.Count);
        view.m_pb_bar_GameSlider.Value = (float)Level / Levels.Count;
        view.m_lbl_barText_LanguageText.text = $"{Level}/{Levels.Count}";
        // At level 0 the index is -1, which yields null: there is no present value yet.
        ShowGains(Levels.ElementAtOrDefault(Level - 1));
        ShowState(Research.CheckPreAllTechnology(Next));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_win.setCloseHandle(Close);
        view.m_UI_win.setBackHandle(() => ShowLevels(false));
        view.m_btn_more_GameButton.OnClick(OnMore);
        view.m_btn_mark_GameButton.OnClick(OnMark);
        view.m_btn_research.OnOrder(OnResearch);
    }

    /// <summary>The value now, and what the next level adds to it.</summary>
    private static void AddGain(UI_Model_AttrList_SubView list, int name, List<string>? current, List<string> next, int fullText)
    {
        // A gain needs a name and a sketch of two entries, the id of its text and then its number.
        // Without them the line is left out.
        if (name == 0 || next.Count < 2)
            return;

        var now = NumberOf(current);
        // The two are the same list only when they come from the same row, which is so at the
        // highest level; then the text for a full level is used. Otherwise 6 now and 8 next are
        // shown as 6 and a gain of 2.
        var value = current == next
            ? Text(fullText, now)
            : Text(int.Parse(next[0], CultureInfo.InvariantCulture), now, NumberOf(next) - now);
        list.AddAttr(name, value, "");
    }

    /// <summary>
    /// A missing or short sketch counts as 0, so at level 0 the gain is the whole number of the
    /// first level.
    /// </summary>
    private static decimal NumberOf(List<string>? sketch) => sketch?.Count > 1 ? ClientUtils.ConvertToDecimal(sketch[1]) : 0;

    private void OnTechUpdate(object? change)
    {
        // Only a risen level of this technology plays the effect, but any change redraws the
        // window.
        if (change is AllianceTechParam { isUpdate: true } risen && risen.info.type == StudyType)
            ClientUtils.UIAddEffect(SuccessEffect, view.m_pl_UpdateEffect.Object, autoRemove: true, removeTime: 3);
        BindUIData();
    }

    private void ShowGains(AllianceStudyDefine? current)
    {
        var (list, next) = (view.m_UI_Model_AttrList, Next);
        list.ClearAllData();
        AddGain(list, next.l_buffDesID1, current?.l_sketchID1, next.l_sketchID1, next.l_fullLevelDes1);
        AddGain(list, next.l_buffDesID2, current?.l_sketchID2, next.l_sketchID2, next.l_fullLevelDes2);
        list.RefreshUI();
    }

    private void ShowState(List<AllianceStudyDefine> missing)
    {
        var isComplete = Level == Levels.Count;
        // Locked asks for more than a missing level: this technology and the first missing one
        // must both stand at 0. If that one is at 2 and 5 is needed, the state is open, and the
        // list of missing levels is shown without donation or research.
        var isLocked = !isComplete && Level == 0 && missing.Count > 0 && Research.GetCrrTechnologyLv(missing[0].studyType) == 0;
        var isRunning = !isComplete && !isLocked && Research.GetTechEndTime() > 0 && Research.GetCrrTechnologying() == StudyType;
        var isOpen = !isComplete && !isLocked && !isRunning;
        // At 500 of 500 donated the research button takes the place of the donation panel; at 499
        // it is the other way round.
        var isReady = isOpen && missing.Count == 0 && Research.GetTechnologyExp(StudyType) >= Next.progress;

        view.m_pl_unlock.SetVisible(isComplete || isLocked);
        view.m_img_lock_PolygonImage.SetVisible(!isComplete);
        view.m_img_complete_PolygonImage.SetVisible(isComplete);
        view.m_lbl_unlock_LanguageText.Set(isComplete ? CompleteText : LockedText);
        view.m_btn_mark_GameButton.SetVisible(isOpen || isComplete);
        view.m_img_mark_PolygonImage.SetVisible(Research.GetMarkType() == StudyType);
        view.m_pl_needPreResearch.SetVisible(!isComplete && missing.Count > 0);
        view.m_pl_condition.SetVisible(isReady && Alliance.Store.IsDepotKnown);
        view.m_pl_donate.SetVisible(isOpen && missing.Count == 0 && !isReady);
        view.m_pl_conduct.Show();
        // Follows Show so that this line has the last word, and the panel stays hidden while
        // another technology is under research.
        view.m_pl_conduct.SetVisible(isRunning);

        if (missing.Count > 0)
            view.m_sv_preResearchList_ListView.Fill<ResearchPreItemView, AllianceStudyDefine>(missing, PreItemByIndex);
        if (isReady)
        {
            view.m_UI_Model_ResCost.UpdateGuildResCost(Next, Alliance.Store.GetStoreResInfos());
            view.m_btn_research.SetNum(ClientUtils.FormatCountDown(Next.costTime));
        }

        // Comes last, since it fills the donation panel only if the lines above have made it
        // visible.
        ShowDonation();
    }

    private void ShowDonation()
    {
        // Changes of currency call this too, at times when the panel may be hidden.
        if (view.m_pl_donate.gameObject.Active)
            view.m_pl_donate.Show(Next);
    }

    /// <summary>
    /// A press moves the tree window to the missing technology, if that window is open, and closes
    /// this one.
    /// </summary>
    private void PreItemByIndex(ResearchPreItemView row, AllianceStudyDefine needed) =>
        row.Show(Text(needed.l_nameID), needed.studyLv, needed.icon, () =>
        {
            FindMediator<UI_Win_GuildResearchMediator>()?.SetJump(needed.studyType);
            Close();
        });

    private void ShowLevels(bool isShown)
    {
        view.m_img_update.SetVisible(!isShown);
        view.m_pl_sv_level.SetVisible(isShown);
        view.m_UI_win.m_btn_back_GameButton.SetVisible(isShown);
    }

    private void OnMore()
    {
        m_levelTable ??= new(ReadTitles, ReadLevels, view.m_pl_tilte, view.m_sv_levelData_ListView);
        // The page is turned in the callback, which is left to the table to call.
        m_levelTable.ShowLevelInfo(Level, () => ShowLevels(true));
    }

    private List<string> ReadTitles() => [Text(LevelTitleText), .. Levels[0].l_attrTitleID.Select(id => Text(id))];

    /// <summary>
    /// The columns match ReadTitles: the level first, then the attributes. In each amount the id
    /// names a text and the count is the value put into it.
    /// </summary>
    private List<List<string>> ReadLevels() =>
    [
        .. Levels.Select(level => (List<string>)
            [$"{level.studyLv}", .. Amount.ParseAll(level.l_attrTemplate).Select(value => Text(value.Id, value.Count))]),
    ];

    private void OnMark()
    {
        // A technology that is already recommended sends nothing.
        if (!IsLeader)
            Tip.CreateTip(MissingRightText).Show();
        else if (Research.GetMarkType() != StudyType)
            Request<MsgCL2GSGuildSetRecommendTechIdReply>(() => Research.SendSetMarkTechnology(StudyType));
    }

    private void OnResearch()
    {
        // The first obstacle found is the one reported: research under way, then rank, then the
        // store. UpdateGuildResCost redraws the costs and also returns whether the store covers
        // them.
        if (Research.GetTechEndTime() >= 1)
            Tip.CreateTip(BusyText).Show();
        else if (!IsLeader)
            Tip.CreateTip(MissingRankText).Show();
        else if (!view.m_UI_Model_ResCost.UpdateGuildResCost(Next, Alliance.Store.GetStoreResInfos()))
            Alert.CreateAlert(StoreShortText, Text(NoticeTitleText)).SetRightButton().Show();
        else
        {
            RequestAndClose<MsgCL2GSGuildTechnologyUpgradeReply>(() => Research.SendStudyTechnology(StudyType));
        }
    }
}
