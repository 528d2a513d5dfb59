/*
 * Plays the hero's growth as a run of the bar, with its figures and head portrait, one level at a
 * time. The shown level, m_oldHeroLevel, starts at the hero's own and lags behind when he rises.
 * CatchUp starts a run, and Update carries it on frame by frame until the shown level has caught
 * up and the bar stands at its goal. The hero is read anew in each step, so experience that
 * arrives during a run only lengthens it.
 */
using static Client.ClientUtils;

namespace Client;

/// <summary>The head of the level window. Its bar follows the hero's experience, filling once for each level, with a burst.</summary>
internal sealed class ExperienceBar
{
    /// <summary>
    /// In full bars a second: an empty bar needs half a second to fill.
    /// </summary>
    private const float BarsInSecond = 2;
    private const int PointsText = 145010, CapacityText = 145049;

    private readonly UI_Win_CaptainLevelUpView m_view;
    private readonly HeroProxy.Hero m_hero;
    private int m_oldHeroLevel;
    private bool m_isPlayingProgressEffect;

    public ExperienceBar(UI_Win_CaptainLevelUpView view, HeroProxy.Hero hero)
    {
        (m_view, m_hero, m_oldHeroLevel) = (view, hero, hero.level);
        view.m_UI_Model_CaptainHead.SetHero(hero, hero.level);
        view.m_lbl_name_LanguageText.Set(hero.config.l_nameID);
        Bar.Value = ShowFigures();
    }

    private GameSlider Bar => m_view.m_pb_rogressBar_GameSlider;

    public void CatchUp() => m_isPlayingProgressEffect = true;

    /// <summary>The label's clip fades it out.</summary>
    public void ShowGain(long experience)
    {
        m_view.m_lbl_add_LanguageText.text = $"+{FormatComma(experience)}";
        GrowthEffects.Restart(m_view.m_lbl_add_LanguageText.Object);
    }

    public void Update()
    {
        if (!m_isPlayingProgressEffect)
            return;

        var goal = ShowFigures();
        Bar.Value = Math.Min(goal, Bar.Value + (BarsInSecond * Time.Delta));
        if (Bar.Value < goal)
            return;

        // Levels not yet shown keep the run going. Shown 3 with the hero at 5 and 40 of 100, the
        // bar fills twice, bursts for 4 and for 5, and ends at 0.4.
        m_isPlayingProgressEffect = m_oldHeroLevel < m_hero.level;
        if (!m_isPlayingProgressEffect)
            return;

        Bar.Value = 0;
        m_view.m_UI_Model_CaptainHead.SetHero(m_hero, ++m_oldHeroLevel);
        PlayHeroLevelUpEffect();
    }

    private HeroUpDefine? RowOf(int level) => HeroRules.LevelRow(Data, m_hero.config, level);

    /// <returns>How full the bar gets at the level that it shows.</returns>
    private double ShowFigures()
    {
        var next = RowOf(m_oldHeroLevel + 1);
        var needed = (next ?? RowOf(m_oldHeroLevel))?.exp ?? 0;
        // The hero's experience counts towards the level after his real one, so a shown level
        // below that, or one with no next level, is taken as full.
        var held = next == null || m_oldHeroLevel < m_hero.level ? needed : m_hero.exp;
        m_view.m_lbl_num_LanguageText.text = $"{FormatComma(held)}/{FormatComma(needed)}";
        // A needed amount of 0 ends in the first branch and so never becomes the divisor.
        return held >= needed ? 1 : (double)held / needed;
    }

    /// <summary>Each burst tells what its own level has brought.</summary>
    private void PlayHeroLevelUpEffect()
    {
        if (RowOf(m_oldHeroLevel) is not { } reached)
            return;

        // The shown level has already been raised here, so the gains are measured from the row
        // below it; a missing row counts as 0.
        var (burst, before) = (m_view.m_UI_Item_CaptainLevelUpOnHead, RowOf(m_oldHeroLevel - 1));
        AudioManager.Instance.PlaySound(AudioEvent.FxGeneralUpdate);
        GrowthEffects.Restart(burst.gameObject);
        GrowthEffects.Restart(m_view.m_pl_burst.Object);
        burst.m_lbl_addatt1_LanguageText.Set(CapacityText, reached.troopsnum - (before?.troopsnum ?? 0));
        burst.m_lbl_addatt_LanguageText.text = reached.starEffectData != 0 ? Text(PointsText, reached.starEffectData) : "";
        GrowthEffects.ShowPowerGain(m_view.gameObject, reached.power - (before?.power ?? 0));
    }
}
