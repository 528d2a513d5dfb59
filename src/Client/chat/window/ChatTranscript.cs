/*
 * Feeds the list view with the lines of one conversation, where index 0 is the newest and the last
 * index the oldest. Begin resets everything for a contact; Refresh takes a new snapshot of its
 * lines and decides whether to jump to the bottom or to hold the reader's place. The list then
 * calls back for the template, the height and the content of a row. Heights are guessed until a
 * row has been filled, then remembered by message, so that they survive the shift of indices when
 * lines are added.
 */
using Engine.UI;

namespace Client;

/// <summary>The lines of the open conversation, the newest at the bottom. Coming to the oldest asks for the page before it.</summary>
internal sealed class ChatTranscript
{
    /// <summary>Taken for a line that has not been on screen yet.</summary>
    private const float UsualHeight = 90, NoticeHeight = 36;

    private readonly UI_Win_ChatView m_view;
    private readonly ListView.FuncTab m_rows;
    private readonly ChatLineActions m_actions;
    private readonly ChatTranslations m_translations;
    private readonly Dictionary<ChatMsg, float> m_heights = [];
    private ChatContact m_contact = null!;
    private ChatMsg[] m_lines = [];
    /// <summary>
    /// Holds for one Refresh, which clears it.
    /// </summary>
    private bool m_moveDownAfterReciveMsg;

    public ChatTranscript(UI_Win_ChatView view, Action<ContactInfo> showPlayer, Action<ContactInfo> mention)
    {
        m_view = view;
        // The list may be gone by the time this callback runs, hence OrNull.
        m_translations = new ChatTranslations(() => view.m_sv_chat_ListView.OrNull()?.ForceRefresh());
        m_actions = new ChatLineActions(m_translations, showPlayer, mention, ShowPopMenu, OnClickShareMsg);
        m_rows = new ListView.FuncTab { ItemEnter = InitChatListItem, GetItemPrefabName = TemplateOf, GetItemSize = HeightOf };
        view.m_UI_Pop_ChatOther_GameButton.OnClick(ClosePopMenu);
    }

    private ListView List => m_view.m_sv_chat_ListView;

    /// <summary>Today's by the clock, this week's with their day, older ones with their date.</summary>
    public static string ConvetToTimeString(long timeStamp)
    {
        const int Today = 300089, WithDay = 750083, Yesterday = 750084;
        var (time, today) = (DateTime.UnixEpoch.AddSeconds(timeStamp), DateTime.UnixEpoch.AddSeconds(ServerNow).Date);
        var (hour, minute) = ($"{time.Hour:00}", $"{time.Minute:00}");
        // Whole dates are compared, not hours: at 00:10 a line from 23:50 is 20 minutes old and
        // still counts as yesterday's. A time ahead of the server's day gives a negative number
        // and is shown as today's. Six days back still has a weekday; seven would repeat today's,
        // so the date takes over.
        return (today - time.Date).Days switch
        {
            <= 0 => Text(Today, hour, minute),
            1 => Text(WithDay, Text(Yesterday), hour, minute),
            < 7 => Text(WithDay, ClientUtils.GetTitleWeekName((int)time.DayOfWeek), hour, minute),
            _ => Dates.DayAndTime(time),
        };
    }

    /// <summary>
    /// Emptying m_lines makes Refresh find no former newest line, so a conversation opens at the
    /// bottom.
    /// </summary>
    public void Begin(ChatContact contact)
    {
        (m_contact, m_lines) = (contact, []);
        m_heights.Clear();
        m_translations.Clear();
        ClosePopMenu();
        if (!contact.IsReceivedMsg())
            Proxy<ChatProxy>().CheckContactMsgAllReceive(contact);
        Refresh();
    }

    /// <summary>The player's own line is shown wherever they have scrolled to.</summary>
    public void FollowNextMessage() => m_moveDownAfterReciveMsg = true;

