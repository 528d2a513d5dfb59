using Protomsg;
using static Protomsg.ChatType;
using static Client.EnumChatInfoQueryStatus;

namespace Client;

/// <summary>Takes messages in as they come, and older ones page by page.</summary>
internal sealed class ChatArrivals(Conversations conversations, ChatPeople people, RefusedLines refused)
{
    private readonly List<Timer> m_batches = [];
    private MsgGS2CLPrivateChatContactsListNotice? m_waitingList;

    /// <summary>False until the channels' recent messages are in for the first time.</summary>
    public bool HasBegun { get; private set; }

    public void Take(MsgGS2CLOneChatMessageNotice notice)
    {
        if (notice.ChatMessage is not { Sender: not null } message)
            return;

        var sender = (long)message.Sender.PlayerId;
        var target = (long)notice.ReceiveId == Proxy<PlayerProxy>().Rid ? sender : (long)notice.ReceiveId;
        conversations.Open(notice.Type, 0, target);
        Deliver(message, notice.Type, target);
        Notify(CmdConstant.UpdateChatMsg, new ChatNotifyData(notice.Type, target, sender));
    }

    /// <summary>A channel's recent messages are taken in one a frame, and announced at the end.</summary>
    public void Take(MsgGS2CLAllChatMessageNotice notice)
    {
        var target = (long)notice.TargetId;
        conversations.Open(notice.Type, (long)notice.ReadedMsgId, target);
        var contact = conversations.Find(notice.Type, target);
        if (notice.ChatMessages is [var first, ..])
            contact?.ResumeAt((long)first.MsgId);

        var waiting = new Queue<ChatMessage>(notice.ChatMessages);
        Timer timer = null!;
        m_batches.Add(timer = Timer.Start(0, looped: true, onComplete: () =>
        {
            if (waiting.TryDequeue(out var message) && contact == conversations.Find(notice.Type, target))
            {
                Deliver(message, notice.Type, target);
                return;
            }

            timer.Cancel();
            m_batches.Remove(timer);
            HasBegun |= m_batches.Count == 0;
            people.UpdateMembers();
            Notify(CmdConstant.UpdateChatMsg, null);
            if (m_waitingList is { } list)
                TakeTalks(list);
        }));
    }

    public void Deliver(ChatMessage message, ChatType type, long targetId)
    {
        if (conversations.Find(type, targetId) is { } contact)
            Add(contact, message, LineOf(message), notify: true);
    }

    /// <summary>
    /// Comes at every entry, and when somebody in it has another name, with the last message of each private talk. It waits for the
    /// lines that are being taken in: beside its news of their authors they would count as old, and the authors' offices be lost.
    /// </summary>
    public void TakeTalks(MsgGS2CLPrivateChatContactsListNotice notice)
    {
        m_waitingList = m_batches.Count > 0 ? notice : null;
        if (m_waitingList != null)
            return;

        people.UpdateSelf();
        foreach (var info in notice.Infos.Where(info => info.LastMessage != null && info.PeerInfo != null))
        {
            if (ChatContact.IsDeleted((long)info.PeerInfo.PlayerId, info.LastMessage))
                continue;

            people.Of((long)info.PeerInfo.PlayerId).SetInfo(info);
            var contact = conversations.GetPrivate((long)info.PeerInfo.PlayerId, NotQuery, 0);
            contact.ResumeAt((long)info.LastMessage.MsgId);
            contact.InitServerCountRedDotInfo(int.CreateSaturating(info.UnreadCount));
            Add(contact, info.LastMessage, ChatMsg.Of(info.LastMessage), notify: false);
        }

        var partners = refused.ByTalk.Values.Where(each => each.ChatType == KChatPrivate).Select(each => each.TargetInfo);
        foreach (var partner in partners.OfType<ContactInfo>())
        {
            people.Add(partner);
            refused.PutBack(conversations.GetPrivate(partner.rid, Completed, 0));
        }

        conversations.KeepWithin(KChatPrivate, Data.Config.privateChatSaveNum);
        Notify(CmdConstant.UpdateChatMsg, null);
        Notify(CmdConstant.UpdateChatRedDot, KChatPrivate);
    }

    /// <summary>Asks for the next older page, unless there is none or one is on its way.</summary>
    /// <returns>False if it has asked.</returns>
    public bool HasAllOrAsks(ChatContact contact)
    {
        if (contact.IsReceivedAllMsg() || contact.queryStatus == Querying)
            return true;

        AskForPage(contact);
        return false;
    }

    public void AskForPage(ChatContact contact)
    {
        contact.SetMsgQueryStatus(Querying);
        Send(new MsgCL2GSQueryChatListRequest
        {
            Type = contact.channelType, TargetId = (ulong)contact.rid, MsgId = (ulong)(contact.FirstUniqueIndex - 1),
            MsgCount = (uint)ChatProxy.ChatPageItemCount,
        });
    }

    /// <summary>A short page is the last, and so is one that reaches back to what the player has deleted.</summary>
    public void TakePage(MsgGS2CLQueryChatListReply reply)
    {
        if (conversations.Find(reply.Type, (long)reply.TargetId) is not { } contact)
            return;

        var kept = reply.ChatMessages.Where(message => !contact.IsDeleted((long)message.MsgId)).ToList();
        contact.SetMsgQueryStatus(reply.ErrorCode == 0 && kept.Count < ChatProxy.ChatPageItemCount ? Completed : Queried);
        if (reply.ErrorCode != 0)
            return;

        foreach (var message in kept)
            Add(contact, message, LineOf(message), notify: false);
        Notify(CmdConstant.UpdateChatMsg, null);
    }

    /// <summary>The link is cut: the pages that have been asked for will not come.</summary>
    public void OnLinkLost()
    {
        Stop();
        foreach (var contact in conversations.All.Where(contact => contact.queryStatus == Querying))
            contact.SetMsgQueryStatus(Queried);
    }

    public void Stop()
    {
        m_batches.ForEach(timer => timer.Cancel());
        m_batches.Clear();
        m_waitingList = null;
    }

    private void Add(ChatContact contact, ChatMessage message, ChatMsg line, bool notify)
    {
        contact.PushMsg(line, notify);
        refused.Recognise(contact, message);
    }

    private ChatMsg LineOf(ChatMessage message)
    {
        if (message.Sender != null)
            people.Of((long)message.Sender.PlayerId).SetInfo(message);
        return ChatMsg.Of(message);
    }
}
