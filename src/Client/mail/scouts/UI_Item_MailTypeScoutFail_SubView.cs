using Protomsg;

namespace Client;

/// <summary>A scout that has come back with nothing, the player's or somebody else's.</summary>
public partial class UI_Item_MailTypeScoutFail_SubView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var (order, isOwn) =
            (EmailProxy.GetContent(mails[0]).content as ScoutCommonContent, (MailGroup)kind.group == MailGroup.ScoutFailed);
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_scoutfail_LanguageText.text = mails[0].Type == MailType.KMailScoutGuildFailedDisappear && order?.Target != null
            ? EmailProxy.OnTextFormat(Text(kind.l_mesID), [$"[{MailBody.Plain(order.Target.GuildShortName)}]"])
            : MailTexts.BodyOf(mails[0], kind);
        m_pl_scoutfailed.SetVisible(isOwn && order != null);
        m_pl_bescout.SetVisible(!isOwn && order != null);
        if (isOwn && order != null)
            m_pl_scoutfailed.Refresh(order);
        else if (order?.Owner is { } spy)
            m_pl_bescout.Refresh(spy.PlayerId, MailBody.PlayerName(spy), spy.PlayerHead);
    }
}
