/*
 * Shows one or more plain mails as a single text, with the sender, transported resources and
 * attached goods of the first. ShowGoods also drives claiming: the button notes the mail in
 * m_claiming and sends the request, and the refresh that finds the goods taken lets them fly once.
 */
using Protomsg;

namespace Client;

/// <summary>The plain body: a text, who signs it, and the goods that come with it.</summary>
public partial class UI_Item_MailTypeSystemView : IMailBody
{
    private const int DeliveredText = 570006, ClaimedText = 570009;

    /// <summary>The mail whose goods fly when the server has granted them.</summary>
    private long? m_claiming;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var mail = mails[0];
        // Each mail is worded by its own kind and set apart by a blank line. The kind's row must
        // exist for each of them.
        var text = string.Join("\n\n", mails.Select(each => MailTexts.BodyOf(each, MailTexts.KindOf(each)!)));
        m_UI_Item_MailTitle.Refresh(kind, mail);
        m_lbl_Content_link_LinkImageText.SetVisible(text.Length > 0);
        // Links in a system announcement open an address; in other mails they fly to a map
        // position.
        m_lbl_Content_link_LinkImageText.SetLinked(
            text, mail.Type == MailType.KMailSystemAnnounce ? MailLinks.OpenAddress : MailLinks.FlyToPosition);
        m_lbl_Sender_LanguageText.SetVisible(kind.l_senderID > 0);
        if (kind.l_senderID > 0)
            m_lbl_Sender_LanguageText.Set(kind.l_senderID);

        m_pl_res.SetVisible(mail.lstTransportRes.Count > 0);
        m_pl_res.Refresh(mail.lstTransportRes);
        ShowGoods(kind, mail);
    }

    private void ShowGoods(MailDefine kind, EmailInfo mail)
    {
        // A later version may have dropped something since the mail was written.
        var goods = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(mail.MailInfo.Ress?.Ress).FindAll(good => good.name != null);
        // Two things must hold: this mail was claimed from here, and its flag now says that the
        // goods are taken.
        var isGranted = m_claiming == mail.emailIndex && !mail.HasUntakenAttachment;
        // The note goes once the goods have flown or another mail is shown. While the same mail
        // still awaits its answer, refreshes keep it.
        if (isGranted || m_claiming != mail.emailIndex)
            m_claiming = null;

        // Kinds with receiveAuto 1 never offer the button, whatever the mail's flag says.
        var isClaimable = mail.HasUntakenAttachment && kind.receiveAuto != 1;
        m_img_Line_Image.SetVisible(goods.Count > 0);
        m_pl_gift_GridLayoutGroup.SetVisible(goods.Count > 0);
        // The panel stays for a claimable mail even when its goods have all been filtered out, so
        // that the button can still be reached.
        m_pl_btn.SetVisible(goods.Count > 0 || isClaimable);
        m_UI_Model_MailGift.Repeat(goods.Count, (cell, i) =>
        {
            cell.Refresh(goods[i]);
            if (isGranted)
                UIHelper.FlyRewardEffect(cell.m_UI_Model_Item.m_root_RectTransform, goods[i]);
        });

        m_btn_receive_GameButton.SetVisible(isClaimable);
        m_pl_already_LanguageText.SetVisible(!isClaimable);
        m_pl_already_LanguageText.Set(kind.receiveAuto == 1 ? DeliveredText : ClaimedText);
        m_btn_receive_GameButton.OnClick(() =>
        {
            // Noted before the request is sent, because the refresh after the reply compares
            // against it.
            m_claiming = mail.emailIndex;
            Proxy<EmailProxy>().MailOperatorRequest([mail.emailIndex], OperatorType.GetReward);
        });
    }
}
