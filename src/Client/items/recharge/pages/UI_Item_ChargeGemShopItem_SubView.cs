/*
 * Shows a gem offer with the bonus that applies now, and buys it at its listed price. Refresh must
 * run again after a purchase, or the bonus and TotalGems stay those of the previous one.
 */
namespace Client;

/// <summary>An amount of gems with its bonus and its price.</summary>
public partial class UI_Item_ChargeGemShopItem_SubView
{
    private const int FirstBonusText = 800055, BonusText = 800111;

    /// <summary>What the next purchase gives, as it was last shown.</summary>
    public long TotalGems { get; private set; }

    public void Refresh(RechargeGemMallDefine row)
    {
        var isFirst = Proxy<RechargeProxy>().IsFirstAdd((int)EnumRechargeListPageType.ChargeGemShop, row.id);
        var bonus = isFirst ? row.firstPresenter : row.presenter;
        // Widened to long before adding, so a large sum does not overflow. With 500 gems, a first
        // bonus of 500 and a usual one of 50, it is 1000 at first and 550 later.
        TotalGems = (long)row.denarNum + bonus;
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(row.denarNum);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, row.gemIcon);
        m_lbl_addName_LanguageText.Set(isFirst ? FirstBonusText : BonusText);
        m_lbl_add_LanguageText.text = $"+{ClientUtils.FormatComma(bonus)}";
        m_lbl_price_LanguageText.text = Proxy<RechargeProxy>().GetPriceString(row.price);
        m_btn_btn_GameButton.OnClick(() => Proxy<RechargeProxy>().Buy(row.price));
    }
}
