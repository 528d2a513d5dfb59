/*
 * Fills the head and name of both leaders of a march through one shared method, and greys the
 * heads if the march is routed.
 */
namespace Client;

/// <summary>The heads and names of a march's captain and deputy.</summary>
public partial class UI_Item_MarchLeaders_SubView
{
    public void Show(ArmyLandObjData army, bool isRouted = false)
    {
        Show(army.mainHeroId, m_UI_Model_CaptainHeadWithLevel_main, m_lbl_name_LanguageText, isRouted);
        Show(army.deputyHeroId, m_UI_Model_CaptainHeadWithLevel_sub, m_lbl_vname_LanguageText, isRouted);
    }

    private static void Show(int heroId, UI_Model_CaptainHead_SubView head, LanguageText name, bool isGrey)
    {
        var hero = Proxy<HeroProxy>().GetHeroByID(heroId);
        // If no hero is found for the id, head and name are both hidden and the rest is left
        // alone.
        head.SetVisible(hero != null);
        name.SetVisible(hero != null);
        if (hero == null)
            return;

        name.Set(hero.config.l_nameID);
        head.SetHero(hero, isAddM: true);
        head.SetLevel(hero.level);
        // The normal look is set explicitly too, since a reused head would otherwise stay grey
        // from a routed march shown before.
        if (isGrey)
            head.m_UI_Model_CaptainHead_MakeChildrenGray.Gray();
        else
            head.m_UI_Model_CaptainHead_MakeChildrenGray.Normal();
    }
}
