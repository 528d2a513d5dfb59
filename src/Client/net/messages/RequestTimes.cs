using Protocol;

namespace Client;

/// <summary>Pairs replies with the requests of their kind, in the order of sending, to tell how long each took.</summary>
internal sealed class RequestTimes
{
    /// <summary>Some requests are never answered.</summary>
    private const int MostOfKind = 256;

    /// <summary>When each request was sent, by its id.</summary>
    private readonly Dictionary<int, Queue<double>> m_sent = [];

    public void Clear() => m_sent.Clear();

    public void Add(int id)
    {
        if (!m_sent.TryGetValue(id, out var waiting))
            m_sent[id] = waiting = new Queue<double>();
        if (waiting.Count == MostOfKind)
            waiting.Dequeue();
        waiting.Enqueue(Time.RealNow);
    }

    /// <returns>Seconds, or -1 for a message that nobody asked for.</returns>
    public float TakeSecondsOf(int replyId)
    {
        var requestId = ProtobufFactory.Instance.GetMessageRequestId(replyId);
        if (!m_sent.TryGetValue(requestId, out var waiting) || !waiting.TryDequeue(out var sentAt))
            return -1;
        return (float)(Time.RealNow - sentAt);
    }
}
