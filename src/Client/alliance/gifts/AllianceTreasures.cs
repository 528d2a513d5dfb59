/*
 * Keeps the known chests under their ids and, apart from them, a list of those the player can
 * still open. Updates change the chests or the last opened id and rebuild that list.
 * CheckNextExpiredTreasureTime then drops what has run out, starts a timer to do so again, and
 * raises the notes for the list and its count.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's treasures. The player opens them in the order of their ids: the server only keeps the last.</summary>
public sealed class AllianceTreasures
{
    /// <summary>
    /// Sorted by id, which is the order of opening, so the waiting list needs no sorting of its
    /// own.
    /// </summary>
    private readonly SortedDictionary<long, AllianceTreasureInfo> m_treasures = [];
    private List<AllianceTreasureInfo> m_waiting = [];
    /// <summary>
    /// Ids up to this one count as opened or passed over: with 5, 7, 8 and 9 known and 7 opened
    /// last, 8 and 9 still wait.
    /// </summary>
    private long m_recvTreasureIndex;
    private int m_treasureRed;
    private Timer? m_expiryTimer;

    /// <summary>Those that the player can still open; the first is the next.</summary>
    public IReadOnlyList<AllianceTreasureInfo> MTreasures => m_waiting;

    public int TreasureCount => m_waiting.Count;

    public int GetTreasureRed() => m_treasureRed;

    public void UpdateAllianceGiftInfo(IEnumerable<TreasureInfo> treasures)
    {
        m_treasures.Clear();
        foreach (var treasure in treasures)
            AddTreasureBox(treasure);
        ReFilterAllTreasure();
    }

    public void UpdatePlayerGiftInfo(MsgGS2CLGuildGiftRecvInfoNotice notice)
    {
        m_recvTreasureIndex = (long)notice.RecvTreasureId;
        ReFilterAllTreasure();
    }

    public void UpdateAllianceTreasure(MsgGS2CLGuildTreasureUpdateNotice notice)
    {
        if (notice.TreasureInfo == null)
            return;

        AddTreasureBox(notice.TreasureInfo);
        ReFilterAllTreasure();
        Notify(CmdConstant.AllianceTreasureInfoChange);
    }

    public void ReceiveAllianceTreasure(MsgCL2GSGuildTreasureRecvReply reply)
    {
        m_recvTreasureIndex = (long)reply.Id;
        ReFilterAllTreasure();
        Notify(CmdConstant.AllianceTreasureReceive, reply);
    }

    public void Clear()
    {
        m_treasures.Clear();
        (m_waiting, m_recvTreasureIndex, m_treasureRed) = ([], 0, 0);
        m_expiryTimer?.Cancel();
    }

    private void AddTreasureBox(TreasureInfo treasure) => m_treasures.TryAdd((long)treasure.Id, new AllianceTreasureInfo(treasure));

    private void ReFilterAllTreasure()
    {
        m_waiting = [.. m_treasures.Values.Where(treasure => treasure.id > m_recvTreasureIndex && treasure.expireTime > ServerNow)];
        CheckNextExpiredTreasureTime();
    }

    /// <summary>Drops what has expired, now and whenever the next one does.</summary>
    private void CheckNextExpiredTreasureTime()
    {
        var now = ServerNow;
        // Straight after a rebuild there is normally nothing left to drop, so this note comes
        // mainly from the timer.
        var expired = m_waiting.RemoveAll(treasure => treasure.expireTime <= now);
        m_expiryTimer?.Cancel();
        // Min would throw on an empty list. It is needed because the list is ordered by id, and a
        // later chest may expire first.
        if (m_waiting.Count > 0)
            m_expiryTimer = Timer.Start(m_waiting.Min(treasure => treasure.expireTime) - now, CheckNextExpiredTreasureTime);
        if (expired > 0)
            Notify(CmdConstant.AllianceTreasureInfoChange);
        if (m_treasureRed == m_waiting.Count)
            return;

        m_treasureRed = m_waiting.Count;
        Notify(CmdConstant.AllianceTreasureRedPoint);
    }
}
