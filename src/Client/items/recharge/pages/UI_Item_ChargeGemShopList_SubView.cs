/*
 * Gathers the row's three offer widgets into an array, so an offer can be reached by its column.
 */
namespace Client;

/// <summary>A row of offers.</summary>
public partial class UI_Item_ChargeGemShopList_SubView
{
    public UI_Item_ChargeGemShopItem_SubView[] Offers =>
        [m_UI_Item_ChargeTypeDiamondItem0, m_UI_Item_ChargeTypeDiamondItem1, m_UI_Item_ChargeTypeDiamondItem2];
}
