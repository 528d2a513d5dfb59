/*
 * Fills the half-price window from the first supply card whose discount item is the voucher, then
 * wires its buttons. InitData shows the card with its old and new price, and BindUIEvent lets the
 * player close the window or go on to the supply cards of the recharge window.
 */
namespace Client;

/// <summary>Says that a voucher halves the price of a supply card, and leads to where it is sold.</summary>
public sealed class UI_IF_EventHalfPriceMediator(SceneObject go) : WindowMediator<UI_IF_EventHalfPriceView>(go)
{
    private const int LaterText = 101008, LookText = 101007;

    /// <summary>The card that the voucher is for.</summary>
    private static RechargeSupplyDefine? Card =>
        Data.All<RechargeSupplyDefine>().FirstOrDefault(row => row.discount_item == BagRedDots.HalfPriceVoucher);

    protected override void InitData()
    {
        // Without such a card the fields stay as the template has them, but the buttons still
        // work.
        if (Card is not { } card)
            return;

        view.m_UI_Item_ChargeCitySuppyItem.InitDataForHalfCard(card.id);
        // The row holds the percentage that is still paid: 80 is shown as -20%.
        view.m_lbl_languageText2_LanguageText.text = $"-{100 - card.discount}%";
        view.m_lbl_before_LanguageText.text = Proxy<RechargeProxy>().GetPriceString(card.price);
        view.m_lbl_price_LanguageText.text = Proxy<RechargeProxy>().GetPriceString(card.discount_price);
        view.m_UI_Item_ChargeCitySuppyItem.m_btn_tips_GameButton.OnClick(() =>
        {
            view.m_UI_Item_ChargeCitySupplyPop.SetInfo(card);
            // The details open at the tips button.
            view.m_UI_Item_ChargeCitySupplyPop.m_pl_pos.Object.Position =
                view.m_UI_Item_ChargeCitySuppyItem.m_btn_tips_GameButton.Object.Position;
        });
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_StandardButton_Blue_big.SetText(Text(LaterText));
        view.m_UI_Model_StandardButton_Yellow_big.m_lbl_text_LanguageText.Set(LookText);
        view.m_UI_Model_StandardButton_Blue_big.m_btn_languageButton_GameButton.OnClick(Close);
        view.m_UI_Model_StandardButton_Yellow_big.m_btn_languageButton_GameButton.OnClick(
            AfterClosing(() => UI.s_Charge.Show((int)EnumRechargeListPageType.ChargeCitySupply)));
    }
}
