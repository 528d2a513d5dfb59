/*
 * Presents the first purchase's hero, items and chest, and sells it. BindEvent fills everything
 * from a single table row and wires the buttons, so Show has nothing left to do.
 */
namespace Client;

/// <summary>The first purchase: a hero, five items and a VIP's chest. It is filled once, also in its pop-up.</summary>
public partial class UI_Item_ChargeFirst_SubView
{
    private const int LimitText = 762178, WorthText = 800052;

    /// <summary>
    /// Empty because nothing shown here depends on later changes; whatever should follow them would
    /// have to be refreshed here.
    /// </summary>
    public override void Show()
    {
    }

    protected override void BindEvent()
    {
        var offer = Data.Get<RechargeFirstDefine>(OfferRules.FirstPurchase);
        ClientUtils.LoadSprite(m_img_bg_PolygonImage, offer.background);
        ShowHero(m_spin_char_SkeletonGraphic, offer.hero_show);
        ShowItems(
            [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3, m_UI_Model_Item4, m_UI_Model_Item5],
            Proxy<RewardGroupProxy>().GetRewardDataByGroup(offer.item_package) ?? []);
        m_lbl_des_LanguageText.Set(offer.l_desID);
        m_lbl_worth_LanguageText.Set(WorthText, ClientUtils.FormatComma(offer.giftValue));
        m_lbl_purchaseNum_LanguageText.Set(LimitText, 1);
        m_btn_buy.m_lbl_Text_LanguageText.text = Malls.GetPriceString(offer.price);
        // Whether the offer is already used up is asked at each click, since the button is not
        // redrawn after a purchase.
        m_btn_buy.OnClick(() =>
        {
            if (!Malls.IsFirstRechargeDone())
                Malls.Buy(offer.price);
        });
        m_btn_bigBox_GameButton.OnClick(() =>
            m_UI_Tip_BoxReward.SetInfo(
                Data.Get<VipDefine>(offer.vip_special_box).specialBox, m_btn_bigBox_GameButton.Object.Position, 120, ""));
    }
}
