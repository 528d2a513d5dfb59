/*
 * Lists one side's armies, each as a summary row followed by a row for each kind of its soldiers.
 * BindUIData turns the side into ArmyDetail objects, and Draw flattens these into the rows of a
 * single list. The arrow of a summary row flips isFold on its army and calls Draw again, so the
 * fold state lives in m_armies and not in the rows.
 */
using Protomsg;

namespace Client;

/// <summary>The armies of one side of a battle, each with its soldiers by kind under a row that folds.</summary>
public sealed class ArmyDetailsMediator(SceneObject go) : WindowMediator<ArmyDetailsView>(go)
{
    private const string None = "-";

    private List<ArmyDetail> m_armies = [];

    protected override void BindUIData()
    {
        m_armies = ArmyDetail.Of(OpenData<BREntity>());
        Draw();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    /// <summary>
    /// Pairs labels and figures by position, so the labels must come in the order of
    /// ArmyDetail.Figures.
    /// </summary>
    private static void Show(LanguageText[] columns, long[] figures)
    {
        foreach (var (column, figure) in columns.Zip(figures))
            column.text = ClientUtils.FormatComma(figure);
    }

    /// <summary>
    /// Tells whether there is a hero, by which FillArmy decides on the picture for an empty place.
    /// A missing hero and an id of 0 count alike.
    /// </summary>
    private static bool ShowHero(UI_Model_CaptainHead_SubView head, BRHeroSimple? hero)
    {
        if (hero is not { HeroId: > 0 })
        {
            head.SetEmpty();
            return false;
        }

        head.SetHero(hero.HeroId, hero.HeroLevel);
        return true;
    }

    private static void FillSoldiers(UI_Item_PlayerArmySoldierView row, BattleSoldierHurt kind)
    {
        var isTower = TroopCount.TroopIsTower(kind.soldierId);
        Show([row.m_lbl_col1_LanguageText, row.m_lbl_col2_LanguageText, row.m_lbl_col3_LanguageText, row.m_lbl_col4_LanguageText,
            row.m_lbl_col5_LanguageText], ArmyDetail.Figures(kind));
        // Must follow Show, which has just written the zeros that Figures gives a tower in these
        // two columns.
        if (isTower)
            row.m_lbl_col3_LanguageText.text = row.m_lbl_col4_LanguageText.text = None;
        row.m_img_wall_PolygonImage.SetVisible(isTower);
        row.m_UI_Model_ArmyTrainHead.SetVisible(!isTower);
        if (Data.Find<TroopDefine>((int)kind.soldierId) is not { } troop)
            return;

        row.m_lbl_name_LanguageText.Set(troop.name);
        ClientUtils.LoadSprite(row.m_UI_Model_ArmyTrainHead.m_img_army_icon_PolygonImage, troop.icon);
    }

    private void Draw()
    {
        // A null Kind marks the army's own row. Two armies with three kinds each give 8 rows, or 5
        // once one of them is folded, since folding drops the kinds and keeps the prepended row.
        var rows = m_armies.SelectMany(army =>
            army.Soldiers.Where(_ => !army.isFold).Select(kind => (Army: army, Kind: (BattleSoldierHurt?)kind)).Prepend((army, null))).ToList();
        view.m_sv_list_view_ListView.Fill(rows.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => rows[item.index].Kind == null
                ? UI_Item_PlayerArmyView.VIEW_NAME
                : UI_Item_PlayerArmySoldierView.VIEW_NAME,
            ItemEnter = item =>
            {
                if (rows[item.index] is (_, { } kind))
                    FillSoldiers(item.go!.ViewAs<UI_Item_PlayerArmySoldierView>(), kind);
                else
                    FillArmy(item.go!.ViewAs<UI_Item_PlayerArmyView>(), rows[item.index].Army);
            },
        });
    }

    private void FillArmy(UI_Item_PlayerArmyView row, ArmyDetail army)
    {
        // Summed over the army's whole Soldiers list, so folding does not change the totals.
        Show([row.m_lbl_col1_LanguageText, row.m_lbl_col2_LanguageText, row.m_lbl_col3_LanguageText, row.m_lbl_col4_LanguageText,
            row.m_lbl_col5_LanguageText], army.Figures());
        row.m_lbl_playername_LanguageText.text = army.Army.PlayerName;
        row.m_img_teamleader_PolygonImage.SetVisible(army.IsLeader);
        row.m_img_mainnone_PolygonImage.SetVisible(!ShowHero(row.m_UI_Model_CaptainHeadWithLevel_main, army.Army.Hero1));
        row.m_img_subnone_PolygonImage.SetVisible(!ShowHero(row.m_UI_Model_CaptainHeadWithLevel_sub, army.Army.Hero2));
        row.m_img_arrow_down_PolygonImage.SetVisible(!army.isFold);
        row.m_img_arrow_left_PolygonImage.SetVisible(army.isFold);
        row.m_btn_arrow_GameButton.OnClick(() =>
        {
            army.isFold = !army.isFold;
            Draw();
        });
    }
}
