/*
 * Keeps the alliance's boxes and the player's receipts in two maps under the gift's id, and
 * derives from them the two visible lists, the waiting counts and a timer for the next expiry.
 * Messages that can change what is visible lead to a new filtering, while opening a gift only
 * needs a new count. Both ways end in CheckNextExpiredGiftTime, which raises the red point note
 * when a count has changed. Boxes and receipts may come in either order, as each update filters
 * with what is there.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's gifts, which of them the player has opened, and how many still wait for him.</summary>
public sealed class AllianceGifts
{
    /// <summary>
    /// Keeps the order of arrival, which ReFilterAllGiftBox reads backwards. The lists are newest
    /// first only as long as older gifts are added before newer ones.
    /// </summary>
    private readonly OrderedDictionary<long, AllianceGiftInfo> m_gifts = [];
    private readonly Dictionary<long, GiftRecvData> m_recvgifts = [];
    private readonly List<AllianceGiftInfo> m_giftCommons = [];
    private readonly List<AllianceGiftInfo> m_giftUnCommons = [];
    private long m_lastDeleteTime;
    private (int Common, int UnCommon) m_red;
    private Timer? m_expiryTimer;

    /// <summary>Newest first. Expired gifts stay until the player removes them.</summary>
    public IReadOnlyList<AllianceGiftInfo> MGiftCommons => m_giftCommons;

    /// <inheritdoc cref="MGiftCommons"/>
    public IReadOnlyList<AllianceGiftInfo> MGiftUnCommons => m_giftUnCommons;

    public bool HasGetGift(long id) => m_recvgifts.ContainsKey(id);

    public GiftRecvData? GetRecvData(long id) => m_recvgifts.GetValueOrDefault(id);

    public int GetGiftRedCommon() => m_red.Common;

    public int GetGiftRedUnCommon() => m_red.UnCommon;

    public int GetGiftRed() => m_red.Common + m_red.UnCommon;

    public void UpdateAllianceGiftInfo(IEnumerable<GuildGiftInfo> gifts)
    {
        m_gifts.Clear();
        foreach (var gift in gifts)
            AddGiftBox(gift);
        ReFilterAllGiftBox();
    }

    public void UpdatePlayerGiftInfo(MsgGS2CLGuildGiftRecvInfoNotice notice)
    {
        m_recvgifts.Clear();
        foreach (var opened in notice.RecvData)
            m_recvgifts.TryAdd((long)opened.Id, opened);
        m_lastDeleteTime = (long)notice.DeleteOptTime;
        ReFilterAllGiftBox();
    }

    public void UpdateAllianceGiftBox(MsgGS2CLGuildGiftUpdateNotice notice)
    {
        if (notice.GiftInfo == null)
            return;

        AddGiftBox(notice.GiftInfo);
        ReFilterAllGiftBox();
        Notify(CmdConstant.AllianceGiftInfoChange);
    }

    public void RemoveAllianceGiftBox(MsgGS2CLGuildGiftRemoveNotice notice)
    {
        m_recvgifts.Remove((long)notice.Id);
        // A hidden gift is in neither list, so its removal changes no count and needs no note.
        if (!m_gifts.Remove((long)notice.Id, out var gift) || gift.isDelete)
            return;

        ListOf(gift).Remove(gift);
        CheckNextExpiredGiftTime();
        Notify(CmdConstant.AllianceGiftInfoChange);
    }

    public void ReceiveAllianceGift(MsgCL2GSGuildGiftRecvReply reply)
    {
        // HasGetGift goes by the presence of an entry, so a reply without data still gets one. Its
        // time of receipt lets a later removal hide the gift.
        m_recvgifts[(long)reply.Id] = reply.RecvData ?? new GiftRecvData { Id = reply.Id, RecvTime = (ulong)ServerNow };
        CheckNextExpiredGiftTime();
        Notify(CmdConstant.AllianceGiftReceive, reply);
    }

    public void OneKeyReceiveAllianceGift(MsgCL2GSGuildGiftOneKeyRecvReply reply)
    {
        foreach (var opened in reply.RecvData)
            m_recvgifts[(long)opened.Id] = opened;
        CheckNextExpiredGiftTime();
        Notify(CmdConstant.OneKeyAllianceGiftReceive, reply);
    }

    public void DeleteAllianceGiftBox(MsgCL2GSGuildGiftRemoveReply reply)
    {
        m_lastDeleteTime = (long)reply.DeleteOptTime;
        ReFilterAllGiftBox();
        Notify(CmdConstant.AllianceGiftInfoChange);
    }

    public void CleanGifts()
    {
        m_gifts.Clear();
        m_recvgifts.Clear();
        m_giftCommons.Clear();
        m_giftUnCommons.Clear();
        (m_lastDeleteTime, m_red) = (0, default);
        m_expiryTimer?.Cancel();
    }

    /// <summary>
    /// A repeated id keeps the first box and its place in the order.
    /// </summary>
    private void AddGiftBox(GuildGiftInfo gift) => m_gifts.TryAdd((long)gift.Id, new AllianceGiftInfo(gift));

    private List<AllianceGiftInfo> ListOf(AllianceGiftInfo gift) =>
        gift.type == GuildGiftType.KGuildGiftCommon ? m_giftCommons : m_giftUnCommons;

    /// <summary>
    /// Zero means that nothing was ever removed. After a removal at 500, a gift that expired at 400
    /// is hidden, and so is one opened at 450. One opened at 600 stays if it expires after 500, and
    /// so does an unopened one, because a comparison with a missing receipt is false.
    /// </summary>
    private bool IsDeleted(AllianceGiftInfo gift) =>
        m_lastDeleteTime > 0 && (m_lastDeleteTime >= gift.expireTime || m_lastDeleteTime >= (long?)GetRecvData(gift.id)?.RecvTime);

    private void ReFilterAllGiftBox()
    {
        m_giftCommons.Clear();
        m_giftUnCommons.Clear();
        foreach (var gift in m_gifts.Values.Reverse())
        {
            gift.isDelete = IsDeleted(gift);
            if (!gift.isDelete)
                ListOf(gift).Add(gift);
        }

        CheckNextExpiredGiftTime();
    }

    /// <summary>Counts the gifts anew now, and again whenever one expires.</summary>
    private void CheckNextExpiredGiftTime()
    {
        var now = ServerNow;
        // Min over nullable values gives null for an empty sequence, and then no timer starts.
        // With now at 100 and expiries at 90, 130 and 160, it runs for 30 seconds and then finds
        // 160 as the next.
        var nextExpiry = m_giftCommons.Concat(m_giftUnCommons).Where(gift => gift.expireTime > now).Min(gift => (long?)gift.expireTime);
        // Cancelled before the check for null, so that no earlier timer outlives the gifts it was
        // started for.
        m_expiryTimer?.Cancel();
        if (nextExpiry != null)
            m_expiryTimer = Timer.Start(nextExpiry.Value - now, CheckNextExpiredGiftTime);

        var before = m_red;
        m_red = (m_giftCommons.Count(IsWaiting), m_giftUnCommons.Count(IsWaiting));
        if (m_red != before)
            Notify(CmdConstant.AllianceGiftRedPoint);

        bool IsWaiting(AllianceGiftInfo gift) => gift.expireTime > now && !HasGetGift(gift.id);
    }
}
