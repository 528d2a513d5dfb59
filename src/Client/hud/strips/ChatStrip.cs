/*
 * Shows the last lines of the current channel in a fixed set of rows, and keeps the channel tabs
 * and the unread dot in step with the chat proxy. Swipes, the closing chat panel and the loss of a
 * guild all change the channel through SetCurChannel, which refuses a guild channel without a
 * guild and then redraws. Drawing goes through RefreshChatPage, which redoes the tabs first and
 * the lines after them.
 */
using Engine.UI;
using Protomsg;
using static Protomsg.ChatType;

namespace Client;

/// <summary>The newest lines of one channel. A swipe changes the channel and a tap opens the chat on it.</summary>
public sealed class ChatStrip
{
    private readonly MainInterfaceView m_view;
    private readonly UI_Item_ChatDialog_SubView[] m_chatItems;
    private readonly OrderedDictionary<ChatType, ChannelWinComp> m_channelWinComp;
    private ChatType m_chatChannel = KChatKing;

    public ChatStrip(MainInterfaceView view)
    {
        m_view = view;
        m_chatItems = [view.m_UI_Item_ChatDialog1, view.m_UI_Item_ChatDialog2, view.m_UI_Item_ChatDialog3];
        // The order of the entries is the order in which a swipe walks through the channels.
        m_channelWinComp = new()
        {
            [KChatKing] = new(view.m_img_chat1_Animator, view.m_img_chat1_PolygonImage, view.m_img_chat1di_PolygonImage),
            [KChatGuild] = new(view.m_img_chat2_Animator, view.m_img_chat2_PolygonImage, view.m_img_chat2di_PolygonImage),
            [KChatPrivate] = new(view.m_img_chat3_Animator, view.m_img_chat3_PolygonImage, view.m_img_chat3di_PolygonImage),
        };
        view.m_btn_chat_GameButton.OnClick(OnClickChatBtn);
        view.m_pl_chat_UIEventTrtessiver.onEndDrag = OnDialogDragEnd;
        view.m_pl_chat_UIEventTrtessiver.onPointerClick = OnDialogClick;
    }

    private static ChatProxy Chat => Proxy<ChatProxy>();

    public void RefreshAll()
    {
        // Comes first because it may move the strip off the guild channel, and the two calls below
        // work on the channel that results.
        OnShowOrHideAlliancePage();
        UpdateChatRedDot(m_chatChannel);
        RefreshChatPage(KChatNone);
    }

    /// <param name="type">The channel with news; none if it may be any.</param>
    public void RefreshChatPage(ChatType type)
    {
        ShowTabs();
        // News for another channel changes no more than the tabs, which are already redone here.
        if (type != KChatNone && type != m_chatChannel)
            return;

        // Before the server has told what was said, the strip is neither quiet nor complete.
        var lines = Chat.HasBegun ? Chat.GetChatLog(m_chatChannel)?.TakeLast(m_chatItems.Length).ToList() ?? [] : [];
        m_chatItems.Fill(lines.Count, (row, index) => row.Show(m_chatChannel, lines[index]));
        m_view.m_lbl_silence_LanguageText.SetVisible(Chat.HasBegun && lines.Count == 0);
    }

    public void UpdateChatRedDot(ChatType type)
    {
        // The dot and its text do not depend on the type, which just picks the tab whose flash is
        // renewed. A mention outranks the number: with 5 unread and one mention the label reads
        // "@".
        var (isMentioned, unread) = (Chat.IsSomeOneAtPlayer(), Chat.GetMainInterfaceRedDotCount());
        m_view.m_img_redpoint_PolygonImage.SetVisible(isMentioned || unread > 0);
        m_view.m_lbl_messageCount_LanguageText.text = isMentioned ? "@" : UIHelper.NumerBeyondFormat(unread);
        SetChannelFlash(type);
    }

    /// <summary>
    /// The chat panel may close on a channel that has no tab here; the strip then falls back to
    /// KChatKing.
    /// </summary>
    public void OnExitChatPanel(ChatType type) => SetCurChannel(m_channelWinComp.ContainsKey(type) ? type : KChatKing);

    public void OnShowOrHideAlliancePage()
    {
        var isMember = Proxy<PlayerProxy>().GuildId != 0;
        m_channelWinComp[KChatGuild].Image2.SetVisible(isMember);
        if (!isMember && m_chatChannel == KChatGuild)
            SetCurChannel(KChatKing);
        ShowTabs();
    }

    private static bool CheckChannelTypeExit(ChatType type) => type != KChatGuild || Proxy<AllianceProxy>().HasJoinGuild();

    private void SetCurChannel(ChatType type)
    {
        // Choosing the current channel again is a no-op, so nothing is redrawn.
        if (type == m_chatChannel || !CheckChannelTypeExit(type))
            return;

        // Must be set before the refresh, which skips the lines of a type that is not the current
        // one.
        m_chatChannel = type;
        RefreshChatPage(type);
    }

    private void SetNextChannel(int step)
    {
        // The current channel stays in the list even if it is no longer permitted, so IndexOf
        // finds it and the list is not empty.
        var channels = m_channelWinComp.Keys.Where(type => type == m_chatChannel || CheckChannelTypeExit(type)).ToList();
        // Adding the count keeps the index from going negative: with 3 channels, a step of -1 from
        // 0 gives (0 - 1 + 3) % 3 = 2, the last one.
        SetCurChannel(channels[(channels.IndexOf(m_chatChannel) + step + channels.Count) % channels.Count]);
    }

    private void ShowTabs()
    {
        foreach (var type in m_channelWinComp.Keys)
            SetChannelFlash(type);
    }

    private void SetChannelFlash(ChatType type)
    {
        if (!m_channelWinComp.TryGetValue(type, out var tab))
            return;

        // The highlight is made transparent instead of being hidden, so its object stays active.
        tab.Image1.Color = type == m_chatChannel ? Color.White : Color.White with { A = 0 };
        tab.Animator.Enabled = type != m_chatChannel && Chat.HasUnreadMsg(type);
        if (tab.Animator.Enabled)
            tab.Animator.Play("Flash");
    }

    private void OnDialogDragEnd(PointerEvent e)
    {
        // Both ends are converted to the panel's own space, so the thresholds below scale with the
        // panel and not with the screen's resolution.
        var panel = m_view.m_pl_chat_UIEventTrtessiver.Object.Rect()!;
        var (from, to) = (Vector2.Zero, Vector2.Zero);
        panel.ScreenToLocal(e.PressPosition, e.Camera, ref from);
        panel.ScreenToLocal(e.Position, e.Camera, ref to);
        // On a panel 300 wide and 100 high, a swipe needs at least 100 sideways and less than 50
        // up or down. Moving left goes to the next channel.
        if (Math.Abs(to.Y - from.Y) < panel.Height / 2 && Math.Abs(to.X - from.X) >= panel.Width / 3)
            SetNextChannel(to.X < from.X ? 1 : -1);
    }

    private void OnDialogClick(PointerEvent e)
    {
        // The release that ends a swipe can also arrive as a click, and must not open the chat.
        if (!e.IsDragging)
            OnClickChatBtn();
    }

    private void OnClickChatBtn() => UI.s_chat.Show(m_chatChannel);
}
