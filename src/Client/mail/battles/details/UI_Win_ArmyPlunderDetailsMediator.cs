/*
 * Gives each army's share a row with the player's name, the leader's mark, up to two heroes and
 * the goods carried off.
 */
namespace Client;

/// <summary>Lists the victorious armies with what each has carried off.</summary>
public sealed class UI_Win_ArmyPlunderDetailsMediator(SceneObject go) : WindowMediator<UI_Win_ArmyPlunderDetailsView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    protected override void BindUIData()
    {
        var detail = OpenData<ArmyPlunderDetail>();
        view.m_sv_list_view_ListView.Fill<UI_Item_PlayerArmyPlunderView, MailBattleReportResource>(
            detail.MailBattleReportResources, (row, share) =>
            {
                row.m_lbl_playername_LanguageText.text = share.PlayerName;
                // The leader is matched by entity id, so no row is marked if the leader has no
                // share in the list.
                row.m_img_teamleader_PolygonImage.SetVisible(share.EntityId == detail.leaderId);
                ShowHero(row.m_UI_Model_CaptainHeadWithLevel_main, share.Hero1);
                ShowHero(row.m_UI_Model_CaptainHeadWithLevel_sub, share.Hero2);
                row.m_UI_Item_MailWarRes.Refresh(Plunder.Of(share.ResourcesList));
            });
    }

    /// <summary>
    /// Visibility is set in both cases, so a head hidden for one share shows again when the row is
    /// filled for another with a hero.
    /// </summary>
    private static void ShowHero(UI_Model_CaptainHead_SubView head, SimpleHeroInfo hero)
    {
        head.SetVisible(hero.HeroId > 0);
        if (hero.HeroId > 0)
            head.SetHero(hero.HeroId, hero.HeroLevel);
    }
}
