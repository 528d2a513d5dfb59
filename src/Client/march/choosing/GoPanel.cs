/*
 * Drives the plate that moves beside the chosen march: PointAt sets its height, ShowLoad or
 * ShowCost fills in the figures, and OfferGo or RefuseGo sets the button. RefreshArmyDetail fills
 * the second page, which ShowDetails slides in. ShowLoad and ShowCost exclude one another through
 * ShowBlock, so the last one called is what is seen, and the two button methods overwrite each
 * other in the same way through ShowCaption. Which marches are chosen and sent is up to the
 * callers.
 */
using Engine.UI;

namespace Client;

/// <summary>The plate beside the chosen march: its figures over the button that sends it, and on a second page who is in it.</summary>
public sealed class GoPanel
{
    private const int LoadText = 181104, GoText = 200025, SoldiersText = 200059, LevelText = 300003;
    private const float SlideSeconds = 0.2f;

    private readonly UI_Pop_ArmySelectView m_view;
    /// <summary>
    /// The page's height as first laid out. RefreshArmyDetail resizes the page and starts from this
    /// value each time; starting from the current height would add growth to growth.
    /// </summary>
    private readonly float m_detailsHeight;

    public GoPanel(UI_Pop_ArmySelectView view)
    {
        (m_view, m_detailsHeight) = (view, view.m_c_page2.Height);
        view.m_btn_info_GameButton.OnClick(() => ShowDetails(true));
        view.m_btn_infoback_GameButton.OnClick(() => ShowDetails(false));
    }

    private UI_Model_StandardButton_Yellow2_SubView Button => m_view.m_UI_Model_StandardButton_Yellow;

    public void PointAtHead(int index)
    {
        var list = m_view.m_list_Troops_ListView.Object.Rect()!;
        // How far the row's middle lies above the list's middle. Three rows of 112 make a list 336
        // high: index 0 gives 168 - 56 = 112, index 1 gives 0 and index 2 gives -112.
        PointAt(m_view.m_pl_Go_Animator, list, (list.Height / 2) - ((index + 0.5f) * UI_Item_ArmyQueueHeadView.Height));
    }

    public void PointAtToggle() => PointAt(m_view.m_pl_Go_Animator, m_view.m_ck_selectAll_GameToggle.Object.Rect()!);

    /// <summary>Puts a plate level with the middle of a part of the column, or so far above that.</summary>
    public void PointAt(Component plate, RectTransform part, float above = 0)
    {
        // The layout is rebuilt before measuring, since the list's height may just have changed
        // and old coordinates would put the plate at the wrong level.
        ClientUtils.UIReLayout(m_view.m_bg);
        var level = part.LocalToWorld(part.Rect.Center + new Vector2(0, above));
        plate.Object.Position = plate.Object.Position with { Y = level.Y };
    }

    public void ShowDetails(bool isShown)
    {
        m_view.m_sv_page2.SetVisible(isShown);
        Tween.LocalMoveX(m_view.m_pl_pos.Object, isShown ? -m_view.m_pl_pos.Width : 0, SlideSeconds);
    }

    public void ShowLoad(long soldiers, long carried, long capacity)
    {
        ShowBlock(isCost: false);
        m_view.m_lbl_count_LanguageText.text = ClientUtils.FormatComma(soldiers);
        m_view.m_lbl_weight_LanguageText.Set(LoadText, ClientUtils.FormatComma(carried), ClientUtils.FormatComma(capacity));
    }

    /// <summary>What victories in a row have saved is struck out.</summary>
    public void ShowCost(long soldiers, ActionPointCost cost)
    {
        ShowBlock(isCost: true);
        m_view.m_lbl_countCostAp_LanguageText.text = ClientUtils.FormatComma(soldiers);
        // Being short of points takes precedence, so a reduced price that the player still cannot
        // pay is painted as short.
        var color = Proxy<PlayerProxy>().ActionPower < cost.Points ? ColorEnumType.APShort
            : cost.IsReduced ? ColorEnumType.APReduce
            : ColorEnumType.APNormal;
        // With 80 points to pay and 20 saved, the first label shows 100 struck out and the second
        // shows 80. If nothing is left to pay, the first label shows a plain 0 and the second
        // stays hidden.
        var isStruck = cost is { Saved: > 0, Points: > 0 };
        var (first, firstColor) = isStruck ? (cost.Points + cost.Saved, ColorEnumType.APReduceInit) : (cost.Points, color);
        Paint(m_view.m_lbl_valCostAp_LanguageText, first, firstColor);
        Paint(m_view.m_lbl_valCostAp_01_LanguageText, cost.Points, color);
        m_view.m_lbl_valCostAp_01_LanguageText.SetVisible(isStruck);
        m_view.m_img_line_PolygonImage.SetVisible(isStruck);

        static void Paint(LanguageText label, long points, ColorEnumType color) =>
            (label.text, label.Color) = ($"{points}", ColorHelper.Instance?.GetColor(color) ?? Color.White);
    }

