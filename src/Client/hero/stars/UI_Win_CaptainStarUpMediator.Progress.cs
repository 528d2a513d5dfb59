using static Client.ClientUtils;

namespace Client;

// The row of stars with what the placed items would add, and the two panels that explain it.
public sealed partial class UI_Win_CaptainStarUpMediator
{
    private const int PercentWithGainText = 300103;
    private const int FirstEarnedStar = 2;

    private void RefreshStarLevelProcessUI()
    {
        var (stars, placed) = (view.m_lbl_stars.Stars, m_offering.Experience);
        view.m_lbl_stars.Show(stars.Length, m_hero.config.star);
        foreach (var (i, star) in stars.Index())
        {
            star.m_img_starHighlight_PolygonImage.FillAmount = m_offering.FillOf(i, 0);
            star.m_img_starPreview_PolygonImage.FillAmount = m_offering.FillOf(i, placed);
            star.m_img_starPreview_PolygonImage.SetVisible(i >= m_hero.star);
        }

        view.m_UI_Common_Crit.SetVisible(false);
        view.m_lbl_luckyNum_LanguageText.Set(PercentText, m_offering.Luck);
        view.m_lbl_starExpNum_LanguageText.text = FormatComma(placed);
        view.m_img_exp_PolygonImage.SetVisible(!m_hero.IsStarMaxLevel());
        if (!m_hero.IsStarMaxLevel())
            MoveMarker(placed);
    }

    /// <summary>The marker stands under the star in which the placed experience would end.</summary>
    private void MoveMarker(int placed)
    {
        var reached = m_hero.star;
        while (reached < m_hero.config.star - 1 && m_offering.FillOf(reached, placed) == 1)
            reached++;

        var marker = view.m_img_exp_PolygonImage.Object;
        UIReLayout(view.m_lbl_stars.gameObject);
        marker.Position = marker.Position with { X = view.m_lbl_stars.Stars[reached].gameObject.Position.X };
        var (held, after) = (m_offering.FillOf(reached, 0) * 100, m_offering.FillOf(reached, placed) * 100);
        view.m_lbl_exp_LanguageText.text =
            m_offering.IsEmpty ? Text(PercentText, FormatF2(held)) : Text(PercentWithGainText, FormatF2(held), FormatF2(after - held));
    }

    private void SetStarLevelProcessEffect(long gain, bool isCritical)
    {
        var effect = view.m_UI_Common_Crit;
        effect.m_lbl_value_LanguageText.text = FormatComma(gain);
        effect.m_pl_cri_Animator.SetVisible(isCritical);
        GrowthEffects.Restart(effect.gameObject);
        if (isCritical)
            AudioManager.Instance.PlaySound(AudioEvent.UIWuJiangShengXingBaoJi);
    }

    private void OnClickedShowStarUpPreview()
    {
        view.m_pl_starpreview_GameButton.SetVisible(true);
        view.m_UI_Item_AddStarPreview.Repeat(
            view.m_lbl_stars.Stars.Length - 1, (entry, i) => entry.Show(m_hero, FirstEarnedStar + i));
    }

    private void ShowDescription(bool isShown)
    {
        view.m_btn_closeButton_GameButton.SetVisible(isShown);
        view.m_pl_stardesc.SetVisible(isShown);
        view.m_pl_left.SetVisible(!isShown);
    }
}
