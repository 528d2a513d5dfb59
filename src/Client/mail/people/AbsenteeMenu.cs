/*
 * Fills the guild member tip with two actions for one member. Open shows the tip beside the
 * pressed button, Offer strips it down to the mail and remove buttons and wires them, and either
 * choice closes the tip before going on. Removal passes through an alert first, whose left button
 * leads to the removal window.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>What can be done about a member who stays away: to write, or to ask the alliance to remove him.</summary>
internal static class AbsenteeMenu
{
    private const int RemoveText = 730164, RemoveTitleText = 730163, ConfirmText = 730154, CancelText = 730155;

    public static void Open(MailPlayerData member, Component button) => ProfileTip.Show<UI_Pop_GuildMemTipView>(
        UI_Pop_GuildMemTipView.VIEW_NAME, button, menu => Offer(menu, member),
        LanguageUtils.IsArabic() ? HelpTipData.Style.arrowLeft : HelpTipData.Style.arrowRight);

    private static void Offer(UI_Pop_GuildMemTipView menu, MailPlayerData member)
    {
        ButtonSubView[] others = [menu.m_UI_info, menu.m_UI_help, menu.m_UI_res_help, menu.m_UI_position, menu.m_UI_plus];
        Array.ForEach(others, other => other.SetVisible(false));
        menu.m_UI_mail.AddClickEvent(() => Write(member));
        menu.m_UI_remove.AddClickEvent(() =>
        {
            UI.s_helpTip.Close();
            AskToRemove(member);
        });
        // Comes last, because hiding the five buttons changes what the layout has to fit.
        LayoutPass.RebuildNow(menu.gameObject.Rect()!);
    }

    private static void Write(MailPlayerData member)
    {
        // All the closing precedes BeginChat, so nothing that the chat opens is caught by it.
        UI.s_helpTip.Close();
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Proxy<ChatProxy>().BeginChat((long)member.PlayerId, member.Name, member.Head, 0, "");
    }

    private static void AskToRemove(MailPlayerData member) => Alert.CreateAlert(RemoveText, Text(RemoveTitleText))
        .SetLeftButton(() => UI.s_AllianceMemRemove.Show((long)member.PlayerId), Text(ConfirmText)).SetRightButton(null, Text(CancelText))
        .Show();
}
