/*
 * Lists the player's troops on three pages and sums them up beside the list. Opening fills the
 * sums once and shows the first page; a tab goes through ShowPage, which forgets the unfolded
 * marches and rebuilds the list with a rewind. RefreshArmyInfo yields the rows of the current
 * page, and RefreshArmyDetail drops the empty ones and hands the rest to the ListView. A click on
 * a march's header flips its index in m_unfoldedMarches and rebuilds the list without a rewind.
 */
namespace Client;

/// <summary>
/// The numbers are positions in TabLabels, so a page that is added or moved here must move there
/// too.
/// </summary>
public enum EnumPlayerTroopsPage
{
    kTotal,
    kInside,
    kOutside,
}

/// <summary>Shows where the player's soldiers are: all together, those in the city, and each march.</summary>
public sealed class UI_Win_PlayerTroopsMediator(SceneObject go) : WindowMediator<UI_Win_PlayerTroopsView>(go)
{
    private const int SoldiersText = 730373, PowerText = 730374, MarchesText = 730375, BedsText = 730376;
    private const int HeadsInLine = 8;
    private const float HeaderHeight = 96.5f, LineHeight = 104;

    /// <summary>
    /// Holds armyIndex values rather than rows, since each refresh makes new PlayerTroopInfo
    /// objects.
    /// </summary>
    private readonly HashSet<long> m_unfoldedMarches = [];
    private EnumPlayerTroopsPage m_kCurPage;

    private static List<ArmyLandObjData> Marches => Proxy<TroopProxy>().GetPlayerArmys();

    /// <summary>In the order of the pages.</summary>
    private LanguageText[] TabLabels => [view.m_lbl_tota_LanguageText, view.m_lbl_inside_LanguageText, view.m_lbl_outside_LanguageText];

    protected override void BindUIData()
    {
        RefreshPlayerInfo();
        OnClickTotal();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_ck_total_GameToggle.OnChosen(OnClickTotal);
        view.m_ck_inside_GameToggle.OnChosen(OnClickInside);
        view.m_ck_outside_GameToggle.OnChosen(OnClickOutside);
    }

    private void RefreshPlayerInfo()
    {
        var (soldiers, hospital) = (Proxy<SoldierProxy>(), Proxy<HospitalProxy>());
        var wounded = hospital.GetWoundedData2().Sum(kind => kind.num);
        view.m_lbl_power_LanguageText.Set(PowerText, ClientUtils.FormatComma(soldiers.GetTroopsTotalPower()));
        view.m_lbl_totalUnits_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(soldiers.GetSoldierTotalAmount()));
        view.m_lbl_deploymentQueue_LanguageText.Set(MarchesText, Marches.Count, GuideLimits.MarchSlots);
        view.m_lbl_infirmaryCapacity_LanguageText.Set(
            BedsText, ClientUtils.FormatComma(wounded), ClientUtils.FormatComma(hospital.GetHospitalCapacity()));
    }

    private void OnClickTotal() => ShowPage(EnumPlayerTroopsPage.kTotal);

    private void OnClickInside() => ShowPage(EnumPlayerTroopsPage.kInside);

    private void OnClickOutside() => ShowPage(EnumPlayerTroopsPage.kOutside);

    private static long WoundedOf(ArmyLandObjData march) => march.woundSoldiers.Values.Sum(count => (long)count);

    /// <summary>
    /// The wounded share one cell, whatever their number. 8 kinds with wounded make 9 cells, and (9
    /// + 8 - 1) / 8 in whole numbers gives 2 lines, a height of 208.
    /// </summary>
    private static int CellsOf(PlayerTroopInfo row) => row.soldierInfo.Count + (row.woundNum > 0 ? 1 : 0);

    private static IEnumerable<PlayerTroopInfo> CityRows()
    {
        var player = Proxy<PlayerProxy>();
        var atHome = player.GetSoldiersInCity().Values.Where(kind => kind.num > 0).ToList();
        // With a main hero the city gets a header that cannot be folded; without one the soldiers
        // stand alone. The header stays even when nobody is at home, as only a row of soldiers is
        // dropped when empty.
        if (player.MainHeroId != 0)
        {
            var (main, deputy) = (player.MainHeroId, player.DeputyHeroId);
            yield return new(atHome) { mainHeroID = main, deputyHeroId = deputy, isTopHead = true, isHideSelected = true };
        }

        yield return new(atHome);
    }

    private IEnumerable<PlayerTroopInfo> MarchRows(ArmyLandObjData march)
    {
        // The header carries the soldiers for its total; the wounded go only with the second row,
        // which exists while the march is unfolded.
        var isUnfolded = m_unfoldedMarches.Contains(march.armyIndex);
        yield return new(march) { isTopHead = true, isSelected = isUnfolded };
        if (isUnfolded)
            yield return new(march) { woundNum = WoundedOf(march) };
    }

    private void ShowPage(EnumPlayerTroopsPage page)
    {
        m_kCurPage = page;
        m_unfoldedMarches.Clear();
        SetToggleTextColor();
        RefreshArmyDetail(rewind: true);
    }

    private void SetToggleTextColor()
    {
        foreach (var (page, label) in TabLabels.Index())
            label.Color = ColorHelper.Instance!.GetColor(page == (int)m_kCurPage ? ColorEnumType.Selected : ColorEnumType.Unselect);
    }

    private IEnumerable<PlayerTroopInfo> RefreshArmyInfo() => m_kCurPage switch
    {
        EnumPlayerTroopsPage.kInside => CityRows(),
        EnumPlayerTroopsPage.kOutside => Marches.SelectMany(MarchRows),
        _ => [new(Proxy<SoldierProxy>().GetAllSoldierInfos()) { woundNum = Marches.Sum(WoundedOf) }],
    };

    private void RefreshArmyDetail(bool rewind)
    {
        // ToList fixes the rows: the callbacks below look them up by index, and prefab, size and
        // content must come from the same list.
        var rows = RefreshArmyInfo().Where(row => row.isTopHead || CellsOf(row) > 0).ToList();
        var list = view.m_sv_armies_ListView;
        view.m_lbl_DisText_LanguageText.SetVisible(rows.Count == 0);
        list.Fill(rows.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => list.ItemPrefabDataList[rows[item.index].isTopHead ? 0 : 1],
            GetItemSize = item =>
                rows[item.index].isTopHead ? HeaderHeight : (CellsOf(rows[item.index]) + HeadsInLine - 1) / HeadsInLine * LineHeight,
            ItemEnter = item => FillRow(item.go, rows[item.index]),
        }, rewind);
    }

    private void FillRow(SceneObject row, PlayerTroopInfo army)
    {
        if (army.isTopHead)
            row.ViewAs<UI_Item_TopHead_SubView>().SetInfo(army, OnClickTopHeadArmy);
        else
            row.ViewAs<UI_Item_ArmyShowLayOut_SubView>().SetInfo(army);
    }

    private void OnClickTopHeadArmy(PlayerTroopInfo march)
    {
        // Remove returns false for a folded march, which is then added, so one click flips it
        // either way.
        if (!m_unfoldedMarches.Remove(march.armyIndex))
            m_unfoldedMarches.Add(march.armyIndex);
        RefreshArmyDetail(rewind: false);
    }
}
