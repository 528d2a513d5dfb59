/*
 * Lays the gem offers out three to a row and flies gems from an offer when it is bought. Show
 * fills the cells by position in the offer table, and the purchase handler turns the bought id
 * back into that position.
 */
namespace Client;

/// <summary>Gems, three offers to a row.</summary>
public partial class UI_Item_ChargeGemShop_SubView
{
    private const int Columns = 3;

    private static IReadOnlyList<RechargeGemMallDefine> Offers => Data.All<RechargeGemMallDefine>();

    public override void Show() => m_sv_list_ListView.FillGrid(
        Offers.Count, Columns, (UI_Item_ChargeGemShopList_SubView row) => row.Offers, (offer, i) => offer.Refresh(Offers[i]));

    protected override void BindEvent()
    {
        m_btn_service_GameButton.OnClick(() => CustomerService.Open());
        OnBought(CmdConstant.UpdateGemShopInfo, id =>
        {
            // Position 7 is row 2, column 1. An id that the table lacks gives -1 and flies
            // nothing, and so does a row that RowAt does not return.
            var index = Offers.ToList().FindIndex(row => row.id == id);
            if (index >= 0
                && RowAt<UI_Item_ChargeGemShopList_SubView>(m_sv_list_ListView, index / Columns)?.Offers[index % Columns] is { } offer)
                FlyGems(offer.TotalGems, offer.m_img_icon_PolygonImage.Object.Position);
        });
    }
}
