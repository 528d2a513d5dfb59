/*
 * Keeps the alliance's open requests for help in memory and answers whether the player may ask for
 * more. A full reply goes through UpdateHelps, which empties everything and refills it; single
 * notices go through HelpsUpdateNotice, which adds, changes or drops one request. Both rely on
 * Add, and removal on Remove, to keep the full list, the list of other players' requests and the
 * marks of what the player has already asked for in step. Changes are announced by notifications,
 * on which the bubbles and the window redraw themselves.
 */
using Protomsg;

namespace Client;

/// <summary>The open requests for help, the player's own and those that he can answer, and his counters of the day.</summary>
public sealed class AllianceHelps
{
    private readonly List<GuildAssistPlayerDetail> m_reqList = [];
    /// <summary>
    /// The part of m_reqList that is not the player's own. Both lists hold the same objects, so a
    /// change to a listed request shows in both.
    /// </summary>
    private readonly List<GuildAssistPlayerDetail> m_reqHelps = [];

    /// <summary>The level that help was asked for, by the index of the building.</summary>
    private readonly Dictionary<long, long> m_reqHelpBuildingDic = [];

    /// <summary>
    /// This flag and the next are true while a request of the player's own for that kind of work is
    /// listed; UpdatePlayerHelpData sets them.
    /// </summary>
    private bool m_isReqTechHelping;
    private bool m_isReqTreateHelping;

    public int DayContributionPoint { get; private set; }

    /// <summary>How often the player has asked for help with healing today.</summary>
    public int CureHelpCount { get; private set; }

    public long CureHelpTime { get; private set; }

    /// <summary>How often the player has helped today.</summary>
    public int HelpCount { get; private set; }

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>
    /// Compares what the help is for and leaves out progress such as the time saved, so a request
    /// still matches after it has been helped. A null never matches, not even another null.
    /// </summary>
    public static bool IsSameHelpItem(GuildAssistItem? a, GuildAssistItem? b) =>
        a != null && b != null && (a.Type, a.Id, a.Level, a.Param) == (b.Type, b.Id, b.Level, b.Param);

    /// <summary>
    /// Hands out the live list, not a copy: later changes show through it.
    /// </summary>
    public IReadOnlyList<GuildAssistPlayerDetail> getHelps() => m_reqList;

    public IReadOnlyList<GuildAssistPlayerDetail> GetHelpsWithoutPlayer() => m_reqHelps;

    public int RedHelp() => m_reqHelps.Count;

    public bool canHelpOhter() => m_reqHelps.Count > 0;

    /// <summary>
    /// Only the exact level asked for blocks a new request. After asking for level 5, a building
    /// can't ask for 5 again but can for 6.
    /// </summary>
    public bool BuildingCanHelp(long buildingIndex, long level) =>
        !m_reqHelpBuildingDic.TryGetValue(buildingIndex, out var asked) || asked != level;

    /// <summary>Research that began before the player joined gets no help.</summary>
    public bool TechCanHelp() => !m_isReqTechHelping
        && Player.GetResearchQueueInfo() is { EndTime: > 0 } research
        && Proxy<AllianceProxy>().GetGuild()?.JoinTime < research.StartTime;

    public bool TreatmentCanHelp() => !m_isReqTreateHelping && CureHelpCount < Data.Config.allianceTreatmentLimit;

    public void OnBuildingRemove(long buildingIndex) => m_reqHelpBuildingDic.Remove(buildingIndex);

    public void UpdateHelps(MsgGS2CLGuildAssistListReply reply)
    {
        // Must come before the refill, because Add appends and would otherwise list each request
        // twice.
        CleanHelp();
        var own = reply.Details ?? new GuildAssistPlayerData();
        (DayContributionPoint, HelpCount) = ((int)own.DayContribution, (int)own.HelpCounts);
        (CureHelpCount, CureHelpTime) = ((int)own.CureHelpCounts, (long)own.CureHelpTime);
        // Own requests arrive without a player, so they are wrapped with his id, by which Add
        // recognises them. They are added before the others, which puts them at the head of the
        // list.
        foreach (var data in own.Data)
            Add(new GuildAssistPlayerDetail { PlayerId = (ulong)Player.Rid, PlayerName = Player.PlayerName, Data = data });
        foreach (var detail in reply.OtherDetails)
            Add(detail);
        Notify(CmdConstant.AllianceHelp);
        Notify(CmdConstant.AllianceHelpRedPointChange);
    }

