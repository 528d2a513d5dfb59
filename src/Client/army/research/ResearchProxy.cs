using Protomsg;

namespace Client;

/// <summary>The trees of research, the player's place in them, and the academy's requests.</summary>
public sealed class ResearchProxy : GameProxy
{
    public const string ProxyNAME = nameof(ResearchProxy);

    /// <summary>The map has sent the player to the academy, for the technology of <see cref="m_MapGuideToResearchType"/>.</summary>
    public bool m_IsMapGuideToResearch;

    public int m_MapGuideToResearchType;

    private readonly Dictionary<int, List<List<ScienceDefine>>> m_resStudyTypes = [];

    private Dictionary<int, List<ScienceDefine>> LevelsByType =>
        field ??= Technologys().GroupBy(row => row.id).ToDictionary(type => type.Key, type => type.ToList());

    private Dictionary<int, List<ScienceDefine>> DependentsByType => field ??= (
        from row in Technologys()
        where row.lv == 1
        from needed in Amount.ParseAll(row.request_science)
        group row by needed.Id).ToDictionary(type => type.Key, type => type.ToList());

    public IReadOnlyList<ScienceDefine> Technologys() => Data.All<ScienceDefine>();

    /// <summary>A tree's columns from the left, each with the first levels of its technologies.</summary>
    public List<List<ScienceDefine>> GetTechnologyByType(int tab)
    {
        if (m_resStudyTypes.TryGetValue(tab, out var known))
            return known;

        var byColumn = Technologys().Where(row => row.index == tab && row.lv == 1).ToLookup(row => row.columns);
        var count = byColumn.Select(column => column.Key).Append(0).Max();
        return m_resStudyTypes[tab] = [.. Enumerable.Range(1, count).Select(column => byColumn[column].ToList())];
    }

    /// <summary>The levels of a technology, from the first.</summary>
    public List<ScienceDefine>? GetTechnologyList(int studyType) => LevelsByType.GetValueOrDefault(studyType);

    public ScienceDefine? GetTechnologyByLevel(int studyType, int level) => GetTechnologyList(studyType)?.ElementAtOrDefault(level - 1);

    public int GetTechnologyMaxLv(int studyType) => GetTechnologyList(studyType)?[^1].lv ?? 0;

    /// <summary>The first levels of the technologies that need this one.</summary>
    public List<ScienceDefine>? GetTechnologySub(int studyType) => DependentsByType.GetValueOrDefault(studyType);

    public int GetResearchDefineId(int studyType, int level) => AttributeRules.ResearchKey(studyType, level);

    public int GetCrrTechnologyLv(int studyType) => Proxy<PlayerProxy>().GetResearchInfos().GetValueOrDefault(studyType)?.Level ?? 0;

    public ResearchQueueInfo? GetCrrTechnologying() => Proxy<PlayerProxy>().GetResearchQueueInfo();

    /// <summary>Null while the academy is idle, and once its research waits to be collected.</summary>
    public ResearchQueueInfo? Running => GetCrrTechnologying() is { technologyType: >= 1, EndTime: >= 1 } work ? work : null;

    public bool PreTechnologyIsUnlock(int studyType, int level) => GetCrrTechnologyLv(studyType) >= level;

    /// <summary>What a level needs and the player lacks; null stands for a row that the table lacks.</summary>
    public List<ScienceDefine?> CheckPreAllTechnology(ScienceDefine row) =>
    [
        .. Amount.ParseAll(row.request_science).Where(needed => !PreTechnologyIsUnlock(needed.Id, (int)needed.Count))
            .Select(needed => GetTechnologyByLevel(needed.Id, (int)needed.Count)),
    ];

    /// <summary>The technology itself, or while it is locked the first one that leads to it.</summary>
    public int FirstOnTheWayTo(int studyType)
    {
        var row = GetTechnologyByLevel(studyType, GetCrrTechnologyLv(studyType) + 1);
        return row != null && CheckPreAllTechnology(row) is [{ id: var missing }, ..] ? FirstOnTheWayTo(missing) : studyType;
    }

    public long GetTechnologyPower() =>
        Proxy<PlayerProxy>().GetResearchInfos()
            .Values.Sum(research => (long)(GetTechnologyByLevel(research.Id, research.Level)?.power ?? 0));

    /// <summary>The first technology that is not at its highest level; 0 if all are.</summary>
    public int GuessNestTechnology() =>
        Technologys().FirstOrDefault(row => GetCrrTechnologyLv(row.id) < GetTechnologyMaxLv(row.id))?.id ?? 0;

    /// <summary>The name, description and icon that a level has for the player's civilisation, where they differ.</summary>
    public ScienceDataDefine? IsSoldierRes(int clientid) =>
        Data.All<ScienceDataDefine>().FirstOrDefault(row => row.studyID == clientid && row.civilizationID == Proxy<PlayerProxy>().Country);

    /// <summary>As the player's civilisation knows a technology.</summary>
    public (string Name, string Description, string Icon) LooksOf(ScienceDefine row) => IsSoldierRes(row.clientid) is { } own
        ? (Text(own.l_studyNameID), Text(own.l_desID), own.icon)
        : (Text(row.name), Text(row.desc), SoldierProxy.InOwnColours(row.icon));

    public void StudyTechnology(long studyType, bool now)
    {
        Log.Info($"研究科技{studyType} {now}");
        Send(now ? new MsgCL2GSInstantResearchRequest { TechId = (uint)studyType }
            : new MsgCL2GSResearchRequest { TechId = (uint)studyType });
    }

    public void StopTechnology()
    {
        Log.Info("停止科技");
        Send(new MsgCL2GSCancelResearchRequest());
    }

    /// <summary>Collects a finished research.</summary>
    public void SendEndTechnology()
    {
        Log.Info("领取科技");
        Send(new MsgCL2GSDealResearchRequest());
    }

    public void CancleMapGuide() => (m_IsMapGuideToResearch, m_MapGuideToResearchType) = (false, 0);
}
