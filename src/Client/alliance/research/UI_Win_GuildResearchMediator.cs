/*
 * Runs the window with the three research trees. m_selectType says which tree is shown and
 * m_jumpStduyID which technology has the finger; ShowTab and SetJump set them, and CheckList fills
 * the tree from them. Changes in the technologies, the running work or the recommendation refill
 * the tree and take the finger away, while news of donations redraws only the information around
 * it.
 */
namespace Client;

/// <summary>
/// The alliance's three trees of research, and under them the running one. It opens on the recommended technology, or on the one that
/// it is told.
/// </summary>
public sealed class UI_Win_GuildResearchMediator(SceneObject go) : WindowMediator<UI_Win_GuildResearchView>(go)
{
    private const int ScoreText = 733207;
    private const int HelpTip = 4025;

    /// <summary>
    /// Indexed by type - 1, like the trees and the pages of the window.
    /// </summary>
    private static readonly int[] s_titles = [733204, 733205, 733206];

    private int m_selectType = EAllianceResearchType.develop;

    /// <summary>The technology that has the finger; 0 for none.</summary>
    private int m_jumpStduyID;

    private static AllianceResarchProxy Research => Proxy<AllianceResarchProxy>();

    /// <summary>In the order of <see cref="EAllianceResearchType"/>.</summary>
    private ListView[] Trees => field ??= [view.m_sv_develop_ListView, view.m_sv_terrtroy_ListView, view.m_sv_war_ListView];

    /// <summary>Goes to a technology and points at it. One that does not exist changes nothing.</summary>
    public void SetJump(int studyType)
    {
        if (Research.GetTechnologyByLevel(studyType, 1) is not { } target)
            return;

        (m_jumpStduyID, m_selectType) = (studyType, target.type);
        // m_selectType has to be set before this. If turning the page calls OnTab, it then finds
        // the type already selected and returns, instead of clearing the finger.
        view.m_pl_win.ActivePage(target.type - 1);
        ShowTab(target.type);
        // Columns count from 1 and list items from 0. It comes after ShowTab, which fills the
        // list.
        Trees[target.type - 1].CentreOn(target.columns - 1);
    }

    protected override void Listen()
    {
        On([CmdConstant.AllianceTechUpdate, CmdConstant.AllianceTechWorkUpdate, CmdConstant.AllianceTechRecommendUpdate], () =>
        {
            m_jumpStduyID = 0;
            CheckList();
            UpdateInfo();
        });
        On(CmdConstant.AllianceTechDonateUpdate, UpdateInfo);
    }

    protected override void InitData() => Proxy<AllianceProxy>().SendQueryStoreRequest();

    protected override void BindUIEvent()
    {
        view.m_pl_win.setCloseHandle(Close);
        for (var type = EAllianceResearchType.develop; type <= EAllianceResearchType.war; type++)
        {
            // The loop variable is shared by all the closures; without this copy each listener
            // would see its final value, 4.
            var tab = type;
            view.m_pl_win.AddPageListener(tab - 1, isOn => OnTab(tab, isOn));
        }

        view.m_btn_member_detailInfo_GameButton.OnClick(ShowTip);
        view.m_pl_win.ActivePage(0);
        // Fills a tree first, because SetJump does nothing when no technology is recommended.
        ShowTab(m_selectType);
        SetJump(view.data is GOScrptGuide guide ? guide.param1 : Research.GetMarkType());
        UpdateInfo();
    }

    private void ShowTip() =>
        Client.HelpTip.CreateTip(HelpTip, view.m_btn_member_detailInfo_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show();

    private void OnTab(int type, bool isOn)
    {
        if (!isOn || type == m_selectType)
            return;

        m_jumpStduyID = 0;
        ShowTab(type);
    }

    private void ShowTab(int type)
    {
        m_selectType = type;
        view.m_pl_win.setWindowTitle(Text(s_titles[type - 1]));
        foreach (var (index, tree) in Trees.Index())
            tree.SetVisible(index == type - 1);
        CheckList();
    }

    /// <summary>Fills the tree.</summary>
    private void CheckList() => Trees[m_selectType - 1].Fill<UI_Item_GuildResearchItemView, List<AllianceStudyDefine>>(
        Research.GetTechnologyByType(m_selectType), (column, technologies) => column.Show(technologies, m_jumpStduyID));

    private void UpdateInfo()
    {
        view.m_lbl_donate_LanguageText.Set(ScoreText, ClientUtils.FormatComma(Research.GetDonateNum()));
        // Calls this method again when the day ends, which starts the countdown to the next one.
        Countdown(view.m_lbl_time_LanguageText, ServerNow + ServerTimeModule.Instance.GetDistanceUTCNextDayTime(), UpdateInfo);
        // Show draws the running research and also tells whether there is any.
        view.m_lbl_idle_LanguageText.SetVisible(!view.m_pl_speedUp.Show());
    }
}
