using Protomsg;
using static Protomsg.ChatType;
using static Client.EnumChatInfoQueryStatus;

namespace Client;

// Messages as they come, and older ones page by page.
public sealed partial class ChatProxy
{
    private readonly List<Timer> m_chatMsgLoadTimer = [];
    private MsgGS2CLPrivateChatContactsListNotice? m_waitingList;

    public void OnProgressMsg(MsgGS2CLOneChatMessageNotice notice)
    {
        if (notice.ChatMessage is not { Sender: not null } message)
            return;

        var sender = (long)message.Sender.PlayerId;
        var target = (long)notice.ReceiveId == Proxy<PlayerProxy>().Rid ? sender : (long)notice.ReceiveId;
        InitContact(notice.Type, 0, target);
        OnDistributeMsg(message, notice.Type, target);
        Notify(CmdConstant.UpdateChatMsg, new ChatNotifyData(notice.Type, target, sender));
    }

    /// <summary>A channel's recent messages are taken in one a frame, and announced at the end.</summary>
    public void OnProgressMsg(MsgGS2CLAllChatMessageNotice notice)
    {
        var target = (long)notice.TargetId;
        InitContact(notice.Type, (long)notice.ReadedMsgId, target);
        var contact = GetChatContact(notice.Type, target);
        if (notice.ChatMessages is [var first, ..])
            contact?.ResumeAt((long)first.MsgId);

        var waiting = new Queue<ChatMessage>(notice.ChatMessages);
        Timer timer = null!;
        m_chatMsgLoadTimer.Add(timer = Timer.Start(0, looped: true, onComplete: () =>
        {
            if (waiting.TryDequeue(out var message) && contact == GetChatContact(notice.Type, target))
            {
                OnDistributeMsg(message, notice.Type, target);
                return;
            }

            timer.Cancel();
            m_chatMsgLoadTimer.Remove(timer);
            Notify(CmdConstant.UpdateChatMsg);
            if (m_waitingList is { } list)
                SetPrivateChatList(list);
        }));
    }

    public void OnDistributeMsg(ChatMessage message, ChatType type, long targetId) =>
        GetChatContact(type, targetId)?.PushMsg(LineOf(message), notify: true);

    /// <summary>
    /// Comes at every entry, and when somebody in it has another name, with the last message of each private talk. It waits for the
    /// lines that are being taken in: beside its news of their authors they would count as old, and the authors' offices be lost.
    /// </summary>
    public void SetPrivateChatList(MsgGS2CLPrivateChatContactsListNotice notice)
    {
        m_waitingList = m_chatMsgLoadTimer.Count > 0 ? notice : null;
        if (m_waitingList != null)
            return;

        UpdatePlayerContactInfo();
        foreach (var info in notice.Infos.Where(info => info.LastMessage != null && info.PeerInfo != null))
        {
            if (ChatContact.IsDeleted((long)info.PeerInfo.PlayerId, (long)info.LastMessage.MsgId))
                continue;

            Identity((long)info.PeerInfo.PlayerId).SetInfo(info);
            var contact = GetOrCreatePrivateContact((long)info.PeerInfo.PlayerId, NotQuery, 0);
            contact.ResumeAt((long)info.LastMessage.MsgId);
            contact.InitServerCountRedDotInfo(int.CreateSaturating(info.UnreadCount));
            contact.PushMsg(PrivateSenderInfoToChatMsg(info), notify: false);
        }

        var partners = LocalMsgs.Values.Where(each => each.ChatType == KChatPrivate).Select(each => each.TargetInfo);
        foreach (var partner in partners.OfType<ContactInfo>())
        {
            m_contactInfos.TryAdd(partner.rid, partner);
            PushCached(GetOrCreatePrivateContact(partner.rid, Completed, 0));
        }

        CheckContactLimit(KChatPrivate, Data.Config.privateChatSaveNum);
        Notify(CmdConstant.UpdateChatMsg);
        Notify(CmdConstant.UpdateChatRedDot, KChatPrivate);
    }

    public bool CheckContactHasReceivedMsg(ChatContact contact) => contact.IsReceivedMsg();

    /// <summary>Asks for the next older page, unless there is none or one is on its way.</summary>
    /// <returns>False if it has asked.</returns>
    public bool CheckContactMsgAllReceive(ChatContact contact)
    {
        if (contact.IsReceivedAllMsg() || contact.queryStatus == Querying)
            return true;

        QueryChatListMsg(contact);
        return false;
    }

    public void QueryChatListMsg(ChatContact contact)
    {
        contact.SetMsgQueryStatus(Querying);
        Send(new MsgCL2GSQueryChatListRequest
        {
            Type = contact.channelType, TargetId = (ulong)contact.rid, MsgId = (ulong)(contact.FirstUniqueIndex - 1),
            MsgCount = (uint)ChatPageItemCount,
        });
    }

    /// <summary>A short page is the last.</summary>
    public void SetChatMsgs(MsgGS2CLQueryChatListReply reply)
    {
        var contact = GetChatContact(reply.Type, (long)reply.TargetId);
        contact?.SetMsgQueryStatus(reply.ErrorCode == 0 && reply.ChatMessages.Count < ChatPageItemCount ? Completed : Queried);
        if (Refused(reply.ErrorCode) || contact == null)
            return;

        foreach (var message in reply.ChatMessages)
            contact.PushMsg(LineOf(message), notify: false);
        Notify(CmdConstant.UpdateChatMsg);
    }

    /// <summary>The link is cut: neither the pages that have been asked for nor the answers to what was sent will come.</summary>
    public void OnLinkLost()
    {
        StopBatches();
        m_unanswered.OnLinkLost();
        foreach (var contact in AllContact.Where(contact => contact.queryStatus == Querying))
            contact.SetMsgQueryStatus(Queried);
    }

    private ChatMsg LineOf(ChatMessage message)
    {
        if (message.Sender != null)
            Identity((long)message.Sender.PlayerId).SetInfo(message);
        return PushMsgInfoToChatMsg(message);
    }

    private void StopBatches()
    {
        m_chatMsgLoadTimer.ForEach(timer => timer.Cancel());
        m_chatMsgLoadTimer.Clear();
        m_waitingList = null;
    }
}
