/*
 * Fills the lower half of a warning's details. Refresh picks the panels and the height by the
 * warning's type, then leaves the contents to RefreshRes for a caravan or RefreshSolider for an
 * army. The view is meant to be refreshed repeatedly with different warnings, so it keeps the
 * soldier heads it has made and adds only those that are lacking.
 */
using Engine.UI;

namespace Client;

/// <summary>The heroes and soldiers of an army that comes, or the load of a caravan.</summary>
public partial class UI_Item_WarnDetail_SubView
{
    private const int SoldiersText = 200037, LoadText = 184004;
    private const int HeadsInRow = 8;
    private const float CaravanHeight = 250, ArmyHeight = 170, RowHeight = 122;

    /// <summary>
    /// Made on demand and kept between refreshes, so there may be more heads than the present army
    /// needs.
    /// </summary>
    private List<UI_Item_SoldierHead_SubView> m_heads = [];

    /// <param name="info">The warning.</param>
    /// <param name="soldierPrefab">The template of a soldier's head.</param>
    public void Refresh(WarWarningData info, SceneObject soldierPrefab)
    {
        var isCaravan = info.WarningType == WarWarningType.Transport;
        m_pl_captain.SetVisible(!isCaravan);
        m_pl_soldier_GridLayoutGroup.SetVisible(!isCaravan);
        m_pl_res.SetVisible(isCaravan);
        // Rounds up to whole rows: 8 kinds of soldier give (8 + 7) / 8 = 1 row, 9 give 2, and none
        // give 0. With 2 rows the army's height is 170 + 2 * 122 = 414.
        var rows = ((info.WarData?.SoldierData.Count ?? 0) + HeadsInRow - 1) / HeadsInRow;
        gameObject.Rect()!.Height = isCaravan ? CaravanHeight : ArmyHeight + (rows * RowHeight);
        if (isCaravan)
            RefreshRes(info);
        else
            RefreshSolider(info.WarData, soldierPrefab);
    }

    /// <summary>The first four resources, each in its own place; one of nothing leaves its place empty.</summary>
    private void RefreshRes(WarWarningData info)
    {
        if (info.TransportData is not { } caravan)
            return;

        ClientUtils.LoadSprite(m_img_char_PolygonImage, Data.Config.transportIcon);
        m_lbl_woker_name_LanguageText.text = TroopNames.OfCaravan(caravan.TransportIndex);
        // The total covers the whole load, including resources beyond the four that have a cell.
        m_lbl_res_num_LanguageText.Set(LoadText, ClientUtils.FormatComma(caravan.ResourceData.Sum(load => load.Count)));
        UI_Model_Resources_SubView[] cells =
            [m_UI_Model_Resources1, m_UI_Model_Resources2, m_UI_Model_Resources3, m_UI_Model_Resources4];
        foreach (var (index, cell) in cells.Index())
        {
            // Past the end of the list this is a default amount with a count of 0, so a caravan
            // with two resources hides the last two cells.
            var load = caravan.ResourceData.ElementAtOrDefault(index);
            cell.SetVisible(load.Count > 0);
            if (load.Count > 0)
                cell.SetRes((EnumCurrencyType)load.Id, load.Count);
        }
    }

    private void RefreshSolider(WarWarningWarData? army, SceneObject soldierPrefab)
    {
        UI_Item_WarnInfo_SubView.ShowCaptain(m_UI_CapHeadMain, army?.Hero1ID ?? 0, army?.Hero1Level ?? 0);
        UI_Item_WarnInfo_SubView.ShowCaptain(m_UI_CapHeadSub, army?.Hero2ID ?? 0, army?.Hero2Level ?? 0);
        if (Data.Find<HeroDefine>(army?.Hero1ID ?? 0) is { } hero)
            m_lbl_name_LanguageText.Set(hero.l_nameID);

        // The highest rank comes first and equal ranks go by id, which keeps the order steady
        // between refreshes. A troop missing from the table counts as rank 0 and so sinks to the
        // end.
        var soldiers = (army?.SoldierData ?? [])
            .OrderByDescending(kind => Data.Find<TroopDefine>(kind.Id)?.rank ?? 0).ThenBy(kind => kind.Id).ToList();
        m_lbl_number_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(soldiers.Sum(kind => kind.Count)));
        // Makes only the shortfall: with 3 heads at hand and 5 kinds of soldier, 2 are added.
        while (m_heads.Count < soldiers.Count)
        {
            var head = CoreUtils.assetService.Instantiate(soldierPrefab);
            head.SetParent(m_pl_soldier_GridLayoutGroup.Object);
            (head.LocalPosition, head.LocalScale) = (Vector3.Zero, Vector3.One);
            m_heads.Add(head.ViewAs<UI_Item_SoldierHead_SubView>());
        }

        m_heads.Fill(soldiers.Count, (head, i) =>
            head.SetSoldierInfo(SoldierProxy.GetArmyHeadIcon(soldiers[i].Id), soldiers[i].Count));
    }
}