    /// <summary>Only barbarians and summoned monsters are judged, and only against soldiers who have been chosen.</summary>
    public void RefreshDifficultTip(LandObjDataBase? target, long power)
    {
        var row = (target as BarbarianLandObjData)?.monsterDefine;
        // A null row fails the pattern, so the plate is already hidden when the method returns
        // early below.
        m_view.m_pl_warnTip_PolygonImage.SetVisible(power > 0 && row is { type: 1 or 3 });
        if (row == null)
            return;

        m_view.m_lbl_warnTip_LanguageText.Set(FightHelper.Instance.GetFightingDifficultTip(power, row.powerAdvise));
        var isOutmatched = !FightHelper.Instance.IsStrongThanTarget(power, row.powerAdvise);
        // When the player is not outmatched the plate stays active; only its own colour turns
        // transparent and the skull goes.
        m_view.m_pl_warnTip_PolygonImage.Color = Color.White.WithAlpha(isOutmatched ? 1 : 0);
        m_view.m_img_skull_PolygonImage.SetVisible(isOutmatched);
    }

    /// <param name="seconds">Null where each march shows its own.</param>
    /// <param name="isEnabled">Whether it can be pressed.</param>
    public void OfferGo(int? seconds, bool isEnabled)
    {
        ShowCaption(GoText, isEnabled);
        Button.ShowLineTwo(seconds != null);
        Button.SetNum(ClientUtils.FormatCountDown(seconds ?? 0));
    }

    /// <param name="reason">The text that takes the place of the caption; 0 for a rally that has no room.</param>
    public void RefuseGo(int reason)
    {
        ShowCaption(reason, isEnabled: false);
        Button.ShowLineTwo(false);
    }

    /// <param name="captain">Null where there is no one march to tell of.</param>
    /// <param name="soldiers">By kind.</param>
    /// <param name="skillTipShowType">Where the tips of the skills open.</param>
    public void RefreshArmyDetail(HeroProxy.Hero? captain, IEnumerable<KeyValuePair<int, long>> soldiers, int skillTipShowType = 0)
    {
        m_view.m_btn_info_GameButton.SetVisible(captain != null);
        if (captain == null)
            return;

        var view = m_view;
        view.m_lbl_name_LanguageText.Set(captain.config.l_nameID);
        view.m_lbl_level_LanguageText.Set(LevelText, captain.level);
        UI_Model_HeadStar_SubView[] stars =
        [
            view.m_UI_Model_HeadStar1, view.m_UI_Model_HeadStar2, view.m_UI_Model_HeadStar3, view.m_UI_Model_HeadStar4,
            view.m_UI_Model_HeadStar5, view.m_UI_Model_HeadStar6,
        ];
        stars.Fill(captain.star, (_, _) => { });
        UI_Item_CaptainSkill_SubView[] skills =
        [
            view.m_UI_Item_CaptainSkill1, view.m_UI_Item_CaptainSkill2, view.m_UI_Item_CaptainSkill3, view.m_UI_Item_CaptainSkill4,
            view.m_UI_Item_CaptainSkill5,
        ];
        foreach (var (index, skill) in skills.Index())
            skill.SetSkillInfo(captain, index, skillTipShowType);

        var kinds = soldiers.Where(kind => kind.Value > 0).ToList();
        view.m_lbl_armyCount_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(kinds.Sum(kind => kind.Value)));
        view.m_UI_Item_ArmyConstitute.Repeat(kinds.Count, (cell, index) =>
        {
            ClientUtils.LoadSprite(cell.m_img_icon_PolygonImage, SoldierProxy.GetArmyHeadIcon(kinds[index].Key));
            cell.m_lbl_armyCount_LanguageText.text = ClientUtils.FormatComma(kinds[index].Value);
        });
        // The saved height covers the first two kinds, and each further pair, even if incomplete,
        // adds one cell height. Integer division does the rounding: 2 kinds add 1 / 2 = 0 rows, 3
        // add 2 / 2 = 1, 4 add 3 / 2 = 1 and 5 add 2.
        view.m_c_page2.Height = m_detailsHeight + (Math.Max(0, kinds.Count - 1) / 2 * view.m_pl_allarmys_GridLayoutGroup.CellSize.Y);
    }

    private void ShowBlock(bool isCost)
    {
        m_view.m_img_mist.SetVisible(!isCost);
        m_view.m_img_CostAp.SetVisible(isCost);
    }

    /// <summary>
    /// Text 0 empties the caption and shows the over-capacity label in its place; any other id
    /// hides that label again, so a refusal does not linger.
    /// </summary>
    private void ShowCaption(int textId, bool isEnabled)
    {
        Button.SetText(textId == 0 ? "" : Text(textId));
        Button.SetGray(!isEnabled);
        m_view.m_lbl_overCapacity_LanguageText.SetVisible(textId == 0);
    }
}
