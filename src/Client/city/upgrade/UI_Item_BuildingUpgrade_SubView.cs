using System.Globalization;

namespace Client;

/// <summary>What an upgrade costs and, below that, either the two ways to start it or what must come first.</summary>
public partial class UI_Item_BuildingUpgrade_SubView
{
    private const int LevelText = 180306;

    /// <summary>What a cost's icon and the gaps beside its number take.</summary>
    private const float CostIcon = 50;

    /// <summary>Between the costs, and at the ends of their plate.</summary>
    private const float LeastGap = 4, WidestGap = 32, Margin = 12;

    /// <summary>
    /// A tap on a cost offers its packs. The cells are as wide as the longest cost, so that all of them stand in the middle, and move
    /// together where long numbers would not fit on one line.
    /// </summary>
    public void ShowCosts(List<BuildingCost> costs)
    {
        var width = 0f;
        m_UI_Model_ResourcesConsume.Repeat(costs.Count, (cell, i) =>
        {
            var cost = costs[i];
            cell.gameObject.Name = cost.Name;
            cell.SetResourcesConsume(cost.Icon, cost.Amount, cost.IsEnough);
            cell.m_btn_btn_GameButton.OnClick(cost.Packs == null ? null : () => UI.s_AddRes.Show(cost.Packs));
            width = Math.Max(width, cell.m_lbl_languageText_LanguageText.PreferredWidth);
        });

        var (grid, cellWidth) = (m_img_resBg_GridLayoutGroup, width + CostIcon);
        var room = m_img_resBg_PolygonImage.RectTransform.Width - (2 * Margin);
        var gap = (room - (costs.Count * cellWidth)) / Math.Max(1, costs.Count - 1);
        grid.CellSize = grid.CellSize with { X = cellWidth };
        grid.Spacing = grid.Spacing with { X = Math.Clamp(MathF.Floor(gap), LeastGap, WidestGap) };
    }

    /// <summary>Without any, the buttons are shown.</summary>
    public void ShowRequirements(List<(EnumCityBuildingType Type, int Level)> unmet, Action<EnumCityBuildingType> go)
    {
        m_pl_limit_HorizontalLayoutGroup.SetVisible(unmet.Count > 0);
        m_pl_btns_HorizontalLayoutGroup.SetVisible(unmet.Count == 0);
        m_UI_Item_BuildingUpLimit.Repeat(unmet.Count, (row, i) =>
        {
            var (city, (type, level)) = (Proxy<CityBuildingProxy>(), unmet[i]);
            row.gameObject.Name = ((int)type).ToString(CultureInfo.InvariantCulture);
            row.SetName(Text(Data.Get<CityBuildingDefine>((int)type).l_nameId), Text(LevelText, level));
            row.SetIcon(city.GetImgIdByType(type));
            row.m_UI_Model_StandardButton_Blue.RemoveAllClickEvent();
            row.AddClickEvent(() => go(type));
        });
    }

    public void ShowPrices(long seconds, long gems)
    {
        m_UI_Model_DoubleLineButton_Blue.SetNum(ClientUtils.FormatTimeUpgrad(int.CreateSaturating(seconds)));
        m_UI_Model_DoubleLineButton_Yellow.ShowGems(gems);
    }
}