    /// <summary>One request is new, has been helped, or is over, which a limit of 0 helps tells.</summary>
    public void HelpsUpdateNotice(MsgGS2CLGuildAssistUpdateNotice notice)
    {
        // Skips help that the player himself gave, and notices without an item to match by.
        if ((long)notice.AssistPlayerId == Player.Rid || notice.Detail is not { Data: { Items: not null } data } detail)
            return;

        // The notice carries its own object, so the listed one is found by player and item.
        var listed = m_reqList.Find(other => other.PlayerId == detail.PlayerId && IsSameHelpItem(other.Data?.Items, data.Items));
        // At 10 of 10 helps another player's request is over, but the player's own stays listed
        // until its limit comes as 0.
        var isOver = data.MaxTimes == 0 || (!IsOwn(detail) && data.HelpCounts >= data.MaxTimes);
        if (listed == null && isOver)
            return;

        if (listed == null)
            Add(detail);
        else if (isOver)
            Remove(listed);
        else
            (listed.PlayerName, listed.Data) = (detail.PlayerName, data);

        // Sent after the lists have changed, since listeners read them at once.
        Notify(CmdConstant.AllianceHelp);
        if (IsOwn(detail) && notice.AssistPlayerId != 0)
            Notify(CmdConstant.AllianceOtherHelp, notice);
        Notify(CmdConstant.AllianceHelpRedPointChange);
    }

    public void PlayerAllianceHelpInfoNotice(MsgGS2CLGuildAssistDayContributionNotice notice)
    {
        // The old values are kept to notify only of real changes: the cure count affects the
        // healing bubbles, the contribution the window's bar.
        var (meritBefore, curesBefore) = (DayContributionPoint, CureHelpCount);
        (DayContributionPoint, HelpCount) = ((int)notice.DayContribution, (int)notice.HelpCounts);
        (CureHelpCount, CureHelpTime) = ((int)notice.CureHelpCounts, (long)notice.CureHelpTime);
        if (CureHelpCount != curesBefore)
            Notify(CmdConstant.AllianceCureHelpTimeChange);
        if (DayContributionPoint != meritBefore)
            Notify(CmdConstant.AllianceHelp);
    }

    /// <summary>Marks one of the player's own requests as open or closed.</summary>
    public void UpdatePlayerHelpData(bool isAdd, GuildAssistData data)
    {
        // Null items or another type match no case and change nothing. For buildings the guarded
        // case must stay first, as the second takes what it leaves, which is removal.
        switch (data.Items)
        {
            case { Type: AssistType.KAssistTypeCure }:
                m_isReqTreateHelping = isAdd;
                break;
            case { Type: AssistType.KAssistTypeScience }:
                m_isReqTechHelping = isAdd;
                break;
            case { Type: AssistType.KAssistTypeBuilding } item when isAdd:
                m_reqHelpBuildingDic[item.Id] = item.Level;
                break;
            case { Type: AssistType.KAssistTypeBuilding } item:
                m_reqHelpBuildingDic.Remove(item.Id);
                break;
        }
    }

    /// <summary>The player has helped everyone.</summary>
    public void HelpsRemoveAll()
    {
        // Own requests stay, for others may still help them. AllianceHelp is not sent here: the
        // mediator hides its bubble itself and the window closes on the same reply.
        m_reqList.RemoveAll(detail => !IsOwn(detail));
        m_reqHelps.Clear();
        Notify(CmdConstant.AllianceHelpRedPointChange);
    }

    /// <summary>
    /// Sends no notification, so a caller that wants the views to follow must send one.
    /// </summary>
    public void CleanHelp()
    {
        m_reqList.Clear();
        m_reqHelps.Clear();
        m_reqHelpBuildingDic.Clear();
        m_isReqTechHelping = m_isReqTreateHelping = false;
        CureHelpTime = DayContributionPoint = CureHelpCount = HelpCount = 0;
    }

    private static bool IsOwn(GuildAssistPlayerDetail detail) => (long)detail.PlayerId == Player.Rid;

    /// <summary>
    /// Own requests also set the marks that BuildingCanHelp, TechCanHelp and TreatmentCanHelp read;
    /// others go to m_reqHelps.
    /// </summary>
    private void Add(GuildAssistPlayerDetail detail)
    {
        m_reqList.Add(detail);
        if (!IsOwn(detail))
            m_reqHelps.Add(detail);
        else if (detail.Data != null)
            UpdatePlayerHelpData(isAdd: true, detail.Data);
    }

    private void Remove(GuildAssistPlayerDetail detail)
    {
        m_reqList.Remove(detail);
        if (IsOwn(detail))
            UpdatePlayerHelpData(isAdd: false, detail.Data);
        else
            m_reqHelps.Remove(detail);
    }
}
