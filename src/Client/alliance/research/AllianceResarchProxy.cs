using Protomsg;

namespace Client;

/// <summary>
/// The alliance's research: the levels of its technologies, the work under way, its bonuses, and the player's donations. In the tree a
/// technology stands as the row of its first level.
/// </summary>
public sealed class AllianceResarchProxy : GameProxy
{
    public const string ProxyNAME = nameof(AllianceResarchProxy);

    private const int ResourceDonation = 1;

    private readonly Dictionary<int, AllianceTechnologyInfo> m_techs = [];
    private GuildResearchWorkInfo m_work = new();
    private MsgGS2CLGuildTechDonateNotice m_donations = new();
    private int m_markTechType;
    private Timer? m_chanceTimer;

    /// <summary>For donations. Those of gems are dearer each time, and those of resources end with the chances.</summary>
    public RequestLock Gifts { get; } = new();

    private IEnumerable<AllianceStudyDefine> FirstLevels => Technologys().Where(row => row.studyLv == 1);

    public override void OnRemove() => m_chanceTimer?.Cancel();

    public int GetCrrTechnologyLv(int studyType) => m_techs.GetValueOrDefault(studyType)?.level ?? 0;

    public int GetTechnologyExp(int studyType) => m_techs.GetValueOrDefault(studyType)?.exp ?? 0;

    /// <summary>The technology under research.</summary>
    public int GetCrrTechnologying() => (int)m_work.TechId;

    public long GetTechBeginTime() => m_work.StartTime;

    /// <summary>0 or less while nothing is under research.</summary>
    public long GetTechEndTime() => m_work.EndTime;

    /// <summary>The technology that the leaders recommend, or 0.</summary>
    public int GetMarkType() => m_markTechType;

    /// <summary>The player's score of today.</summary>
    public long GetDonateNum() => m_donations.DayDonateScore;

    /// <summary>The chances to donate resources that the player holds.</summary>
    public int GetResDonateCount() => (int)m_donations.DonateCount;

    public long GetDonateUpdateTime() => (long)m_donations.DonateUpdateTime;

    public long GetSecondsToNextDonation() => AllianceRules.SecondsToNextDonation(Data.Config, ServerNow - GetDonateUpdateTime());

    /// <summary>The price of the next donation of gems.</summary>
    public long GetCrrGemDonateCount() => AllianceRules.GemDonationPrice(Data.Config, (int)m_donations.DayGemDonate);

    public AllianceDonateRes GetDonateRes(int studyType)
    {
        var (currency, amount) = AllianceRules.DonationPrice(Data, studyType);
        return new AllianceDonateRes(currency, amount);
    }

    /// <summary>The chances to donate, for the red point. Whoever asks is told again when the next one comes back.</summary>
    public long GetStudyDoRedCount()
    {
        if (Proxy<PlayerProxy>().GuildId == 0)
            return 0;

        m_chanceTimer?.Cancel();
        var limit = Data.Config.AllianceStudyGiftTime;
        if (GetResDonateCount() < limit && GetSecondsToNextDonation() is > 0 and var wait)
            m_chanceTimer = Timer.Start(wait, () => Notify(CmdConstant.AllianceStudyDonateRedCount));
        return Math.Min(GetResDonateCount(), limit);
    }

    /// <summary>An amount of the alliance, raised by what its research gives.</summary>
    public long GetAttrMulti(PlayerExtendAttribute attribute, long baseValue) =>
        AllianceRules.Raise(baseValue, GetAttrMultiValue(attribute));

    public long GetAttrMultiValue(PlayerExtendAttribute attribute) =>
        AllianceRules.BonusSum(Data, m_techs.Values.Select(tech => (tech.type, tech.level)), (int)attribute);

    public void UpdateAllTech(MsgGS2CLGuildTechAllInfoNotice notice)
    {
        m_techs.Clear();
        foreach (var info in notice.Infos)
            Store(info);
        m_work = notice.Work ?? m_work;
        m_markTechType = (int)notice.RecommendTechId;
        Notify(CmdConstant.AllianceTechUpdate, m_techs);
    }

    public void UpdateTech(MsgGS2CLGuildTechInfoUpdateNotice notice)
    {
        if (notice.Info is not { } info)
            return;

        var hasRisen = m_techs.GetValueOrDefault((int)info.TechId)?.level < info.Level;
        Notify(CmdConstant.AllianceTechUpdate, new AllianceTechParam(Store(info), hasRisen));
    }

    public void UpdateTechWorkInfo(MsgGS2CLGuildTechhWorkInfoUpdateNotice notice)
    {
        m_work = notice.Work ?? m_work;
        Notify(CmdConstant.AllianceTechWorkUpdate);
    }

    public void UpdateDonateInfo(MsgGS2CLGuildTechDonateNotice notice)
    {
        m_donations = notice;
        Notify(CmdConstant.AllianceStudyDonateRedCount);
        Notify(CmdConstant.AllianceTechDonateUpdate);
    }

    public void UpdateRecommendTech(MsgGS2CLGuildTechRecommendUpdateNotice notice)
    {
        m_markTechType = (int)notice.RecommendTechId;
        Notify(CmdConstant.AllianceTechRecommendUpdate);
    }

    /// <param name="crit">1 for an ordinary donation, more for a critical one.</param>
    public void DonateReply(int crit) => Notify(CmdConstant.AllianceDonateReply, crit);

    /// <summary>The player has left the alliance.</summary>
    public void Clear()
    {
        m_techs.Clear();
        (m_work, m_donations, m_markTechType) = (new(), new(), 0);
        m_chanceTimer?.Cancel();
    }

    public void SendStudyTechnology(int studyType) => Send(new MsgCL2GSGuildTechnologyUpgradeRequest { TechId = (uint)studyType });

    public void SendSetMarkTechnology(int studyType) => Send(new MsgCL2GSGuildSetRecommendTechIdRequest { TechId = (uint)studyType });

    /// <param name="kind">1 donates resources, anything else gems.</param>
    /// <param name="studyType">The technology.</param>
    public void SendDonateTechnology(int kind, int studyType) => Send(kind == ResourceDonation
        ? new MsgCL2GSGuildRescourceDonateRequest { TechId = (uint)studyType }
        : new MsgCL2GSGuildGemDonateRequest { TechId = (uint)studyType });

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

    private AllianceTechnologyInfo Store(GuildTechInfoData info)
    {
        var type = (int)info.TechId;
        var tech = m_techs[type] = m_techs.GetValueOrDefault(type) ?? new AllianceTechnologyInfo { type = type };
        (tech.exp, tech.level) = ((int)info.Exp, (int)info.Level);
        return tech;
    }
}
