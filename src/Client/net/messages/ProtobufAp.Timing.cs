using Protocol;

namespace Client;

// Pairs replies with the requests of their kind, in the order of sending, to tell how long each took.
public sealed partial class ProtobufAp
{
    // Some requests are never answered.
    private const int MaxTimedRequests = 256;

    private readonly Dictionary<int, Queue<RequestInfo>> m_reqeustInfos = [];

    /// <summary>The replies to requests that are under way, by their class.</summary>
    public IEnumerable<string> AwaitedReplies =>
        from entry in m_reqeustInfos
        where entry.Value.Count > 0
        let reply = ProtobufFactory.Instance.GetMessageData(entry.Key + 1)
        where reply != null
        select reply.Name;

    private void AddMsgRequest(int id)
    {
        if (!m_reqeustInfos.TryGetValue(id, out var waiting))
            m_reqeustInfos[id] = waiting = new Queue<RequestInfo>();
        if (waiting.Count == MaxTimedRequests)
            waiting.Dequeue();
        waiting.Enqueue(new RequestInfo(Time.RealNow));
    }

    /// <returns>Seconds, or -1 for a message that nobody asked for.</returns>
    private float GetMsgCostTime(int replyId)
    {
        var requestId = ProtobufFactory.Instance.GetMessageRequestId(replyId);
        if (!m_reqeustInfos.TryGetValue(requestId, out var waiting) || !waiting.TryDequeue(out var request))
            return -1;
        return (float)(Time.RealNow - request.RequestTime);
    }

    private readonly record struct RequestInfo(double RequestTime);
}
