using Protomsg;

namespace Client;

/// <summary>The player's share of what the alliance's resource points yield, and the red point that lights when it stops growing.</summary>
public sealed class AllianceResourceShare
{
    private readonly Dictionary<CurrencyType, long> m_share = [];
    private bool m_isFull;
    private Timer? m_timer;

    /// <summary>When the player last collected, in server seconds.</summary>
    public long LastGuildResReceiveTime { get; private set; }

    public IReadOnlyDictionary<CurrencyType, long> GetPersonRes() => m_share;

    public int GetRedPointRss() => m_isFull ? 1 : 0;

    public void Update(MsgGS2CLGuildBuildingListReply reply)
    {
        m_share.Clear();
        foreach (var award in reply.ResourceAward)
            m_share[award.Type] = award.Value;
        LastGuildResReceiveTime = reply.GetResourceDotTime;
        CheckResRedPoint();
    }

    /// <summary>The player has collected.</summary>
    public void ResetGuildPersonRes()
    {
        m_share.Clear();
        LastGuildResReceiveTime = ServerNow;
        Notify(CmdConstant.GetGuildResourceDotAwardReply);
        CheckResRedPoint();
    }

    public void CheckResRedPoint()
    {
        var left = LastGuildResReceiveTime + Data.Config.allianceResourcePersonTime * TimeSpan.SecondsPerHour - ServerNow;
        m_isFull = left <= 0 && RS.GuildCurrencyIDs.Any(currency => m_share.GetValueOrDefault(currency) > 0);
        m_timer?.Cancel();
        if (left > 0)
            m_timer = Timer.Start(left, CheckResRedPoint);
        Notify(CmdConstant.AllianceRssRedPoint);
    }

    public void Clear()
    {
        m_share.Clear();
        (LastGuildResReceiveTime, m_isFull) = (0, false);
        m_timer?.Cancel();
    }
}
