/*
 * Shows one bundle with its contents, price, purchase limit and remaining time, and flies its
 * contents once it is bought. RefreshUI fills the whole card and keeps the contents in m_rewards.
 * FlyRewards uses that list, so it flies what the card showed last and must run before the card is
 * refreshed with another bundle.
 */
using Engine.UI;

namespace Client;

/// <summary>The bundle that a group sells now.</summary>
public partial class UI_Item_ChargeSuperGiftItem_SubView
{
    private const int OnceLimitText = 762178, TermLimitText = 800083, TimeLeftText = 800084;
    private const int RewardsInATip = 4;

    /// <summary>
    /// Empty until the first RefreshUI, so flying before that does nothing.
    /// </summary>
    private List<RewardGroupData> m_rewards = [];

    public void RefreshUI(RechargeSaleDefine row)
    {
        m_rewards = ChargePage.ContentsOf(row.itemPackage, row.alliance_gift);
        UI_Item_ChargeItemListItem_SubView.List(m_sv_list_ListView, m_rewards);
        Describe(row);

        var malls = Proxy<RechargeProxy>();
        var isSoldOut = malls.isSuperGiftbought(row.group, row.id);
        m_img_sellout_PolygonImage.SetVisible(isSoldOut);
        m_btn_buy.SetVisible(!isSoldOut);
        m_btn_buy.m_lbl_Text_LanguageText.text = malls.GetPriceString(row.price);
        m_btn_buy.m_btn_languageButton_GameButton.OnClick(() => Proxy<RechargeProxy>().Buy(row.price));
        // A gift type that SaleTerm does not define shows no limit, and neither does a bundle that
        // is sold out.
        m_lbl_limit_LanguageText.SetVisible(!isSoldOut && Enum.IsDefined((SaleTerm)row.giftType));
        // Types up to Date use one wording and the higher ones another; both get the number of
        // purchases left.
        m_lbl_limit_LanguageText.Set(
            row.giftType <= (int)SaleTerm.Date ? OnceLimitText : TermLimitText, malls.SuperGiftRemainCount(row.id));

        // A sale tied to an activity ends with it, and has no end if the activity is not found.
        // The other types get their end from the sale rules.
        var end = row.giftType == (int)SaleTerm.Activity
            ? Proxy<ActivityProxy>().GetActivityById(row.data2)?.TimeEnd
            : OfferRules.EndOfSale(row, ServerNow);
        // Comparing a null end yields false, so a sale without an end hides the countdown, as does
        // one that is over.
        m_lbl_timeLimit_LanguageText.SetVisible(!isSoldOut && end > ServerNow);
        m_lbl_timeLimit_LanguageText.CountDownTo(end ?? 0, format: left =>
            Text(TimeLeftText, UI_Item_MainIFEventBtn_SubView.FormatTime(left)));
    }

    public void FlyRewards()
    {
        // Ten rewards make three flights of 4, 4 and 2, each with its own tips.
        foreach (var some in m_rewards.Chunk(RewardsInATip))
            UIHelper.FlyRewardEffect(m_sv_list_ListView.Object.Rect(), [.. some], sendTips: true);
    }

    private void Describe(RechargeSaleDefine row)
    {
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_cutoff_LanguageText.Set(row.l_discountID, row.discountData);
        m_lbl_get_LanguageText.Set(row.l_desID1, ClientUtils.FormatComma(row.desData1));
        m_lbl_dec_LanguageText.Set(row.l_desID2, ClientUtils.FormatComma(row.desData2));
        m_lbl_paid_LanguageText.SetVisible(ChargePage.IsJapanese);
        m_img_bestsell_PolygonImage.SetVisible(row.l_labelID > 0);
        ClientUtils.LoadSprite(m_img_banner_PolygonImage, row.background);
        ClientUtils.LoadSprite(m_pl_bg_PolygonImage, row.baseRes);
        // A color that cannot be parsed leaves the ribbon white.
        m_img_blet_PolygonImage.Color = Color.TryParse(row.bannerColour, out var ribbon) ? ribbon : Color.White;
        // The sold-out text takes its color from the background, so that depends on the name of
        // the image in the row.
        m_lbl_sellout_LanguageText.Color = ColorHelper.ColorOf(
            row.background.Contains(RS.ChargeSuperGiftItemBg1) ? ColorEnumType.ChargeGiftSellOut1 : ColorEnumType.ChargeGiftSellOut2);
    }
}
