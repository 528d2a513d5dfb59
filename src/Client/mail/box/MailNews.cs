using Protomsg;

namespace Client;

/// <summary>Tells the player of new mail: a tip, and over the map a bubble that opens it.</summary>
internal sealed class MailNews
{
    private const int NewMailText = 570051;

    private double m_tipEnd;

    public static void RaiseBubble(EmailInfo mail)
    {
        if (mail.MailInfo.IsUpdate || MailTexts.KindOf(mail) is not { messageName.Count: > 0 } row)
            return;

        var content = MailBody.Of(mail);
        var nameIndex = mail.BattleMailInfo?.OutcomeIndex ?? 0;
        if (mail.BattleMailInfo != null && row.messageName.Count < BattleMailInfo.Outcomes)
            Log.Error($"战斗mail配表错误{row.key}");
        if (nameIndex >= row.messageName.Count)
            return;

        Notify(CmdConstant.AddEmailBubble, new EmailBubblesData
        {
            emailID = row.key,
            icon = MailTexts.IconOf(mail, row),
            messageName = nameIndex < 0 ? "" : Text(row.messageName[nameIndex]),
            message = MailTokens.Fill(Text(row.message), MailTexts.BubbleArgumentsOf(mail), content.TargetType),
        });
    }

    /// <summary>Once for all that come together. Over a window it would only repeat the mailbox's count.</summary>
    public void Tell(EmailInfo mail)
    {
        if (GuideLimits.HoldsBackNews || mail.IsRead || mail.MailInfo.IsUpdate
            || MailTexts.KindOf(mail) is null or { tab: (int)EmailType.sent }
            || Time.Now < m_tipEnd || MessagePlace.IsWindowOpen)
            return;

        m_tipEnd = Time.Now + Tip.QuickShowTime + Tip.ShowTime;
        var tip = Tip.CreateTip(NewMailText);
        tip.IsNeedless = () => MessagePlace.IsWindowOpen;
        tip.Show();
    }
}
