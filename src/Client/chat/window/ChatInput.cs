using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>What the player is writing, with its mentions, and the checks before it is sent.</summary>
internal sealed class ChatInput
{
    private const int LevelText = 750001, PrivateLevelText = 750002, RepeatedText = 750004;
    private const int Sticker = 2, MostRepeats = 3;
    private const char NoBreakSpace = '\u00a0';

    private readonly InputFieldEx m_field;
    private readonly Action m_sending;

    /// <summary>The players who are mentioned, by name.</summary>
    private readonly Dictionary<string, long> m_specialTextInfo = [];

    private ChatContact? m_contact;
    private bool m_isDeselectInput;

    /// <param name="view">The window.</param>
    /// <param name="clicked">Runs when the player turns to the field.</param>
    /// <param name="sending">Runs before a line appears.</param>
    public ChatInput(UI_Win_ChatView view, Action clicked, Action sending)
    {
        (m_field, m_sending) = (view.m_ipt_chat_InputFieldEx, sending);
        m_field.characterLimit = Data.Config.channelWordLimit;
        m_field.marksAllAtFirst = false;
        m_field.onValidateInput = static (_, _, typed) => typed == ' ' ? NoBreakSpace : typed;
        m_field.InitSpecialChar("@", _ => m_isDeselectInput = m_contact is { channelType: ChatType.KChatGuild, Config.IsChatOpen: 1 });
        m_field.onValueChanged.AddListener(_ => CheckSpecialText(Typed));

        var press = m_field.Object.GetOrAdd<UIClickListener>();
        (press.AutoPlaySound, press.onPointerClick) = (false, _ => clicked());
        view.m_btn_send.OnOrder(OnPressSendBtn);
    }

    /// <summary>The field keeps emoji as single characters.</summary>
    private string Typed => EmojiMap.InvTranslate(m_field.text);

    /// <summary>Turns to a conversation, with what the player has begun to write there.</summary>
    public void Begin(ChatContact contact)
    {
        if (contact == m_contact)
            return;

        KeepDraft();
        m_contact = contact;
        m_specialTextInfo.Clear();
        foreach (var (name, playerId) in contact.Draft.Mentions)
            m_specialTextInfo[name] = playerId;
        m_field.text = contact.Draft.Text;

        // An emoji goes to the end of what was written, too.
        m_field.caretPosition = m_field.GetTextLength();
        m_field.CheckCarePos();
    }

    /// <summary>The window can close while the player writes: another one that opens by itself takes its place.</summary>
    public void KeepDraft() => m_contact?.Draft = new(m_field.text, [.. m_specialTextInfo]);

    /// <summary>At the end of the frame in which "@" was typed: the field is busy with its keys until then.</summary>
    public void OfferMembers()
    {
        if (!m_isDeselectInput)
            return;

        m_isDeselectInput = false;
        m_field.DeactivateInputField();
        UI.s_chatGroup.Show(new ChatGroupData
        {
            GroupMembers = ChatDetails.GetChatGroupMember().FindAll(member => member.rid != Proxy<PlayerProxy>().Rid),
            ClickCallback = member => Mention(member.name, member.rid, member.name),
        });
    }

    public void OnLongClickPlayerHead(ContactInfo player)
    {
        if (m_contact?.Config?.IsHeadOpen is > 0 && player.name is { } name)
            Mention(name, player.rid, ChatMarkup.GetAtDisplayStrWithoutRichText(name));
    }

    public void OnClickEmojiItem(ChatEmojiDefine emoji)
    {
        if (emoji.type != Sticker)
        {
            Insert(ChatMarkup.GetEmojiDisplayStr(emoji.ID)!);
            return;
        }

        SendMsg($"{emoji.ID}", ChatContentType.KChatPureEmoticon);
        m_field.ResumeInputField(m_field.GetLastCarePos());
    }

    private void Mention(string name, long playerId, string typed)
    {
        m_specialTextInfo[WithFieldSpaces(name)] = playerId;
        Insert(WithFieldSpaces($"{typed} "));
    }

    private void Insert(string piece)
    {
        var (caret, before) = (m_field.GetLastCarePos(), m_field.text);
        m_field.text = before.Insert(caret, piece);
        m_field.ResumeInputField(caret + m_field.text.Length - before.Length);
    }

    /// <summary>Forgets the mentions that have been deleted from the text.</summary>
    private void CheckSpecialText(string text)
    {
        foreach (var name in m_specialTextInfo.Keys.Where(name => !text.Contains(ChatMarkup.GetAtDisplayStrWithoutRichText(name))))
            m_specialTextInfo.Remove(name);
    }

    private void OnPressSendBtn()
    {
        SendMsg(Typed, m_specialTextInfo.Count > 0 ? ChatContentType.KChatSpecialText : ChatContentType.KChatInfoText);
        m_field.ResumeInputField(m_field.GetTextLength());
    }

    private void SendMsg(string text, ChatContentType type)
    {
        var chat = Proxy<ChatProxy>();
        if (m_contact is not { Config: { } row } contact || string.IsNullOrWhiteSpace(text)
            || !chat.CheckCanSendMsg(contact, ref text, checkLevel: false))
            return;

        var isTooLow = Proxy<PlayerProxy>().Level < row.lvLimit;
        if (isTooLow && contact.channelType != ChatType.KChatPrivate)
        {
            Tip.CreateTip(Text(LevelText, row.lvLimit), Tip.TipStyle.Middle).Show();
            return;
        }

        m_sending();
        if (isTooLow)
            chat.BeginPause(contact.channelType);

        if (isTooLow || IsRepeated(contact, text))
            chat.SaveLocalErrorMsg(contact, isTooLow ? Text(PrivateLevelText, row.lvLimit) : Text(RepeatedText), text, ServerNow);
        else
            chat.SendMsg(contact.rid, type == ChatContentType.KChatSpecialText
                ? GetSpecialTextForServer(text) : text, type, contact.channelType);

        if (type != ChatContentType.KChatPureEmoticon)
            m_field.text = "";
    }

    /// <summary>As the field keeps what is typed; a name that was written otherwise would not be found in it.</summary>
    private static string WithFieldSpaces(string text) => text.Replace(' ', NoBreakSpace);

    private static bool IsRepeated(ChatContact contact, string text) =>
        contact.ChatMsgList.ChatMsg.Where(line => line.rid == Proxy<PlayerProxy>().Rid).TakeLast(MostRepeats)
            .Count(line => line.GetMsg() == ChatMsg.Plain(text)) == MostRepeats;

    // In one pass, the longest name first: one name may begin with another.
    private string GetSpecialTextForServer(string text) => Regex.Replace(text,
        $"@({string.Join('|', m_specialTextInfo.Keys.OrderByDescending(name => name.Length).Select(Regex.Escape))})",
        found => ChatMarkup.GetAtStr(found.Groups[1].Value, m_specialTextInfo[found.Groups[1].Value]));
}
