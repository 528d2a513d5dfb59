/*
 * Fills a tooltip for one enemy troop and places it beside a screen point. InitData looks the
 * troop up by the index in the open data, fills one or two captains, then the soldier cells and
 * their total. It ends with AdjustUIPos, which picks the side and keeps the arrows level with the
 * point.
 */
using Engine.UI;

namespace Client;

/// <summary>Describes an enemy of the expedition: captains, skills and soldiers. It stands beside what it describes.</summary>
public sealed class UI_Pop_BattleTroopsTipsMediator(SceneObject go) : WindowMediator<UI_Pop_BattleTroopsTipsView>(go)
{
    protected override void InitData()
    {
        var data = OpenData<BattleTroopsTipsData>();
        // An index without a troop closes the window before any cell is filled.
        if (Proxy<ExpeditionProxy>().GetMonsterTroopData(data.EnemyTroopIndex) is not { } enemy)
        {
            Close();
            return;
        }

        var troops = enemy.TroopsCfg;
        view.m_UI_Item_BattleTroopsTipsCaptain1.Show(new(
            troops.heroID1, troops.heroLevel1, troops.hero1Star, troops.hero1AwakenSkill > 0,
            [troops.hero1SkillLevel1, troops.hero1SkillLevel2, troops.hero1SkillLevel3, troops.hero1SkillLevel4]));
        // A second hero ID of 0 means that the enemy has a single captain.
        view.m_UI_Item_BattleTroopsTipsCaptain2.SetVisible(troops.heroID2 != 0);
        if (troops.heroID2 != 0)
            view.m_UI_Item_BattleTroopsTipsCaptain2.Show(new(
                troops.heroID2, troops.heroLevel2, troops.hero2Star, troops.hero2AwakenSkill > 0,
                [troops.hero2SkillLevel1, troops.hero2SkillLevel2, troops.hero2SkillLevel3, troops.hero2SkillLevel4]));

        var soldiers = enemy.Soldiers.Values.ToList();
        view.m_UI_Item_SoldierHead.Repeat(soldiers.Count, (head, index) =>
            head.SetSoldierInfo(Data.Get<TroopDefine>((int)soldiers[index].id).icon, soldiers[index].num));
        view.m_lbl_armyNum_LanguageText.text = ClientUtils.FormatComma(soldiers.Sum(kind => kind.num));
        AdjustUIPos(data);
    }

    /// <summary>On the side of the point where the screen has more room.</summary>
    private void AdjustUIPos(BattleTroopsTipsData data)
    {
        var (panel, root) = (view.m_img_bg_PolygonImage.RectTransform, view.gameObject.Rect()!);
        var point = Vector2.Zero;
        root.ScreenToLocal(data.ScreenPosition.AsVector2(), CoreUtils.uiManager.GetUICamera(), ref point);
        var isRight = data.ScreenPosition.X < Screen.Width / 2;
        // With a panel width of 400 and an X offset of 20, the panel is placed 220 from the point.
        var distance = (panel.Width / 2) + data.Offset.X;
        view.m_img_arrowSideL_PolygonImage.SetVisible(isRight);
        view.m_img_arrowSideR_PolygonImage.SetVisible(!isRight);

        // Near the screen's top or bottom the panel stays inside, and its arrow still points at the enemy.
        var room = Math.Max(0, (root.Height - panel.Height) / 2);
        // With a root height of 1000 and a panel height of 600, room is 200: a point at 350 puts
        // the panel at 200 and the arrows at 150. The floor of 0 on room keeps Clamp's bounds in
        // order when the panel is taller than the root.
        var y = Math.Clamp(point.Y, -room, room);
        panel.AnchoredPosition = new Vector2(point.X + (isRight ? distance : -distance), y);
        foreach (var arrow in new[] { view.m_img_arrowSideL_PolygonImage, view.m_img_arrowSideR_PolygonImage })
            arrow.RectTransform.AnchoredPosition = arrow.RectTransform.AnchoredPosition with { Y = point.Y - y };
    }
}
