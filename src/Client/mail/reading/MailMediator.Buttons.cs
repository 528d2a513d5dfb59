/*
 * Decides which actions the selected mail offers and carries them out. RefreshDownOtherBtn
 * combines the button lists in the mail's table row with the player's right to decrees, and passes
 * the outcome for each button to Offer. The actions then send a request through the mail proxy,
 * start a chat or open another window.
 */
using Protomsg;

namespace Client;

// The buttons under the selected mail, which its row of the table chooses.
public sealed partial class MailMediator
{
    /// <summary>
    /// These numbers are looked up in the row's operate list, the decree numbers below in
    /// regulations_operate. That is why 1 and 2 can occur in both sets.
    /// </summary>
    private const int DeleteButton = 1, SaveButton = 2, ShareButton = 3, TranslateButton = 4, AnswerButton = 5;
    private const int DeleteDecreeButton = 1, EditDecreeButton = 2;
    private const int ClaimBeforeDeletingText = 570011, ClaimBeforeSavingText = 570045;

    /// <summary>
    /// The action is set on each refresh, even for a hidden button, because it is bound to the mail
    /// that is selected now.
    /// </summary>
    private static void Offer(UI_Item_MailBtnOnButtom_SubView button, bool isOffered, Action action)
    {
        button.SetVisible(isOffered);
        button.m_btn_newMail_GameButton.OnClick(action);
    }

    /// <summary>
    /// Every type but the guild decree counts as a king's decree.
    /// </summary>
    private static Enum_DecreeType DecreeTypeOf(EmailInfo mail) =>
        mail.Type == MailType.KMailGuildDecree ? Enum_DecreeType.KEnumDecreeTypeGuild : Enum_DecreeType.KEnumDecreeTypeKing;

    private static void Save(EmailInfo mail)
    {
        if (mail.HasUntakenAttachment)
            Tip.CreateTip(ClaimBeforeSavingText).SetStyle(Tip.TipStyle.Middle).Show();
        else
            Mail.MailOperatorRequest([mail.emailIndex], OperatorType.Collect);
    }

    private static void Answer(EmailInfo mail)
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Proxy<ChatProxy>().BeginChat(mail.senderId, mail.senderName, mail.MailInfo.Head, 0, "");
    }

    // The texts are taken as they were typed: the arguments of the mail's content are escaped.
    private static void EditDecree(EmailInfo mail, DecreeContent decree) => UI.s_writeAMail.Show(new WriteMailParam
    {
        writeType = WriteMailType.Decree,
        decreeType = DecreeTypeOf(mail),
        mailId = mail.emailIndex,
        index = (int)decree.NID,
        subTitle = decree.Subtitle.FirstOrDefault() ?? "",
        content = decree.Content.FirstOrDefault() ?? "",
    });

    private void RefreshDownOtherBtn(EmailInfo? mail)
    {
        view.m_pl_buttons.SetVisible(mail != null);
        if (mail == null || MailTexts.KindOf(mail) is not { } kind)
            return;

        var (buttons, decree) = (kind.operate ?? [], MailBody.Of(mail).content as DecreeContent);
        var mayChange = decree != null && Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.Decree);
        // Without a decree in the content, or without the right to decrees, this list is empty and
        // neither decree button can be offered.
        var decreeButtons = mayChange ? kind.regulations_operate ?? [] : [];
        // On the decree tab the right and regulations_operate decide, elsewhere operate alone. A
        // decree with operate [1] and regulations_operate [2] can be edited but not deleted.
        var mayDelete = (EmailType)kind.tab == EmailType.decree
            ? decreeButtons.Contains(DeleteDecreeButton)
            : buttons.Contains(DeleteButton);
        Offer(view.m_UI_Item_MailBtnOnButtomDel, mayDelete, () => Delete(mail, decree));
        // A visible edit button implies a decree, since decreeButtons is empty without one.
        Offer(view.m_UI_Item_MailBtnOnButtomedit, decreeButtons.Contains(EditDecreeButton), () => EditDecree(mail, decree!));
        Offer(view.m_UI_Item_MailBtnOnButtomCollect, buttons.Contains(SaveButton) && !mail.isCollect, () => Save(mail));
        Offer(view.m_UI_Item_MailBtnOnButtomShare, buttons.Contains(ShareButton), () => ChatShares.Offer(mail));
        Offer(view.m_UI_Item_MailBtnOnButtomTrans, buttons.Contains(TranslateButton), m_pane.Translate);
        // The player's own mails get no answer button.
        Offer(view.m_UI_Item_MailBtnOnButtomRe, buttons.Contains(AnswerButton) && mail.senderId != Proxy<PlayerProxy>().Rid,
            () => Answer(mail));
    }

    private void Delete(EmailInfo mail, DecreeContent? decree)
    {
        if (mail.HasUntakenAttachment)
        {
            Tip.CreateTip(ClaimBeforeDeletingText).SetStyle(Tip.TipStyle.Middle).Show();
            return;
        }

        (Mail.DeleteEmailIndex, Mail.DeleteEmailListIndex) = (mail.emailIndex, m_selectedRow);
        // A decree is deleted by its own number and type besides the mail's index, so it needs a
        // request of its own.
        if (decree != null)
            Mail.DeleteDecreeMailRequest(mail.emailIndex, (int)decree.NID, DecreeTypeOf(mail));
        else
            Mail.MailOperatorRequest([mail.emailIndex], OperatorType.Delete);
    }
}
