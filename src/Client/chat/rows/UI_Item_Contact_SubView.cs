using Engine.UI;

namespace Client;

/// <summary>One private talk in the list. A swipe to the right uncovers its buttons.</summary>
public partial class UI_Item_Contact_SubView
{
    private const int MentionedText = 750091, ShareText = 730138, PinText = 1981012, UnpinText = 1981013;
    private const float PanelWidth = 190;

    private Vector2? m_mousePos;

    /// <summary>What is muted shows a dot in place of its number.</summary>
    public static void ShowUnread(UI_Common_Redpoint_SubView badge, int count, int countWithMuted)
    {
        if (count > 0)
            badge.ShowRedPoint(count);
        else
            badge.ShowSmallRedPoint(countWithMuted);
    }

    public void SetInfo(ChatContact talk, bool isOpen)
    {
        var (partner, prefix) = (Proxy<ChatProxy>().GetContactInfo(talk.rid), talk.IsAt() ? Text(MentionedText) : "");
        m_pl_filter.AnchoredPosition = new Vector2(isOpen ? PanelWidth : 0, 0);
        m_btn_top_GameButton.Object.Parent!.SetActive(isOpen);
        m_UI_Model_PlayerHead.LoadPlayerIcon2(partner?.headID);
        m_lbl_name_LanguageText.text = partner?.name ?? "";
        m_lbl_time_LanguageText.text = ChatTranscript.ConvetToTimeString(talk.lastMsg!.timeStamp);
        m_lbl_top_LanguageText.Set(talk.isTop < 0 ? UnpinText : PinText);
        m_img_pinned_PolygonImage.SetVisible(talk.isTop < 0);
        UIHelper.SetTextWithEllipsis(m_lbl_content_LinkImageText,
            prefix + PreviewOf(talk.lastMsg)?.ReplaceLineEndings(" "), isRich: true);
        ShowUnread(m_UI_Common_Redpoint, talk.GetUnreadCount(), talk.GetUnreadCountWithoutNoDisturb());
    }

    /// <param name="list">Gets the drags too, of which it takes the vertical part.</param>
    /// <param name="tapped">Not after a drag.</param>
    /// <param name="swiped">True for a swipe that opens the buttons.</param>
    public void Listen(ScrollRect list, Action tapped, Action<bool> swiped)
    {
        var touch = m_pl_mes_UIEventTrtessiver;
        (touch.onDrag, touch.onScroll, touch.onPointerDown) = (list.OnDrag, list.OnScroll, _ => m_mousePos = null);
        touch.onPointerClick = _ =>
        {
            if (m_mousePos == null)
                tapped();
        };
        touch.onBeginDrag = drag =>
        {
            m_mousePos = drag.Position;
            list.OnBeginDrag(drag);
        };
        touch.onEndDrag = drag =>
        {
            list.OnEndDrag(drag);
            if (drag.Position - m_mousePos is { } way && Math.Abs(way.X) > Math.Max(PanelWidth / 2, Math.Abs(way.Y)))
                swiped(way.X > 0);
        };
    }

    // A share has room for its kind only.
    private static string? PreviewOf(ChatMsg message) => message.GetData() is ChatShareData share
        ? Text(ShareText, Text(Data.Get<ChatShareDefine>((int)share.SubType).l_titleID))
        : ClientUtils.ClearLinkImageRichText(message.GetMsg());
}
