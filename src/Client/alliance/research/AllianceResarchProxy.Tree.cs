namespace Client;

// The table of technologies, read as a tree. A technology stands in it as the row of its first level.
public sealed partial class AllianceResarchProxy
{
    private IEnumerable<AllianceStudyDefine> FirstLevels => Technologys().Where(row => row.studyLv == 1);

    public IReadOnlyList<AllianceStudyDefine> Technologys() => Data.All<AllianceStudyDefine>();

    /// <summary>The columns of a tab, from the left.</summary>
    public List<List<AllianceStudyDefine>> GetTechnologyByType(int type)
    {
        var rows = FirstLevels.Where(row => row.type == type).ToList();
        var columns = rows.Max(row => (int?)row.columns) ?? 0;
        return [.. Enumerable.Range(1, columns).Select(column => rows.FindAll(row => row.columns == column))];
    }

    /// <summary>The rows of all its levels; null for a technology that does not exist.</summary>
    public List<AllianceStudyDefine>? GetTechnologyList(int studyType) =>
        NullIfEmpty([.. Technologys().Where(row => row.studyType == studyType)]);

    public AllianceStudyDefine? GetTechnologyByLevel(int studyType, int level) => AllianceRules.Study(Data, studyType, level);

    /// <summary>The row itself at the highest level.</summary>
    public AllianceStudyDefine GetTechnologyNextLevel(AllianceStudyDefine row) =>
        GetTechnologyByLevel(row.studyType, row.studyLv + 1) ?? row;

    public int GetTechnologyMaxLv(int studyType) => GetTechnologyList(studyType)?.Count ?? 0;

    /// <summary>The technologies that need this one; null if none does.</summary>
    public List<AllianceStudyDefine>? GetTechnologySub(int studyType) =>
        NullIfEmpty([.. FirstLevels.Where(row => Amount.ParseAll(row.preconditionStudy).Exists(needed => needed.Id == studyType))]);

    /// <summary>The levels that a row needs and the alliance lacks.</summary>
    public List<AllianceStudyDefine> CheckPreAllTechnology(AllianceStudyDefine row) =>
    [
        .. Amount.ParseAll(row.preconditionStudy)
            .Where(needed => !PreTechnologyIsUnlock(needed.Id, (int)needed.Count))
            .Select(needed => GetTechnologyByLevel(needed.Id, (int)needed.Count))
            .OfType<AllianceStudyDefine>(),
    ];

    public bool PreTechnologyIsUnlock(int studyType, int level) => GetCrrTechnologyLv(studyType) >= level;

    private static List<AllianceStudyDefine>? NullIfEmpty(List<AllianceStudyDefine> rows) => rows.Count > 0 ? rows : null;
}
