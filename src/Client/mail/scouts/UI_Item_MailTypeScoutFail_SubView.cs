/*
 * Shows a failed scout with its text and one of two panels: the target, if the player sent the
 * scout, or the spy, if somebody else did. The mail's group in the table decides which, and the
 * other panel is given null, which hides it.
 */
using Protomsg;

namespace Client;

/// <summary>A scout that has come back with nothing, the player's or somebody else's.</summary>
public partial class UI_Item_MailTypeScoutFail_SubView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var order = MailBody.Of(mails[0]).content as ScoutCommonContent;
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_scoutfail_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        var isOwn = (MailGroup)kind.group == MailGroup.ScoutFailed;
        RefreshScoutFailed(isOwn ? order : null);
        RefreshBeScoutedDefended(isOwn ? null : order?.Owner);
        // Here the text is filled again with the alliance's bracketed tag as its sole argument, so
        // this must follow the general text set above.
        if (mails[0].Type == MailType.KMailScoutGuildFailedDisappear && order?.Target is { } alliance)
            m_lbl_scoutfail_LanguageText.text =
                MailTokens.Fill(Text(kind.l_mesID), [$"[{MailBody.Plain(alliance.GuildShortName)}]"]);
    }

    private void RefreshScoutFailed(ScoutCommonContent? order)
    {
        m_pl_scoutfailed.SetVisible(order != null);
        if (order != null)
            m_pl_scoutfailed.Refresh(order);
    }

    private void RefreshBeScoutedDefended(EntityOwnerData? spy)
    {
        m_pl_bescout.SetVisible(spy != null);
        if (spy != null)
            m_pl_bescout.Refresh(spy.PlayerId, MailBody.PlayerName(spy), spy.PlayerHead);
    }
}
