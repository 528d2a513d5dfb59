using Protomsg;

namespace Client;

/// <summary>What the server has not answered yet, in order. A line that comes to nothing stays in its talk, with the reason.</summary>
internal sealed class UnansweredLines(RefusedLines refused)
{
    private const int LinkLostText = 750006;

    private readonly Queue<Line> m_lines = [];

    public void Add(ChatContact? contact, string text, ChatContentType type) =>
        m_lines.Enqueue(new Line(contact, ChatMarkup.AsTyped(text, type), contact?.lastMsg?.uniqueIndex ?? ChatMsg.NoIndex));

    public void OnAnswer(ErrorCode code)
    {
        if (m_lines.TryDequeue(out var line) && code != 0 && line is { Contact: { } contact, Text: { } text })
            refused.Add(contact, ErrorCodeHelper.TextOf(code), text, ServerNow);
    }

    public void OnLinkLost()
    {
        while (m_lines.TryDequeue(out var line))
        {
            // A share is still where the player has taken it from.
            if (line is { Contact: { } contact, Text: { } text })
                refused.Add(contact, Text(LinkLostText), text, ServerNow, line.SentAfter);
            else
                Tip.CreateTip(LinkLostText).Show();
        }
    }

    /// <param name="Contact">Null if the talk is unknown.</param>
    /// <param name="Text">As typed; null for a share.</param>
    /// <param name="SentAfter">The talk's newest number when it was sent.</param>
    private readonly record struct Line(ChatContact? Contact, string? Text, long SentAfter);
}
