/*
 * Shows one side of a battle in one of three ways: the own side, an enemy player or a monster.
 * Each starts with Introduce, which sets the head, name, place, power and result and hides the
 * loot, the plunder and the strength bar. The specific parts are switched on after that, so a view
 * used before for another kind of side shows nothing left over. ShowCaptains fills both hero
 * places for all three.
 */
using Protomsg;

namespace Client;

/// <summary>One side of a battle.</summary>
public partial class UI_Item_MailWarPersonInfo_SubView
{
    private const int PowerText = 300109, PercentText = 180357, PlunderedText = 200583, LostText = 200584;
    private const int StarsForDeputy = 3;

    public void ShowOwnSide(BattleReportContent battle)
    {
        var side = battle.FriendlyEntity;
        // Has to come before the plunder and the loot, whose panels it hides.
        Introduce(side, battle.BattleResult);
        m_pl_detailL.ShowTroops(side, isUnknown: false);
        ShowPlunder(side, hasWon: battle.BattleResult == BattleVictoryType.KBvtWin);
        var loot = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(side.KillReward);
        m_pl_kill.SetVisible(loot.Count > 0);
        m_pl_kill.Refresh(loot);

        // Only a won battle against a non-player enemy that gives experience makes a 0 worth
        // explaining.
        var mayTeach = battle is { BattleResult: BattleVictoryType.KBvtWin, BattleTypeIsPVE: true }
            && BattleParty.Of(battle.EnemyEntity).Experience > 0;
        // ShowCaptains stands first because it must run in any case, and because its true result
        // means that Hero1 is there for StarsOf. It leaves a missing deputy's place empty; a
        // captain with fewer than 3 stars turns that into a locked one.
        if (ShowCaptains(side) && side.Hero2 is not { HeroId: > 0 } && StarsOf(side.Hero1) < StarsForDeputy)
            m_UI_Item_WarMailCaptain2.ShowLocked();
        // Comes after ShowCaptains, which hides the experience in both places. A hero that is
        // missing or has no HeroDefine row is skipped and stays without it. One whose stars have
        // reached the row's star count shows no 0.
        foreach (var (slot, hero) in new[] { (m_UI_Item_WarMailCaptain1, side.Hero1), (m_UI_Item_WarMailCaptain2, side.Hero2) })
        {
            if (hero != null && Data.Find<HeroDefine>((int)hero.HeroId) is { } row)
                slot.ShowExperience((long)hero.Exp, mayTeach && hero.Star < row.star);
        }
    }

    /// <param name="battle">Against another player.</param>
    /// <param name="isUnknown">Hides what the enemy had.</param>
    public void ShowEnemy(BattleReportContent battle, bool isUnknown)
    {
        Introduce(battle.EnemyEntity, battle.EnemyResult);
        ShowCaptains(battle.EnemyEntity);
        m_pl_detailL.ShowTroops(battle.EnemyEntity, isUnknown);
    }

    public void ShowMonster(BattleReportContent battle)
    {
        var (side, party) = (battle.EnemyEntity, BattleParty.Of(battle.EnemyEntity));
        // Run first, as it shows the player's head and the power, which the lines below replace
        // with the monster's picture and strength bar.
        Introduce(side, battle.EnemyResult);
        m_UI_Model_PlayerHeadL.SetVisible(false);
        m_img_fra_PolygonImage.SetVisible(true);
        ClientUtils.LoadSprite(m_img_monster_PolygonImage, party.Picture);
        // The party's level stands in for the heroes' own levels.
        ShowCaptains(side, party.Level);
        m_pl_detailL.ShowMonster(side);

        var count = TroopCount.Of(side.Army);
        // An army of 0 counts as no strength instead of dividing by zero. The cast keeps the
        // fraction: 300 left of 1200 gives 0.25, shown as 25.0.
        var strength = count.Total == 0 ? 0 : (float)count.Remaining / count.Total;
        m_lbl_powerL_LanguageText.SetVisible(false);
        m_pb_rogressBar_GameSlider.SetVisible(true);
        m_pb_rogressBar_GameSlider.Value = strength;
        m_lbl_percent_LanguageText.Set(PercentText, (100 * strength).ToString("N1", LanguageUtils.Culture));
    }

    // Of a hero that the reader does not have, as in a shared report, the report's own stars count.
    private static long StarsOf(HeroInfo captain) => Proxy<HeroProxy>().GetHeroByID(captain.HeroId)?.star ?? (int)captain.Star;

    private void Introduce(BREntity side, BattleVictoryType result)
    {
        var party = BattleParty.Of(side);
        m_UI_Model_PlayerHeadL.SetVisible(true);
        m_UI_Model_PlayerHeadL.LoadPlayerIcon2(party.Picture);
        m_img_fra_PolygonImage.SetVisible(false);
        m_lbl_nameL_LanguageText.text = party.Name;
        m_lbl_positionL.SetVisible(side.Position != null);
        if (side.Position != null)
            m_lbl_positionL.SetPlace(side.Position);
        m_lbl_powerL_LanguageText.SetVisible(true);
        m_lbl_powerL_LanguageText.Set(PowerText, ClientUtils.FormatComma(side.Power));
        m_pb_rogressBar_GameSlider.SetVisible(false);
        // Two separate checks, so a result that is neither of the two shows no mark.
        m_pl_defultL.SetVisible(result == BattleVictoryType.KBvtLose);
        m_img_won_PolygonImage.SetVisible(result == BattleVictoryType.KBvtWin);
        m_pl_kill.SetVisible(false);
        m_pl_res.SetVisible(false);
    }

    /// <summary>A deputy's place only shows beside a captain.</summary>
    private bool ShowCaptains(BREntity side, int? level = null)
    {
        // Without a level, each hero shows its own.
        var isLed = m_UI_Item_WarMailCaptain1.ShowHero(side.Hero1, level);
        m_UI_Item_WarMailCaptain2.SetVisible(isLed);
        m_UI_Item_WarMailCaptain2.ShowHero(side.Hero2, level);
        return isLed;
    }

    private void ShowPlunder(BREntity side, bool hasWon)
    {
        List<MailBattleReportResource> shares = [.. side.PlunderReward.Select(share => new MailBattleReportResource(share))];
        // Adds up the resources of all shares. Anything but a win takes the sign -1 and the text
        // for losses.
        var (sum, sign) = (Plunder.Of(shares.SelectMany(share => share.ResourcesList)), hasWon ? 1 : -1);
        m_pl_res.SetVisible(shares.Count > 0);
        m_plunder_text_LanguageText.Set(hasWon ? PlunderedText : LostText);
        m_btn_more_GameButton.SetVisible(hasWon);
        // The details list the single shares behind the sum; the button shows only after a win.
        m_btn_more_GameButton.OnClick(() => UI.s_ArmyPlunderDetail.Show(new ArmyPlunderDetail((long)side.LeaderEntityId, shares)));
        m_UI_Model_ResourcesFood.SetRes(sum.Food, sign);
        m_UI_Model_ResourcesWood.SetRes(sum.Wood, sign);
        m_UI_Model_ResourcesStone.SetRes(sum.Stone, sign);
        m_UI_Model_ResourcesGold.SetRes(sum.Gold, sign);
    }
}
