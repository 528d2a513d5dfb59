using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The place of a captain or deputy: a hero, nobody, or still locked.</summary>
public partial class UI_Item_WarMailCaptain_SubView
{
    private const int NothingToLearnTip = 3007;

    /// <returns>Whether there is such a hero.</returns>
    public bool ShowHero(HeroInfo? hero, long? level = null)
    {
        var isKnown = hero is { HeroId: > 0 } && Data.Find<HeroDefine>((int)hero.HeroId) != null;
        Show(isKnown ? m_pl_exp : m_pl_empty);
        m_img_exp_PolygonImage.SetVisible(false);
        if (isKnown)
            m_lbl_name_LanguageText.text = m_UI_Model_CaptainHead.LoadHeadID(hero!.HeroId, level ?? hero.HeroLv);
        return isKnown;
    }

    public void ShowLocked() => Show(m_pl_key);

    /// <param name="experience">What the hero has learned in the battle.</param>
    /// <param name="couldLearn">Nothing is then shown as a 0 with its reason.</param>
    public void ShowExperience(long experience, bool couldLearn)
    {
        m_img_exp_PolygonImage.SetVisible(experience > 0 || couldLearn);
        m_lbl_exp_LanguageText.text = ClientUtils.FormatComma(experience);
        m_btn_exp_GameButton.SetVisible(experience == 0);
        m_btn_exp_GameButton.OnClick(() => HelpTip.CreateTip(NothingToLearnTip, m_btn_exp_GameButton.Object).Show());
    }

    private void Show(RectTransform state)
    {
        foreach (var each in (ReadOnlySpan<RectTransform>)[m_pl_exp, m_pl_empty, m_pl_key])
            each.SetVisible(each == state);
    }
}
