/*
 * Shares the width of one line between name and message. Show measures the name first, gives the
 * label what is left, and then fills it through SetLinkString, which cuts the text to fit. The
 * order matters, because the ellipsis depends on the width.
 */
using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>A line of the chat strip: the sender, and as much of the message as fits behind him.</summary>
public partial class UI_Item_ChatDialog_SubView
{
    private const int AnnouncementText = 750080;
    private const float Gap = 6;

    [GeneratedRegex(@"(@\w+)\n")]
    private static partial Regex MentionAndBreak { get; }

    public void Show(ChatType channel, ChatMsg message)
    {
        var (name, label, text) = (m_lbl_name_LanguageText, m_lbl_linkMes_LinkImageText, message.GetMsg());
        // The arms are tried in order: a message without text gets no name, whatever its type.
        name.text = message.msgType switch
        {
            _ when text == null => "",
            EnumMsgType.Notice => "",
            EnumMsgType.Announcement => Text(AnnouncementText),
            _ => UIHelper.GetChatPlayerName(channel, message.contactInfo, withColon: true) ?? "",
        };
        // A name 80 wide takes 86 with the gap; an empty one takes 0 and leaves the message the
        // whole line.
        name.RectTransform.Width = name.text == "" ? 0 : name.PreferredWidth + Gap;
        label.RectTransform.Width = m_root_RectTransform.Width - name.RectTransform.Width;
        label.EnableClick(message.msgType == EnumMsgType.Share);
        if (message.msgType == EnumMsgType.Share)
        {
            SetLinkString($"<href=share>{text}</href>", () => ChatShares.Follow(message));

            // Beside the link a tap opens the chat, as on any line.
            label.RectTransform.Width = Math.Min(label.RectTransform.Width, label.PreferredWidth);
        }
        else if (message.msgType == EnumMsgType.Emoji)
            SetLinkString(text);
        else
            SetLinkString(ClientUtils.ClearLinkImageRichText(MentionAndBreak.Replace(text ?? "", "$1 ", 1))!.ReplaceLineEndings(" "));
    }

    public void SetLinkString(string? text, Action? clicked = null)
    {
        UIHelper.SetTextWithEllipsis(m_lbl_linkMes_LinkImageText, text, isRich: true);
        // The line is filled again for other messages, so the old listener must go, or a tap would
        // also run the action of an earlier one.
        m_lbl_linkMes_LinkImageText.onHrefClick.RemoveAllListeners();
        m_lbl_linkMes_LinkImageText.onHrefClick.AddListener(_ => clicked?.Invoke());
    }
}
