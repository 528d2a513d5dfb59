/*
 * Places a battle on the time scale of the shared TroopCurve, as a bar from its start to its end,
 * and names the enemy with a player's head or a picture.
 */
namespace Client;

/// <summary>When one battle was fought, and against whom. A tap leads to its panel.</summary>
public partial class UI_Item_WarMailBar_SubView
{
    private const float ShortestBar = 6;

    public void Refresh(BattleReportContent battle, TroopCurve curve, Action showPanel)
    {
        var enemy = BattleParty.Of(battle.EnemyEntity);
        m_lbl_name_LanguageText.text = enemy.Name;
        m_UI_Model_PlayerHead.SetVisible(!battle.BattleTypeIsPVE);
        m_img_build_PolygonImage.SetVisible(battle.BattleTypeIsPVE);
        if (battle.BattleTypeIsPVE)
            ClientUtils.LoadSprite(m_img_build_PolygonImage, enemy.Picture);
        else
            m_UI_Model_PlayerHead.LoadPlayerIcon2(enemy.Picture);

        Place(battle, curve);
        m_btn_bar_GameButton.OnClick(showPanel);
    }

    // The enemy's name stays on the sheet, however late the battle was.
    private void Place(BattleReportContent battle, TroopCurve curve)
    {
        var (bar, name, width) = (m_btn_bar_PolygonImage.RectTransform, m_img_fight_PolygonImage.RectTransform, m_pl_content.Width);
        var start = width * Math.Clamp(curve.GetTimePercent(battle.StartTime), 0, 1);
        // An end that is missing or not after the start counts as one unit after it.
        var end = width * Math.Clamp(curve.GetTimePercent(Math.Max(battle.EndTime, battle.StartTime + 1)), 0, 1);
        // Leaves room for the shortest bar. On a width of 300, a start of 298 moves to 294.
        start = Math.Min(start, width - ShortestBar);
        bar.Size = bar.Size with { X = Math.Max(ShortestBar, end - start) };
        bar.AnchoredPosition = bar.AnchoredPosition with { X = start };
        // Moves the name left by what would stick out: with width 300, start 250 and a name 80
        // wide, by 30.
        name.AnchoredPosition = name.AnchoredPosition with { X = Math.Min(0, width - start - name.Width) };
    }
}
