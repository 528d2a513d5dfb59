using Protomsg;

namespace Client;

/// <summary>The player's share of what the alliance's resource points yield, and the red point that lights when it stops growing.</summary>
public sealed class AllianceResourceShare
{
    private readonly Dictionary<CurrencyType, double> m_share = [];
    private bool m_isFull;
    private Timer? m_timer;

    /// <summary>When the player last collected, in server seconds.</summary>
    public long LastGuildResReceiveTime { get; private set; }

    /// <summary>The share has stopped growing.</summary>
    public bool IsGrownUp => SecondsToGrow <= 0;

    private long SecondsToGrow =>
        LastGuildResReceiveTime + (Data.Config.allianceResourcePersonTime * TimeSpan.SecondsPerHour) - ServerNow;

    public IReadOnlyDictionary<CurrencyType, double> GetPersonRes() => m_share;

    /// <summary>Keeps the shown amounts going between two reports of the server.</summary>
    public void GrowBySecond(IReadOnlyDictionary<int, AllianceResPointInfo> points)
    {
        if (IsGrownUp)
            return;

        foreach (var (index, currency) in RS.GuildCurrencyIDs.Index())
        {
            if (points.GetValueOrDefault(RS.GuildResPointIDs[index]) is not { count: > 0 } held)
                continue;

            var speed = Data.Get<AllianceBuildingTypeDefine>(held.configId).holdPersonSpeed;
            m_share[currency] = m_share.GetValueOrDefault(currency) + ((double)speed * held.count / TimeSpan.SecondsPerHour);
        }
    }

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
        var left = SecondsToGrow;
        m_isFull = left <= 0 && RS.GuildCurrencyIDs.Any(currency => m_share.GetValueOrDefault(currency) >= 1);
        m_timer?.Cancel();
        if (left > 0)
            m_timer = Timer.Start(left, OnGrownUp);
        Notify(CmdConstant.AllianceRssRedPoint);
    }

    /// <summary>How much has grown since the last report, only the server knows.</summary>
    private void OnGrownUp()
    {
        CheckResRedPoint();
        Proxy<AllianceProxy>().SendQueryGuildBuildingList();
    }

    public void Clear()
    {
        m_share.Clear();
        (LastGuildResReceiveTime, m_isFull) = (0, false);
        m_timer?.Cancel();
    }
}
