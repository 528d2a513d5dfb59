/*
 * Fills a header row from one PlayerTroopInfo: SetInfo draws both heroes through ShowHero, sums
 * the soldiers and hands the same object to the callback on a click. It keeps no fold state
 * itself, so the list must call SetInfo again to show a change.
 */
namespace Client;

/// <summary>The head of an army in a list: its heroes, its size, and the button that unfolds its soldiers.</summary>
public partial class UI_Item_TopHead_SubView
{
    private const int TotalText = 730292;

    public void SetInfo(PlayerTroopInfo armyInfo, Action<PlayerTroopInfo> clickCallback)
    {
        ShowHero(m_UI_Model_CaptainHeadmain, m_lbl_name_LanguageText, armyInfo.mainHeroID);
        // A deputy counts only beside a main hero; without one, id 0 goes to ShowHero instead.
        ShowHero(m_UI_Model_CaptainHeadsubsidiary, m_lbl_name2_LanguageText, armyInfo.mainHeroID == 0 ? 0 : armyInfo.deputyHeroId);
        m_lbl_kill_LanguageText.Set(TotalText, ClientUtils.FormatComma(armyInfo.soldierInfo.Sum(kind => kind.num)));
        foreach (var button in new[] { m_btn_ExtendButton_GameButton, m_btn_TopHeadButton_GameButton })
        {
            // Without soldiers there is nothing to unfold, so both buttons go.
            button.SetVisible(armyInfo.soldierInfo.Count > 0 && !armyInfo.isHideSelected);
            button.OnClick(() => clickCallback(armyInfo));
        }

        // A vertical scale of -1 turns the picture upside down for an unfolded group.
        m_img_ExtendButton_PolygonImage.Object.LocalScale = new Vector3(1, armyInfo.isSelected ? -1 : 1, 1);
    }

    private static void ShowHero(UI_Model_CaptainHead_SubView head, LanguageText name, long heroId)
    {
        var hero = Data.Find<HeroDefine>((int)heroId);
        head.SetVisible(hero != null);
        head.SetHero((int)heroId);
        name.SetVisible(hero != null);
        name.text = hero == null ? "" : Text(hero.l_nameID);
    }
}
