/*
 * Shows a preview of the share and a list of the conversations that its table row allows. Tapping
 * one swaps the list for a confirmation with the receiver; cancelling swaps back. Confirming sends
 * the share, closes the windows and opens that conversation. The choice lives in
 * m_curSelectContact, which is null while the list is shown.
 */
using Google.Protobuf.WellKnownTypes;

namespace Client;

/// <summary>Asks into which conversation a place or a report is to go, and then leads there.</summary>
public sealed class UI_Win_ChoseChatMediator(SceneObject go) : WindowMediator<UI_Win_ChoseChatView>(go)
{
    private ChatItemInfo? m_curSelectContact;

    private static ChatProxy Chat => Proxy<ChatProxy>();

    private ChatShareData Share => OpenData<ChatShareData>();

    protected override void BindUIData()
    {
        // Without a row there are no allowed channels, so neither the preview nor the list is
        // filled.
        if (Data.Find<ChatShareDefine>((int)Share.SubType) is not { } row)
        {
            Log.Error($"分享错误，找不到相关配置 ID:{Share.SubType}");
            return;
        }

        view.m_UI_Model_ChatShare.SetInfo(Share, static () => { });
        view.m_sv_list_view_ListView.Fill<UI_Item_ChoseContact_SubView, ChatItemInfo>(
            [.. Chat.AllContact.Where(contact => row.chatChannel.Contains((int)contact.channelType))
                .Select(contact => new ChatItemInfo(contact))],
            (line, item) => line.SetInfo(item, () => OnClickItem(item)));
    }

    protected override void BindUIEvent()
    {
        view.m_pl_content.setCloseHandle(Close);
        view.m_btn_cancel_GameButton.OnClick(() => OnClickItem(null));
        view.m_btn_define_GameButton.OnOrder(OnSend);
    }

    private void OnClickItem(ChatItemInfo? item)
    {
        m_curSelectContact = item;
        view.m_UI_Item_Sharetip.SetVisible(item != null);
        view.m_sv_list_view_ListView.SetVisible(item == null);
        if (item != null)
            view.m_pl_receiver.SetInfo(item, static () => { });
    }

    private void OnSend()
    {
        var (share, comment) = (Share, "");
        if (m_curSelectContact?.Contact is not { } contact || !Chat.CheckCanSendMsg(contact, ref comment))
            return;

        // Forgetting the choice before sending makes a second press end at the check above.
        m_curSelectContact = null;
        // A place travels as text; a report leaves the text empty and travels as a packed message.
        Chat.SendMsg(contact.rid, share.MailData == null
            ? ShareText.Write(share) : "", share.GetContentType(), contact.channelType,
            share.MailData == null ? null : Any.Pack(share.MailData.MailInfo.MailInfo));
        // Both layers are closed before BeginChat, so that closing cannot hit what it opens.
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Chat.BeginChat(contact);
    }
}
