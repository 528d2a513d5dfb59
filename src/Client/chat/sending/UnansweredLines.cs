using Protomsg;
using static Protomsg.ChatContentType;

namespace Client;

/// <summary>What the server has not answered yet, in order. A line that comes to nothing stays in its talk, with the reason.</summary>
internal sealed class UnansweredLines(RefusedLines refused)
{
    private const int LinkLostText = 750006;

    private readonly Queue<(ChatContact? Contact, string? Text)> m_lines = [];

    public void Add(ChatContact? contact, string text, ChatContentType type) => m_lines.Enqueue((contact, type switch
    {
        KChatInfoText => text,
        KChatSpecialText => ChatMarkup.AsTyped(text),
        KChatPureEmoticon when int.TryParse(text, out var emoji) => ChatMarkup.GetEmojiStr(emoji),

        // A share is still where the player has taken it from.
        _ => null,
    }));

    public void OnAnswer(ErrorCode code)
    {
        if (Refused(code) & m_lines.TryDequeue(out var line))
            Keep(line, ErrorCodeHelper.TextOf(code));
    }

    public void OnLinkLost()
    {
        while (m_lines.TryDequeue(out var line))
        {
            if (!Keep(line, Text(LinkLostText)))
                Tip.CreateTip(LinkLostText).Show();
        }
    }

    private bool Keep((ChatContact? Contact, string? Text) line, string reason)
    {
        if (line is not ({ } contact, { } text))
            return false;

        refused.Add(contact, reason, text, ServerNow);
        return true;
    }
}
