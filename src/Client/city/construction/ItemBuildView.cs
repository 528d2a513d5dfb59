/*
 * Fills a card for one type of building in a single call. The availability from the city proxy
 * decides everything: name, description, picture and button are set in either case, then a locked
 * card gets its reason and the method returns, while an open one goes on to costs, count and time.
 * What differs between the two cases is set both ways, so a card can be filled again with another
 * type.
 */
namespace Client;

/// <summary>A card of the build menu: a type of building with its price, or with the reason why no more can be built.</summary>
public partial class ItemBuildView
{
    private const int NoMoreText = 180536, HallLevelText = 180501, CountText = 181104, AtOnceText = 1952040;
    private const float CostIcon = 37;

    private static readonly Vector2 s_costSize = new(100, 30);

    public void Show(CityBuildingDefine row, string picture, SceneObject? template, Action chosen)
    {
        var (city, type) = (Proxy<CityBuildingProxy>(), (EnumCityBuildingType)row.id);
        var availability = city.GetBuildCityType(type);
        var isAvailable = availability == BuildAvailability.Now;
        m_lbl_name_LanguageText.Set(row.l_nameId);
        m_lbl_desc_LanguageText.Set(row.l_descId2);
        m_img_bgLight_PolygonImage.SetVisible(isAvailable);
        m_img_bgDark_PolygonImage.SetVisible(!isAvailable);
        m_pl_claim.SetVisible(isAvailable);
        m_pl_lock_PolygonImage.SetVisible(!isAvailable);
        m_pl_btn_GameButton.AutoPlaySound = isAvailable;
        m_pl_btn_GameButton.Interactable = isAvailable;
        m_pl_btn_GameButton.OnClick(isAvailable ? chosen : null);
        BuildingPicture.Show(m_pl_icon_MakeChildrenGray.Object, picture, template);
        if (!isAvailable)
        {
            m_pl_icon_MakeChildrenGray.Gray();
            // Whatever is neither Now nor Never gets the hall text, with the number from
            // GetBuildCountNext in it.
            m_lbl_lock_LanguageText.text =
                availability == BuildAvailability.Never ? Text(NoMoreText) : Text(HallLevelText, city.GetBuildCountNext(type));
            return;
        }

        // A new building starts at level 1, so its price and time are the ones shown.
        var level = city.BuildingLevelDataBylevel(type, 1);
        var costs = BuildingCosts.Cells(city.GetBuildingLevelData(level));
        m_pl_icon_MakeChildrenGray.Normal();
        // The full width comes back before the cells are filled, or a card that last showed a
        // single cost would keep its narrow cell.
        m_pl_cost_GridLayoutGroup.CellSize = s_costSize;
        m_UI_Model_ResourcesConsumeInBCB.Repeat(costs.Count, (cell, i) =>
        {
            // The label is filled first, because its preferred width is measured below: a width of
            // 48 makes the cell 48 + 37 = 85 wide.
            cell.SetResourcesConsume(costs[i].Icon, costs[i].Amount, costs[i].IsEnough);

            // Several stand in columns. A single one stands in the middle, so its cell is no wider than what it shows.
            if (costs.Count == 1)
                m_pl_cost_GridLayoutGroup.CellSize = s_costSize with { X = cell.m_lbl_languageText_LanguageText.PreferredWidth + CostIcon };
        });
        m_lbl_free_LanguageText.SetVisible(costs.Count == 0);
        m_lbl_count_LanguageText.Set(CountText, city.GetBuildCount(type), city.GetBuildCountLimit(type));
        // A missing level row counts as 0 seconds. Only a positive result is shown as a time.
        var seconds = (int)city.GetBuildingNeedTime(level?.time ?? 0);
        m_lbl_time_LanguageText.text = seconds > 0 ? ClientUtils.FormatTimeUpgrad(seconds) : Text(AtOnceText);
    }
}
