/*
 * Shows the economy and the military tree as lists of columns, one at a time, above a bar for the
 * running research. InitData loads the column templates, then ShowFirstPage picks a tab. Each
 * change of tab goes through ShowTab, which stores the choice, fills the list and scrolls it. The
 * selected tab and the technology with the finger are shared state that the lists read while they
 * draw, so both must be set before a list is filled or refreshed. News about research updates the
 * bar and takes the finger away.
 */
using Protomsg;

namespace Client;

/// <summary>The academy's two trees, and under them the running research. It can be opened with a finger on a technology.</summary>
public sealed class ResearchMainMediator(SceneObject go) : WindowMediator<ResearchMainView>(go)
{
    private const string PageKey = "ResearchPage";
    private const int EconomyText = 402017, MilitaryText = 402018, UnderConstructionText = 180515;
    private const int IdleText = 1962041, CompleteText = 1962047, CollectFirstText = 3352021;

    private int m_selectType = EResearchType.economy;

    /// <summary>The technology that has the finger; 0 for none.</summary>
    private int m_jumpStduyID;

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    private static string PreferenceKey => $"{Proxy<PlayerProxy>().StoredName}{PageKey}";

    private ListView Tree => m_selectType == EResearchType.economy ? view.m_sv_economy_ListView : view.m_sv_military_ListView;

    /// <summary>True, after saying so, while the builders are at the academy.</summary>
    public static bool RefusedWhileBuilding(CityBuildingInfo academy)
    {
        if (!Proxy<CityBuildingProxy>().IsUpgrading(academy.buildingIndex))
            return false;

        Tip.CreateTip(UnderConstructionText, academy.level + 1, Text(Data.Get<CityBuildingDefine>((int)academy.type).l_nameId)).Show();
        return true;
    }

    /// <summary>Closes the trees, and the window of a technology over them.</summary>
    public static void CloseAcademy()
    {
        foreach (var window in new[] { UI.s_ResearchUpdate, UI.s_ResearchMain }.Where(window => window.IsOpen))
            window.Close();
    }

    /// <summary>Goes to a technology and points at it; 0 asks for a suggestion.</summary>
    public void SetJump(int studyType)
    {
        // The first level's row tells the tree and the column to go to. If no row is found, the
        // current tab stays and ShowTab scrolls to the current research instead.
        var target = Research.GetTechnologyByLevel(studyType == 0 ? Research.GuessNestTechnology() : studyType, 1);
        ShowTab(target?.index ?? m_selectType, target);
    }

    protected override void Listen()
    {
        On([CmdConstant.technologyChange, CmdConstant.technologyQueueChange], () =>
        {
            UpdateSpeed(isHelpAsked: false);
            RemoveGuiderFinger();
        });
        On(CmdConstant.ChangeResearchMainToggle, isEconomy => ShowTab(isEconomy ? EResearchType.economy : EResearchType.military));
        On(CmdConstant.AllianceReqHelpReply, item =>
        {
            // Passing true hides the help button at once, whatever the alliance's data still says;
            // the next research event works it out afresh.
            if (item.Type == AssistType.KAssistTypeScience)
                UpdateSpeed(isHelpAsked: true);
        });
    }

    protected override void InitData()
    {
        var academy = Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Academy);
        if (academy == null || RefusedWhileBuilding(academy))
        {
            // RefusedWhileBuilding runs only if there is an academy, and has then shown its tip.
            // The close is put off so that it does not happen inside InitData.
            After(0.01, Close);
            return;
        }

