using Protomsg;

namespace Client;

/// <summary>Asks the server for a sign of life, and gives up a link that stays silent.</summary>
internal sealed class KeepAlive(ProtobufAp link)
{
    private const int Pace = 5;
    private const int Patience = 3 * Pace;

    private Timer? m_timer;

    /// <summary>A timestamp of the clock, as the next one.</summary>
    private long m_sentAt;

    /// <summary>Null while the time-out is suspended.</summary>
    private long? m_heardAt;

    /// <summary>Sends a keep-alive at once, keeps sending, and starts the time-out anew. Does nothing without a link.</summary>
    public void Start()
    {
        if (!link.IsLinked)
            return;

        Ask();
        if (m_timer is not { IsDone: false })
            m_timer = Timer.Start(1, Update, looped: true, realTime: true);
        m_heardAt = Time.Clock.GetTimestamp();
    }

    /// <summary>Suspends the time-out until the next reply or <see cref="Start"/>.</summary>
    public void Suspend() => m_heardAt = null;

    public void Ask()
    {
        m_sentAt = Time.Clock.GetTimestamp();
        link.SendMessage(new MsgCL2GSKeepLiveRequest { ClientTime = ServerTimeModule.Instance.GetTicks() });
    }

    public void OnReply()
    {
        m_heardAt = Time.Clock.GetTimestamp();
        Log.Info($"收到心跳包，时间：{Time.RealNow}");
    }

    public void Stop()
    {
        m_timer?.Cancel();
        m_timer = null;
        m_heardAt = null;
    }

    private static double SecondsSince(long timestamp) => Time.Clock.GetElapsedTime(timestamp).TotalSeconds;

    private void Update()
    {
        if (SecondsSince(m_sentAt) >= Pace)
        {
            // When the game itself has stood still, the server has not been silent: it has yet to be asked.
            Ask();
            return;
        }

        if (m_heardAt is not { } last || SecondsSince(last) <= Patience)
            return;

        var silence = SecondsSince(last);
        Log.Info($"dont receive heart msg response, disconnect {Time.RealNow - silence} {silence} {Patience}");
        link.GiveUp();
    }
}
