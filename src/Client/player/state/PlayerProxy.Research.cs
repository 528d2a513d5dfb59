using Protomsg;

namespace Client;

// What has been researched, and what is being.
public sealed partial class PlayerProxy
{
    private readonly Dictionary<int, ResearchInfo> m_researchInfos = [];
    private ResearchQueueInfo? m_researchQueueInfo;

    /// <summary>By the type of technology.</summary>
    public Dictionary<int, ResearchInfo> GetResearchInfos() => m_researchInfos;

    /// <summary>Null until the server has told of it. The record is reused.</summary>
    public ResearchQueueInfo? GetResearchQueueInfo() => m_researchQueueInfo;

    /// <summary>Whether the level that a row of the research table stands for has been reached.</summary>
    public bool IsTechnologyUnlock(long technologyId) =>
        Data.Find<ScienceDefine>((int)technologyId) is { } row && m_researchInfos.GetValueOrDefault(row.id)?.Level >= row.lv;

    public bool IsTechnologyUnlockByType(int studyType) => m_researchInfos.ContainsKey(studyType);

    public void SyncAllResearchInfo(MsgGS2CLAllTechNotice msg)
    {
        m_researchInfos.Clear();
        foreach (var info in msg.Infos)
            m_researchInfos[(int)info.TechId] = new ResearchInfo((int)info.TechId, (int)info.Level);
        Notify(CmdConstant.technologyChange);
        SyncResearchQueueInfo(msg.Work);
    }

    public void SyncResearchQueueInfo(ReserchWorkInfo? work)
    {
        if (work == null)
            return;

        var queue = m_researchQueueInfo ??= new ResearchQueueInfo();
        (queue.technologyType, queue.StartTime, queue.EndTime, queue.FirstEndTime) =
            ((int)work.TechId, work.StartTime, work.EndTime, work.OriginEndTime);
        Notify(CmdConstant.technologyQueueChange);
    }

    public void SyncResearchInfo(TechInfoData? info) => SyncResearchInfo((int)(info?.TechId ?? 0), (int)(info?.Level ?? 0));

    public void SyncResearchInfo(int id, int level)
    {
        if (id < 1)
            return;

        m_researchInfos[id] = new ResearchInfo(id, level);
        Notify(CmdConstant.technologyChange);
    }
}