        UpdateSpeed(isHelpAsked: false);
        ClientUtils.PreLoadRes(view.gameObject, Tree.ItemPrefabDataList, templates =>
        {
            // Both lists get their templates before ShowFirstPage, since ShowTab does not fill a
            // list that has none.
            view.m_sv_economy_ListView.SetInitData(templates, ColumnsOf(EResearchType.economy));
            view.m_sv_military_ListView.SetInitData(templates, ColumnsOf(EResearchType.military));
            ShowFirstPage();
        });
    }

    protected override void BindUIEvent()
    {
        var frame = view.m_UI_Model_Window_Type1;
        frame.setCloseHandle(Close);
        frame.AddPageListener(0, OnBtnEconomyTabClick);
        frame.AddPageListener(1, OnBtnMilitaryTabClick);
        view.m_UI_speedHelp.OnClick(onSendHelp);
    }

    private static void onSendHelp()
    {
        if (Research.Running is { technologyType: var type })
            Proxy<AllianceProxy>().SendRequestHelp(AssistType.KAssistTypeScience, type, Research.GetCrrTechnologyLv(type) + 1);
    }

    /// <summary>
    /// The finger's technology is read when a column is entered, not when this callback is made, so
    /// a refresh is enough to move or remove the finger.
    /// </summary>
    private ListView.FuncTab ColumnsOf(int tab) =>
        new() { ItemEnter = item => item.go.ViewAs<ResearchItemView>().Show(Research.GetTechnologyByType(tab)[item.index], m_jumpStduyID) };

    /// <summary>
    /// What opened the window decides, in this order: a guide, a jump from another function, a
    /// technology above 0, and last the remembered tab. A guide's 0 asks SetJump for a suggestion,
    /// while a plain 0 leads to the remembered tab.
    /// </summary>
    private void ShowFirstPage()
    {
        if (view.data is GOScrptGuide guide)
            SetJump(guide.param1);
        else if (view.data is FunctionJumpData jump)
            ShowTab(jump.OpenUiConfig.UIType);
        else if (OpenData(0) is > 0 and var studyType)
            SetJump(studyType);
        else
            LoadLastPaging();
    }

    private void LoadLastPaging() => ShowTab((int)Preferences.GetFloat(PreferenceKey, EResearchType.economy));

    private void SaveLastPaging() => Preferences.SetFloat(PreferenceKey, m_selectType);

    private void OnBtnEconomyTabClick(bool isOn) => OnTabChanged(EResearchType.economy, isOn);

    private void OnBtnMilitaryTabClick(bool isOn) => OnTabChanged(EResearchType.military, isOn);

    private void OnTabChanged(int tab, bool isOn)
    {
        // ShowTab sets m_selectType before it activates the page, so a page event that this raises
        // is ignored here. Otherwise ShowTab would run again without a technology and lose the
        // finger.
        if (isOn && tab != m_selectType)
            ShowTab(tab);
    }

    private void ShowTab(int tab, ScienceDefine? pointedAt = null)
    {
        // Any number but economy's counts as military, so a stored or configured value always
        // leads to one of the two trees.
        var isEconomy = tab == EResearchType.economy;
        (m_selectType, m_jumpStduyID) = (isEconomy ? EResearchType.economy : EResearchType.military, pointedAt?.id ?? 0);
        SaveLastPaging();
        view.m_UI_Model_Window_Type1.ActivePage(isEconomy ? 0 : 1);
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(isEconomy ? EconomyText : MilitaryText));
        view.m_sv_economy_ListView.SetVisible(isEconomy);
        view.m_sv_military_ListView.SetVisible(!isEconomy);
        if (!Tree.HasTemplates)
            return;

        Tree.FillContent(Research.GetTechnologyByType(m_selectType).Count);
        if (pointedAt != null)
            JumpToStudy(pointedAt);
        else
            CheckTech();
    }

    /// <summary>Goes to the technology that is being researched.</summary>
    private void CheckTech() => JumpToStudy(Research.GetTechnologyByLevel(Research.GetCrrTechnologying()?.technologyType ?? 0, 1));

    /// <summary>Only if it is in the tree that is shown.</summary>
    private void JumpToStudy(ScienceDefine? target)
    {
        // A null target matches no tree. Columns count from 1 and the list from 0, so column 3 is
        // index 2.
        if (target?.index == m_selectType)
            Tree.ScrollList2IdxCenter(target.columns - 1, autoScroll: false);
    }

    private void RemoveGuiderFinger()
    {
        m_jumpStduyID = 0;
        Tree.ForceRefresh();
    }

    private void UpdateSpeed(bool isHelpAsked)
    {
        var isRunning = view.m_pl_speedUp.Show(Research.Running);
        var alliance = Proxy<AllianceProxy>();
        var canAsk = isRunning && !isHelpAsked && alliance.HasJoinGuild() && alliance.Helps.TechCanHelp();
        view.m_lbl_idle_LanguageText.SetVisible(!isRunning);
        // With nothing running, a type of 1 or more means a finished research that waits to be
        // collected. The type is also set during a research, but then the label is hidden.
        view.m_lbl_idle_LanguageText.Set(Research.GetCrrTechnologying()?.technologyType >= 1 ? CollectFirstText
            : Research.GuessNestTechnology() == 0 ? CompleteText : IdleText);
        view.m_UI_speedHelp.SetVisible(canAsk);
        view.m_pl_speedUp.m_UI_speedUp.SetVisible(!canAsk);
    }
}
