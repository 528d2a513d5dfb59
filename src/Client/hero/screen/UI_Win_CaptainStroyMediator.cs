/*
 * Fills a window over the hero screen with one hero's record, civilisation, stars, rarity and
 * story. The hero arrives as the window's data and need not be owned: without player data the
 * summoning date gives way to a fixed text and both kill counts read 0. The base class closes the
 * window on the back button or key, and uses HeroStoryVisible to tell the screen that it goes.
 */
namespace Client;

/// <summary>A hero's record and story.</summary>
public sealed class UI_Win_CaptainStroyMediator(SceneObject go)
    : CaptainSubPanelMediator<UI_Win_CaptainStroyView>(go, CmdConstant.HeroStoryVisible)
{
    private const int NotRecruitedText = 145015;

    protected override GameButton BackButton => view.m_UI_Model_Interface.m_btn_back_GameButton;

    public override void CloseAniStart()
    {
        AudioManager.Instance.PlaySound(AudioEvent.WindowTip2Back);
        base.CloseAniStart();
    }

    protected override void BindUIData()
    {
        // Data of another type, or none, leaves the view untouched.
        if (view.data is not HeroProxy.Hero { config: var row } hero)
            return;

        view.m_lbl_name_LanguageText.Set(row.l_nameID);
        view.m_lbl_title_LanguageText.Set(row.l_appellationID);
        view.m_lbl_summonData_LanguageText.text = hero.data == null
            ? Text(NotRecruitedText)
            : Dates.DayAndTime(ServerTimeModule.Instance.ConvertToDateTime(hero.data.summonTime));
        view.m_lbl_killData_LanguageText.text = $"{hero.data?.soldierKillNum ?? 0}";
        view.m_lbl_killNpcData_LanguageText.text = $"{hero.data?.savageKillNum ?? 0}";

        var civilisation = Data.Find<ChooseInfluenceDefine>(row.country);
        view.m_img_img_PolygonImage.Enabled = civilisation != null;
        ClientUtils.LoadSprite(view.m_img_img_PolygonImage, civilisation?.civilizationMark);
        view.m_pl_starlvs.Show(hero.star, row.star);
        // Quality counts from 1, texts and colours from 0: quality 4 takes rareLanguage + 3 and
        // the fourth colour.
        view.m_lbl_qualityData_LanguageText.Set(Data.Config.rareLanguage + row.hero_quality - 1);
        ClientUtils.TextSetColor(view.m_lbl_qualityData_LanguageText, RS.HeroQualityColor[row.hero_quality - 1]);
        view.m_lbl_stroy_LanguageText.Set(row.l_desID);
        view.m_img_cvbg_PolygonImage.SetVisible(row.VoiceName != "");
        // VoiceName is the name of a sprite here, not words to show.
        ClientUtils.LoadSprite(view.m_img_cv_PolygonImage, row.VoiceName);
    }
}
