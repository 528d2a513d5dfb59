using Protomsg;

namespace Client;

/// <summary>What the player has researched, by the type of technology, and what is being.</summary>
internal sealed class ResearchState
{
    public Dictionary<int, ResearchInfo> Known { get; } = [];

    /// <summary>Null until the server has told of it. The record is reused.</summary>
    public ResearchQueueInfo? Work { get; private set; }

    /// <summary>Whether the level that a row of the research table stands for has been reached.</summary>
    public bool HasReached(long technologyId) =>
        Data.Find<ScienceDefine>((int)technologyId) is { } row && Known.GetValueOrDefault(row.id)?.Level >= row.lv;

    public void Take(MsgGS2CLAllTechNotice msg)
    {
        Known.Clear();
        foreach (var info in msg.Infos)
            Known[(int)info.TechId] = new ResearchInfo((int)info.TechId, (int)info.Level);
        Notify(CmdConstant.technologyChange);
        Take(msg.Work);
    }

    public void Take(ReserchWorkInfo? work)
    {
        if (work == null)
            return;

        Work ??= new ResearchQueueInfo();
        (Work.technologyType, Work.StartTime, Work.EndTime, Work.FirstEndTime) =
            ((int)work.TechId, work.StartTime, work.EndTime, work.OriginEndTime);
        Notify(CmdConstant.technologyQueueChange);
    }

    public void Take(int id, int level)
    {
        if (id < 1)
            return;

        Known[id] = new ResearchInfo(id, level);
        Notify(CmdConstant.technologyChange);
    }
}
