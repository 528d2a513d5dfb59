using SprotoType;

namespace Client;

/// <summary>A row of the board: a message, or how many of a floor's replies are folded away.</summary>
/// <param name="Floor">The message that opened the thread.</param>
/// <param name="Reply">Null for the floor itself and for the fold.</param>
/// <param name="Hidden">Null for a message; 0 for a fold that is open.</param>
public sealed record BoardRow(BoardMessageInfo Floor, BoardMessageInfo? Reply = null, int? Hidden = null)
{
    private static readonly MessageRoleInfo s_nobody = new();

    public BoardMessageInfo Message => Reply ?? Floor;

    public MessageRoleInfo Author => Message.roleInfo ?? s_nobody;

    public string AuthorName => Author.name ?? "";

    public string Content => Message.content ?? "";
}

/// <summary>The messages of an alliance's board. Floors stand newest first, each over its newest replies.</summary>
public sealed class MessageBoard
{
    public const int ShownReplies = 5;

    private readonly Dictionary<long, BoardMessageInfo> m_msgDic = [];
    private readonly HashSet<long> m_unfolded = [];

    public BoardMessageInfo? Find(long messageIndex) => m_msgDic.GetValueOrDefault(messageIndex);

    /// <summary>The message that opened the thread; null while that is not known.</summary>
    public BoardMessageInfo? FloorOf(BoardMessageInfo message) =>
        message.replyMessageIndex < 1 ? message : Find(message.replyMessageIndex) is { } parent ? FloorOf(parent) : null;

    public List<BoardMessageInfo> RepliesTo(BoardMessageInfo floor) =>
        [.. m_msgDic.Values.Where(message => message != floor && FloorOf(message) == floor).OrderByDescending(reply => reply.messageIndex)];

    /// <summary>A message that is known already stays. One that answers itself or a later one is not taken.</summary>
    public void Add(BoardMessageInfo message)
    {
        if (message.replyMessageIndex < message.messageIndex)
            m_msgDic.TryAdd(message.messageIndex, message);
    }

    /// <summary>A floor takes its replies along, and a reply those that answer it stay.</summary>
    public void Remove(long messageIndex)
    {
        if (Find(messageIndex) is not { } message)
            return;

        if (FloorOf(message) is { } floor && floor == message)
            RepliesTo(floor).ForEach(reply => m_msgDic.Remove(reply.messageIndex));
        foreach (var answer in m_msgDic.Values.Where(answer => answer.replyMessageIndex == messageIndex))
            answer.replyMessageIndex = message.replyMessageIndex;
        m_msgDic.Remove(messageIndex);
    }

    /// <summary>Folds the older replies of a floor away, or shows them.</summary>
    public void Toggle(BoardMessageInfo floor)
    {
        if (!m_unfolded.Remove(floor.messageIndex))
            m_unfolded.Add(floor.messageIndex);
    }

    public List<BoardRow> Rows() =>
    [
        .. m_msgDic.Values.Where(message => message.replyMessageIndex < 1).OrderByDescending(floor => floor.messageIndex)
            .SelectMany(RowsOf),
    ];

    private IEnumerable<BoardRow> RowsOf(BoardMessageInfo floor)
    {
        var (replies, isUnfolded) = (RepliesTo(floor), m_unfolded.Contains(floor.messageIndex));
        var shown = replies.Take(isUnfolded ? replies.Count : ShownReplies).Select(reply => new BoardRow(floor, reply));
        IEnumerable<BoardRow> rows = [new(floor), .. shown];
        var hidden = isUnfolded ? 0 : replies.Count - ShownReplies;
        return replies.Count > ShownReplies ? rows.Append(new BoardRow(floor, Hidden: hidden)) : rows;
    }
}