    public void Refresh()
    {
        var newest = m_lines.FirstOrDefault();
        // Follows if the player has just sent a line, if nothing was shown before, or if the
        // newest row is on screen. A missing row 0 counts as on screen, since null differs from
        // false.
        var follows = m_moveDownAfterReciveMsg || newest == null || List.GetItemByIndex(0)?.HasGameObject() != false;
        var place = follows ? 0 : List.GetContainerPos();
        (m_lines, m_moveDownAfterReciveMsg) = ([.. m_contact.ChatMsgList.ChatMsgWithTime], false);
        // Drops heights of lines that are no longer listed: with 50 lines, the 101st entry empties
        // the cache, and rows are measured again as they appear.
        if (m_heights.Count > 2 * m_lines.Length)
            m_heights.Clear();

        // Older pages come at the far end and move nothing; new lines would push away what the player is reading.
        var added = Math.Max(0, Array.IndexOf(m_lines, newest));
        if (follows && (added > 0 || newest == null))
        {
            m_contact.SetRead();
            m_view.m_sv_chat_ScrollRect.StopMovement();
            List.Fill(m_lines.Length, m_rows, rewind: true);
            return;
        }

        List.Fill(m_lines.Length, m_rows);
        // Filling may move the content, so the old position is restored first. It is then shifted
        // by the start of the former newest line, which is the room the new lines take, and the
        // text being read stays in view.
        if (added > 0 && List.GetItemByIndex(added) is { } former)
        {
            List.SetContainerPos(place);
            List.Shift(-former.startPos);
        }
    }

    private static void OnClickShareMsg(ChatMsg message)
    {
        // A place closes the chat to uncover the map, once the camera is on its way. A report
        // opens its own window and leaves the chat open.
        if (ChatShares.Follow(message) && message.GetData() is ChatShareData { Type: EnumChatShareType.Position })
            UI.s_chat.Close();
    }

    private string TemplateOf(ListView.ListItem item) => m_lines[item.index] switch
    {
        { msgType: EnumMsgType.Time or EnumMsgType.Notice } => UI_Item_ChatTime_SubView.VIEW_NAME,
        { msgType: EnumMsgType.Announcement } => UI_Item_ChatGMPlacard_SubView.VIEW_NAME,
        var line => line.rid == Proxy<PlayerProxy>().Rid ? UI_Item_ChatSelf_SubView.VIEW_NAME : UI_Item_ChatOther_SubView.VIEW_NAME,
    };

    /// <summary>
    /// Times and notices have a fixed height and never enter m_heights; InitChatListItem returns
    /// before measuring them.
    /// </summary>
    private float HeightOf(ListView.ListItem item) => m_lines[item.index] is { msgType: not (EnumMsgType.Time or EnumMsgType.Notice) } line
        ? m_heights.GetValueOrDefault(line, UsualHeight)
        : NoticeHeight;

    private void InitChatListItem(ListView.ListItem item)
    {
        var (line, row) = (m_lines[item.index], item.go!);
        m_contact.SetRead(line);
        // The last index is the oldest line, so filling its row is the sign that the reader has
        // reached the end of what is loaded.
        if (item.index == m_lines.Length - 1)
            Proxy<ChatProxy>().CheckContactMsgAllReceive(m_contact);

        if (line.msgType is EnumMsgType.Time or EnumMsgType.Notice)
        {
            row.ViewAs<UI_Item_ChatTime_SubView>()
                .SetMsg(line.msgType == EnumMsgType.Time ? ConvetToTimeString(line.timeStamp) : line.GetMsg());
            return;
        }

        // The player's own rows are filled through the ChatOther view too, although TemplateOf
        // gives them another prefab.
        var height = m_heights[line] = line.msgType == EnumMsgType.Announcement
            ? row.ViewAs<UI_Item_ChatGMPlacard_SubView>().SetInfo(line)
            : row.ViewAs<UI_Item_ChatOther_SubView>().SetInfo(m_contact.channelType, line, m_actions);
        row.Rect()!.Size = row.Rect()!.Size with { Y = height };
        // Tells the list when its guess was wrong, for example 90 assumed and 120 measured, so
        // that the rows after this one move. An equal height causes no new layout.
        if (height != item.Length)
            List.UpdateItemSize(item.index, height);
    }

    private void ShowPopMenu(ChatMsg message, RectTransform bubble)
    {
        if (!m_translations.IsOffered)
            return;

        var (menu, button) = (m_view.m_UI_Pop_ChatOther_GameButton, m_view.m_btn_translate_GameButton);
        // The bubble's bounds are taken in the menu's own space, where the button is placed: a
        // bubble from X 100 to 300 puts it at 200, on the edge at Min.Y.
        var bounds = bubble.BoundsIn(menu.Object.Rect()!);
        menu.SetVisible(true);
        button.Object.LocalPosition = new Vector3((bounds.Min.X + bounds.Max.X) / 2, bounds.Min.Y, 0);
        button.OnClick(() =>
        {
            ClosePopMenu();
            m_translations.Translate(message);
        });
    }

    private void ClosePopMenu() => m_view.m_UI_Pop_ChatOther_GameButton.SetVisible(false);
}
