using Protomsg;

namespace Client;

// Asks the server for a sign of life, and gives up a link that stays silent.
public sealed partial class ProtobufAp
{
    private const int m_sendHeartInternal = 5;
    private const int HeartTimeout = 3 * m_sendHeartInternal;

    private Timer? m_sendHeartTimer;

    // Timestamps of the clock.
    private long m_lastHeartSendTime;

    // Null while the time-out is suspended.
    private long? m_lastHeartRecvTime;

    /// <summary>Sends a keep-alive at once, keeps sending, and starts the time-out anew. Does nothing without a link.</summary>
    public void SetHeartSend()
    {
        if (!m_isLinked)
            return;

        SendHeart();
        if (m_sendHeartTimer is not { IsDone: false })
            m_sendHeartTimer = Timer.Start(1, UpdateHeart, looped: true, realTime: true);
        m_lastHeartRecvTime = Time.Clock.GetTimestamp();
    }

    /// <summary>Suspends the time-out until the next reply or <see cref="SetHeartSend"/>.</summary>
    public void ResetHeartRecvTime() => m_lastHeartRecvTime = null;

    public void SendHeart()
    {
        m_lastHeartSendTime = Time.Clock.GetTimestamp();
        SendMessage(new MsgCL2GSKeepLiveRequest { ClientTime = ServerTimeModule.Instance.GetTicks() });
    }

    private static double SecondsSince(long timestamp) => Time.Clock.GetElapsedTime(timestamp).TotalSeconds;

    private void UpdateHeart()
    {
        if (SecondsSince(m_lastHeartSendTime) >= m_sendHeartInternal)
            SendHeart();
        if (m_lastHeartRecvTime is not { } last || SecondsSince(last) <= HeartTimeout)
            return;

        var silence = SecondsSince(last);
        CoreUtils.logService.Info("dont receive heart msg response, disconnect {0} {1} {2}", Time.RealNow - silence, silence, HeartTimeout);
        Close();
        OnNetEvent(NetEvent.DisconnectedComplete, 0);
    }

    private void OnReveiveHeartMsg()
    {
        m_lastHeartRecvTime = Time.Clock.GetTimestamp();
        CoreUtils.logService.Info("收到心跳包，时间：{0}", Time.RealNow);
    }

    private void StopHeart()
    {
        m_sendHeartTimer?.Cancel();
        m_sendHeartTimer = null;
        m_lastHeartRecvTime = null;
    }
}
