/*
 * Draws one step of the growth fund from its table row and its status. RefreshUI sets both the lit
 * and the gray look, so a reused row keeps nothing of its previous step. It relies on BindEvent
 * having stored the count label's own color first.
 */
namespace Client;

/// <summary>A step of the fund. It glows from when its level is reached until it is claimed.</summary>
public partial class UI_Item_ChargeGrowingItem_SubView
{
    private const int LevelText = 800088, NotReachedText = 800089, ClaimedText = 570009;

    private static readonly Color s_gray = new(0.55f, 0.52f, 0.48f);

    /// <summary>
    /// RefreshUI may paint the label gray, after which its first color could not be read back from
    /// it.
    /// </summary>
    private Color m_originCountColor;

    public void RefreshUI(RechargeFundDefine step, EnumGrowthFundItemStatus status)
    {
        // A step whose level is reached is lit even if the fund is not bought; only the button
        // below tells the two apart.
        var isLit = status is EnumGrowthFundItemStatus.CanClaim or EnumGrowthFundItemStatus.CanClaimNotBuy;
        m_bg_gary_PolygonImage.SetVisible(!isLit);
        m_go_effect.SetVisible(isLit);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, step.icon);
        m_img_icon_PolygonImage.Color = m_img_cur_PolygonImage.Color = isLit ? Color.White : s_gray;
        m_lbl_desc_LanguageText.Set(LevelText, step.needLv);
        m_lbl_desc_LanguageText.Color = isLit ? ColorHelper.ColorOf(ColorEnumType.RechargeGrowthFoundItemTextColor) : s_gray;
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(step.gem);
        m_lbl_count_LanguageText.Color = isLit ? m_originCountColor : s_gray;
        m_btn_buy.SetVisible(status == EnumGrowthFundItemStatus.CanClaim);
        m_pl_reach_LanguageText.SetVisible(status == EnumGrowthFundItemStatus.CanClaimNotBuy);
        m_lbl_notReached_LanguageText.SetVisible(!isLit);
        m_lbl_notReached_LanguageText.Set(status == EnumGrowthFundItemStatus.Claimed ? ClaimedText : NotReachedText);
    }

    protected override void BindEvent() => m_originCountColor = m_lbl_count_LanguageText.Color;
}
