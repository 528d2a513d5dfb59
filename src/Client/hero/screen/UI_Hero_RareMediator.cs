/*
 * Fills a window with one hero's figure, texts, civilisation, talents and stars, all from table
 * rows and none from the player's own data. Each focus compares the id the window was opened with
 * to the one drawn last, and only a different id has everything loaded again.
 */
using static Client.ClientUtils;

namespace Client;

/// <summary>Introduces a hero of the table, owned or not. Its data is the hero's id; only the samples open it.</summary>
public sealed class UI_Hero_RareMediator(SceneObject go) : WindowMediator<UI_Hero_RareView>(go)
{
    private long m_heroId;

    public override void WinFocus() => UpdateHero();

    private void UpdateHero()
    {
        // The field starts at 0, so the first focus draws any other id, and a later focus on the
        // same hero loads nothing.
        if (OpenData<long>() == m_heroId)
            return;

        m_heroId = OpenData<long>();
        var hero = Data.Get<HeroDefine>((int)m_heroId);
        Log.Info(hero.heroModel);
        LoadSkeleton(view.m_spine_hero_SkeletonGraphic, hero.heroModel);
        LoadSprite(view.m_img_head_PolygonImage, hero.heroIcon);
        view.m_lbl_desc_LanguageText.Set(hero.l_desID);
        view.m_lbl_name_LanguageText.Set(hero.l_nameID);
        view.m_lbl_title_LanguageText.Set(hero.l_appellationID);
        // Quality counts from 1 and the rarity texts follow one another from rareLanguage, so
        // quality 3 takes rareLanguage + 2.
        view.m_lbl_rare_LanguageText.Set(Data.Config.rareLanguage + hero.hero_quality - 1);

        var civilisation = Data.Get<ChooseInfluenceDefine>(hero.country);
        Log.Info(civilisation.civilizationMark);
        LoadSprite(view.m_img_civilization_PolygonImage, civilisation.civilizationMark);
        ImageSetColor(view.m_img_civilization_PolygonImage, civilisation.markColour);
        // Talents are taken by index, so the row must list at least three.
        ShowTalent(hero.talent[0], view.m_img_talent_1_PolygonImage, view.m_lbl_talent_1_LanguageText);
        ShowTalent(hero.talent[1], view.m_img_talent_2_PolygonImage, view.m_lbl_talent_2_LanguageText);
        ShowTalent(hero.talent[2], view.m_img_talent_3_PolygonImage, view.m_lbl_talent_3_LanguageText);
        ShowChild<PolygonImage>(view.m_pl_star_HorizontalLayoutGroup.Object, hero.initStar);
    }

    private static void ShowTalent(int id, PolygonImage icon, LanguageText name)
    {
        var talent = Data.Get<HeroTalentTypeDefine>(id);
        LoadSprite(icon, talent.icon1);
        name.Set(talent.l_talentID);
    }
}
