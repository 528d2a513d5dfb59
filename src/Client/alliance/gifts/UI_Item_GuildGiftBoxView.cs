/*
 * Draws one row from the gift, the player's receipt for it and the tables. The receipt counts
 * before the time does: with one, the row shows what the gift held, even after expiry; without
 * one, it can be opened until it expires. Show may run again on the same row for another gift or
 * state, so it sets each part for both cases.
 */
using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>A gift box: to be opened, expired, or opened with what it held.</summary>
public partial class UI_Item_GuildGiftBoxView
{
    private const int BoughtByText = 733008, BoughtText = 733009, ExpiresText = 733007, ExpiredText = 733010, ClaimedText = 762150;
    private const float EffectScale = 0.5f;

    private static AllianceGifts Gifts => Proxy<AllianceProxy>().Gifts;

    public void Show(AllianceGiftInfo gift, Action open)
    {
        var (type, opened) = (Data.Find<AllianceGiftTypeDefine>(gift.giftId), Gifts.GetRecvData(gift.id));
        var left = gift.expireTime - ServerNow;
        // A gift with no time left counts as expired, by the same strict comparison as in
        // AllianceGifts, so the row and the red point agree.
        var isWaiting = opened == null && left > 0;
        m_lbl_boxName_LanguageText.text = type == null ? "" : Text(type.l_nameId);
        m_lbl_desc_LanguageText.text = GiverOf(gift);
        m_lbl_desc_LanguageText.SetVisible(m_lbl_desc_LanguageText.text != "");
        m_UI_get.SetVisible(isWaiting);
        m_UI_get.m_btn_languageButton_GameButton.OnClick(open);
        m_pl_reward_ArabLayoutCompment.SetVisible(opened != null);
        m_lbl_state_LanguageText.SetVisible(!isWaiting);
        m_lbl_state_LanguageText.Set(opened != null ? ClaimedText : ExpiredText);
        m_lbl_passTime_LanguageText.SetVisible(isWaiting);
        if (isWaiting)
            m_lbl_passTime_LanguageText.Set(ExpiresText, ClientUtils.FormatTimeSplit((int)left));

        // Only what the gift held has more to tell.
        m_UI_Model_RewardGet.m_btn_animButton_GameButton.Interactable = opened != null;
        if (opened != null)
            ShowContent(opened);
        else
            m_UI_Model_RewardGet.GuildGift(type?.iconImg ?? "");
        ShowEffect(opened);
    }

    /// <summary>Only gifts that were bought say by whom. A giver can keep his name to himself.</summary>
    private static string GiverOf(AllianceGiftInfo gift)
    {
        // The empty text makes Show hide the label. An unknown pack is treated like a gift that
        // nobody bought.
        if (gift.type != GuildGiftType.KGuildGiftUnCommon || Data.Find<PriceDefine>(gift.shopId) is not { } pack)
            return "";

        var name = Text(pack.l_nameID);
        // The name comes from a player and goes into a rich text, where unescaped tags would take
        // effect.
        return gift.fromName == "" ? Text(BoughtText, name) : Text(BoughtByText, RichText.Escape(gift.fromName), name);
    }

    private static AllianceGiftEffectsDefine? EffectOf(GiftRecvData opened)
    {
        var type = Data.Find<AllianceGiftRewardDefine>((int)opened.GiftId)?.giftType;
        var item = opened.Res.FirstOrDefault()?.SubType;
        // Zero in a column fits anything, and the first fitting row wins, so special rows have to
        // stand before general ones: a row with 0 and 0 at the top would take every gift. The item
        // is the first one that the gift held.
        return Data.All<AllianceGiftEffectsDefine>().FirstOrDefault(
            row => (row.gifttype == 0 || row.gifttype == type) && (row.itemID == 0 || row.itemID == item));
    }

    private void ShowContent(GiftRecvData opened)
    {
        var reward = Data.Find<AllianceGiftRewardDefine>((int)opened.GiftId);
        m_lbl_keyCount_LanguageText.text = $"+{reward?.keyPoint}";
        m_lbl_sourceCount_LanguageText.text = $"+{reward?.giftPoint}";
        if (Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(opened.Res) is [var first, ..])
            m_UI_Model_RewardGet.RefreshByGroup(first, RewardSource.CountedShort);
    }

    private void ShowEffect(GiftRecvData? opened)
    {
        var (holder, wanted) = (m_pl_effect.Object, opened == null ? null : EffectOf(opened)?.effects_id);
        m_pl_effect.SetVisible(wanted != null);
        // An effect that is already there under this name is kept, so a repeated refresh does not
        // start it anew. Any other belongs to what the row showed before and is destroyed first.
        if (wanted == null || holder.Find(wanted) != null)
            return;

        foreach (var earlier in holder.Children)
            CoreUtils.assetService.Destroy(earlier);
        ClientUtils.UIAddEffect(wanted, holder, effect => effect.LocalScale = new Vector3(EffectScale));
    }
}
