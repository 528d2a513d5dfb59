/*
 * Fills one page's tab and passes its taps on: one asks the window to view the page, the other
 * opens the dialog for its name. The page in use and the page being viewed are marked separately,
 * as they can differ.
 */
namespace Client;

/// <summary>The tab of one of a hero's talent pages: its name, and the points spent on each tree.</summary>
public partial class UI_Item_TalentPage_SubView
{
    private const int FirstPageText = 175020;

    public void Init(HeroProxy.Hero hero, int page, int viewedPage)
    {
        m_img_use_PolygonImage.SetVisible(page == hero.talentIndex);
        m_img_unuse_PolygonImage.SetVisible(page != hero.talentIndex);
        m_img_choose_PolygonImage.SetVisible(page == viewedPage);
        // A missing or empty name gives way to a numbered default: page 2 takes text 175021.
        m_lbl_page_LanguageText.text = hero.GetTalentByPageIndex(page)?.TalentName is [_, ..] name ? name : Text(FirstPageText + page - 1);
        LanguageText[] counts = [m_lbl_num1_LanguageText, m_lbl_num2_LanguageText, m_lbl_num3_LanguageText];
        foreach (var (label, points) in counts.Zip(hero.GetActiveTalentCountByIndex(page)))
            label.text = $"{points}";

        m_btn_page_GameButton.OnClick(() => Notify(CmdConstant.ClickTalentPage, page));
        m_btn_name_GameButton.OnClick(() => UI.s_talentChangeNameAlert.Show(new TalentChangeNameData(hero, page)));
    }
}
