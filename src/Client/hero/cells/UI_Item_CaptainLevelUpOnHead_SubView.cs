namespace Client;

/// <summary>Rises over a hero's head after a level-up, and tells how many soldiers more it leads.</summary>
public partial class UI_Item_CaptainLevelUpOnHead_SubView
{
    private const int GainText = 145049;

    public void SetData(HeroProxy.Hero? hero)
    {
        if (hero == null)
            return;

        gameObject.SetActive(false);
        gameObject.SetActive(true);
        m_UI_Item_CaptainLevelUpOnHead_Animator.Play("Show", normalizedTime: 0);
        var before = hero.level > 1 ? HeroRules.LevelRow(Data, hero.config, hero.level - 1) : null;
        m_lbl_addatt_LanguageText.Set(GainText, (hero.levelConfig?.troopsnum ?? 0) - (before?.troopsnum ?? 0));
        m_lbl_addatt1_LanguageText.SetVisible(false);
    }
}
