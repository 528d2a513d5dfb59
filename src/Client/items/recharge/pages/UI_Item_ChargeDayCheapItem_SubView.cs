/*
 * Shows a daily bargain with its price, or as an opened box once it is bought or has nothing left
 * to give. RefreshUI works out the rewards and keeps them, and both the list on the back and
 * FlyRewards use that kept list, so it has to run before either.
 */
using Engine.UI;

namespace Client;

/// <summary>A bargain: its box, or on its back what the box holds.</summary>
public partial class UI_Item_ChargeDayCheapItem_SubView
{
    private const int GemsText = 800185, BoughtText = 1975057, MasteredText = 1975087;

    private List<RewardGroupData> m_rewards = [];

    public void RefreshUI(RechargeDailySpecialDefine row)
    {
        var malls = Proxy<RechargeProxy>();
        m_rewards = ChargePage.ContentsOf(malls.GetDayCheapGiftRewardId(row), row.alliance_gift);
        // Each refresh turns the card to its front, so that a back opened for earlier rewards does
        // not stay up.
        Turn(toBack: false);
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_get_LanguageText.Set(GemsText, ClientUtils.FormatComma(row.rechargeProgress));
        m_lbl_dec_LanguageText.Set(row.l_desID, ClientUtils.FormatComma(row.giftValue));

        // With all its heroes awakened a bargain holds nothing.
        var isBought = malls.isDailyGiftBought(row.id) || m_rewards.Count == 0;
        // The opened picture's name has "_open" before its last character: "a[b]" becomes
        // "a[b_open]". Icon names in the table must fit that pattern.
        ClientUtils.LoadSprite(m_img_box_PolygonImage, isBought ? row.icon.Insert(row.icon.Length - 1, "_open") : row.icon);
        m_lbl_bought_LanguageText.SetVisible(isBought);
        m_lbl_bought_LanguageText.Set(m_rewards.Count == 0 ? MasteredText : BoughtText);
        m_btn_buy.SetVisible(!isBought);
        m_btn_buy.m_lbl_Text_LanguageText.text = malls.GetPriceString(row.price);
        m_btn_buy.m_btn_languageButton_GameButton.OnClick(() => Proxy<RechargeProxy>().Buy(row.price));
    }

    public void FlyRewards() => UIHelper.FlyRewardEffect(m_img_box_PolygonImage.Object.Rect(), m_rewards, sendTips: false);

    protected override void BindEvent()
    {
        m_btn_boxinfo_GameButton.OnClick(() => Turn(toBack: true));
        m_btn_tipsinfo_GameButton.OnClick(() => Turn(toBack: false));
        m_lbl_paid_LanguageText.SetVisible(ChargePage.IsJapanese);
    }

    private void Turn(bool toBack)
    {
        m_pl_box.SetVisible(!toBack);
        m_pl_tips.SetVisible(toBack);
        // The list is filled only when the back is shown, from the rewards of the latest refresh.
        if (toBack)
            UI_Item_ChargeItemListItem_SubView.List(m_sv_list_ListView, m_rewards);
    }
}
