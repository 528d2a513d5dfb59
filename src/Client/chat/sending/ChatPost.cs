/*
 * Checks and sends the local player's lines, and tells the server how far a conversation has been
 * read. Say checks nothing itself, so Approve has to come first: it refuses with a message or
 * masks the text. Say then starts the channel's pause, which Approve reads the next time, notes
 * the line as unanswered and sends it. OnAnswer and OnLinkLost pass the outcome to
 * UnansweredLines, which holds the refused lines.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Client;

/// <summary>Sends what the player writes. A line appears only when the server sends it back.</summary>
internal sealed class ChatPost(Conversations conversations, RefusedLines refused)
{
    private const long SilencedForGood = -1;
    private const int SilencedForGoodText = 100302;
    private const int SilencedText = 100301;
    private const int DurationText = 300090;
    private const int NoticeText = 730184;
    private const int OkText = 730060;
    private const int LevelTooLowText = 750001;
    private const int WaitText = 750003;
    private const int TooLongText = 750005;

    /// <summary>
    /// Keyed by channel type, not by conversation, so two private talks share one pause.
    /// </summary>
    private readonly Dictionary<ChatType, double> m_lastSent = [];
    private readonly UnansweredLines m_unanswered = new(refused);

    /// <summary>0 for a player who may write, −1 for one who never may.</summary>
    public long SilenceEnd { get; set; }

    /// <summary>Tells the player why not. A text that may go has its banned words masked.</summary>
    public bool Approve(ChatContact contact, ref string text, bool checkLevel = true)
    {
        // The lasting silence needs its own test, since −1 is below any server time.
        if (SilenceEnd == SilencedForGood || SilenceEnd > ServerNow)
        {
            ShowSilence();
            return false;
        }

        // What is left of the pause; a channel not yet written in has none. Sent at 100 with an
        // interval of 5, a try at 102.4 leaves 2.6, shown as 3.
        var wait = m_lastSent.TryGetValue(contact.channelType, out var last)
            ? last + (contact.Config?.timeInterval ?? 0) - Time.RealNow : 0;
        // The first reason that applies is the one shown. A contact without a Config has no level
        // limit, because a comparison with null is false.
        var refusal = checkLevel && Proxy<PlayerProxy>().Level < contact.Config?.lvLimit ? Text(LevelTooLowText, contact.Config.lvLimit)
            : ChatRules.LengthOf(text) > Data.Config.channelWordLimit ? Text(TooLongText)
            : wait > 0 ? Text(WaitText, (int)Math.Ceiling(wait))
            : null;
        // The length was measured before the masking, and a refused text stays as typed.
        if (refusal == null)
            text = BannedWord.CheckChatBannedWord(text);
        else
            Tip.CreateTip(refusal, Tip.TipStyle.Middle).Show();
        return refusal == null;
    }

    /// <summary>Each channel takes the player's next line only after a pause.</summary>
    public void BeginPause(ChatType channel) => m_lastSent[channel] = Time.RealNow;

    public void OnAnswer(MsgGS2CLSendChatMessageReply reply) => m_unanswered.OnAnswer((ErrorCode)reply.ErrorCode);

    public void OnLinkLost() => m_unanswered.OnLinkLost();

    public void Say(long targetId, string? text, ChatContentType contentType, ChatType channel, Any? extra = null)
    {
        BeginPause(channel);
        // Added before the request goes out, so that an answer finds its line waiting.
        m_unanswered.Add(conversations.Find(channel, targetId) ?? conversations.FindOpened(targetId), text ?? "", contentType);
        Send(new MsgCL2GSSendChatMessageRequest
        {
            Type = channel,
            ReviceId = (ulong)targetId,
            Info = new ChatInfo { Type = contentType, TextContent = text ?? "", AnyContent = extra },
        });
        if (channel == ChatType.KChatKing)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.WorldChat));
    }

    public void MarkRead(ChatContact contact)
    {
        contact.SetRead();
        SendReadMark(contact);
    }

    public void SendReadMark(ChatContact contact)
    {
        if (!contact.NeedSaveMaxUniqueIndex())
            return;

        // Read once, so that the number sent and the one noted as the server's agree. It is noted
        // at once, without waiting for an answer.
        var mark = contact.MaxMsgUniqueIndex;
        Send(new MsgCL2GSReadMaxMsgIdRequest { Type = contact.channelType, TargetId = (ulong)contact.rid, ReadedMsgId = (ulong)mark });
        contact.SetServerMaxUniqueIndex(mark);
    }

    /// <summary>Keeps the switch as the window has set it.</summary>
    public void KeepMuted(ChatContact contact)
    {
        // This channel's switch is kept in the player's own data, the others' with their contact.
        if (contact.channelType == ChatType.KChatKing)
            Proxy<PlayerProxy>().SetClientLocalData(ClientLocalDataType.KingChatStatus, contact.noDisturb ? "1" : "0");
        else
            contact.SaveDisturb(contact.noDisturb ? 1 : 0);
    }

    /// <summary>
    /// The refresh calls SilenceText again, so the time left is worked out anew whenever it runs.
    /// </summary>
    private void ShowSilence() => Alert.CreateAlert(SilenceText(), Text(NoticeText)).SetRightButton(buttonText: Text(OkText))
        .SetRefresh(label => label.text = SilenceText()).Show();

    private string SilenceText()
    {
        if (SilenceEnd == SilencedForGood)
            return Text(SilencedForGoodText);

        // The lower bound shows zeros once the silence has ended while the window is open. 93784
        // seconds give 01, 02, 03 and 04.
        var left = TimeSpan.FromSeconds(Math.Clamp(SilenceEnd - ServerNow, 0, int.MaxValue));
        return Text(SilencedText, Text(DurationText, $"{left.Days:00}", $"{left.Hours:00}", $"{left.Minutes:00}", $"{left.Seconds:00}"));
    }
}
