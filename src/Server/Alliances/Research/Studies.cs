/*
 * Carries a technology from donations to a finished level. Donations fill Progress, Start checks
 * it, has the depot pay and schedules the end, and Finish raises the level when that event falls
 * due. The alliance row holds the one running study, where a RunningStudy of 0 means none; Run is
 * what writes it. Each Study row holds level and progress, and SetLevel also refreshes whatever
 * depends on a level. Start, Finish and the command all rely on Next or on RunningStudy to keep a
 * technology from changing while it is being studied.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>How far an alliance has got with one technology.</summary>
[Table("studies")]
internal sealed class Study : AllianceRow
{
    public int Type { get; set; }
    /// <summary>
    /// The last level finished. At 0 the row may hold progress already, but gives no bonus.
    /// </summary>
    public int Level { get; set; }

    /// <summary>What donations have brought towards the next level.</summary>
    public int Progress { get; set; }

    public GuildTechInfoData ToInfo() => new() { TechId = (uint)Type, Level = (uint)Level, Exp = (uint)Progress };
}

/// <summary>The alliance's research: once donations have filled a level, an officer starts it and the depot pays.</summary>
internal static class Studies
{
    /// <summary>
    /// The event is keyed by the alliance's id, which is enough because an alliance has one study
    /// running at a time.
    /// </summary>
    private const string DoneEvent = "study";

    /// <summary>
    /// A technology without a row counts as level 0 with no progress. The new row is not stored
    /// until someone calls Store.
    /// </summary>
    public static Study Of(Turn turn, Alliance alliance, int type) =>
        turn.RowsOf<Study>(alliance).Find(study => study.Type == type) ?? new Study { AllianceId = alliance.Id, Type = type };

    /// <summary>One of the bonuses that belong to the alliance itself.</summary>
    public static long Bonus(Turn turn, Alliance alliance, PlayerExtendAttribute attribute) =>
        AllianceRules.BonusSum(turn.Tables, turn.RowsOf<Study>(alliance).Select(study => (study.Type, study.Level)), (int)attribute);

    /// <summary>The next level, or why the alliance cannot work towards it.</summary>
    public static (AllianceStudyDefine? Level, ErrorCode Fault) Next(Turn turn, Alliance alliance, Study study) =>
        AllianceRules.Study(turn.Tables, study.Type, study.Level + 1) switch
        {
            null => (null, study.Level == 0 ? ErrorCode.KEcguildTechNotExist : ErrorCode.KEcguildTechMaxLevel),
            _ when alliance.RunningStudy == study.Type => (null, ErrorCode.KEcguildTechUpgrading),
            var row when Amount.ParseAll(row.preconditionStudy).Exists(needed => Of(turn, alliance, needed.Id).Level < needed.Count) =>
                (null, ErrorCode.KEcguildTechPreTechNotMatch),
            var row => (row, default),
        };

    /// <summary>
    /// Next gives either a row or a fault, so a null level always comes with a reason. At level 3
    /// with no row for 4 that is the highest level reached; at level 0 with no row for 1 the
    /// technology does not exist.
    /// </summary>
    public static AllianceStudyDefine RequireNext(Turn turn, Alliance alliance, Study study) =>
        Next(turn, alliance, study) is var (level, fault) && level != null ? level : throw new Refusal(fault);

    /// <summary>
    /// Used for donations and new levels alike, so that members see every change of a row as it is
    /// saved.
    /// </summary>
    public static void Store(Turn turn, Study study)
    {
        turn.Save(study);
        turn.PushToAlliance(study.AllianceId, new MsgGS2CLGuildTechInfoUpdateNotice { Info = study.ToInfo() });
    }

    public static void Start(Turn turn, Player officer, int type)
    {
        var alliance = Alliances.Require(turn, officer, GuildRoot.technologyResearch);
        var study = Of(turn, alliance, type);
        var level = RequireNext(turn, alliance, study);
        // RequireNext has refused only if this same technology is running; this refuses while any
        // other is.
        Refusal.Unless(alliance.RunningStudy == 0, ErrorCode.KEcguildTechUpgrading);
        // Credit caps progress at exactly this number, so a full level is equal to it.
        Refusal.Unless(study.Progress >= level.progress, ErrorCode.KEcguildTechExpNotEnough);
        // Paying comes after the other checks and before the study begins, as the depot refuses
        // when it is short.
        Depot.Pay(turn, officer, Amount.ParseAll(level.needRSS), GuildActionType.KGuildActionTypeSearch, type, level.studyLv);
        Run(turn, alliance, type, turn.Now, turn.Now + level.costTime);
        // Reads the end that Run has just written, so it must follow it. Started at 1000 with a
        // costTime of 3600, the event is due at 4600.
        turn.Schedule(DoneEvent, alliance.Id, alliance.StudyEndTime);
    }

    /// <summary>
    /// Takes the type as it is given; Mark checks it first.
    /// </summary>
    public static void Recommend(Turn turn, Alliance alliance, int type)
    {
        alliance.RecommendedStudy = type;
        turn.Save(alliance);
        turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildTechRecommendUpdateNotice { RecommendTechId = (uint)type });
    }

    [Handler]
    public static void Upgrade(Turn turn, MsgCL2GSGuildTechnologyUpgradeRequest request, MsgCL2GSGuildTechnologyUpgradeReply reply) =>
        Start(turn, turn.Player, (int)request.TechId);

    /// <summary>0 recommends nothing.</summary>
    [Handler]
    public static void Mark(Turn turn, MsgCL2GSGuildSetRecommendTechIdRequest request, MsgCL2GSGuildSetRecommendTechIdReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.technologyResearch);
        Refusal.Unless(request.TechId == 0 || Find(turn, request.TechId) != null, ErrorCode.KEcguildTechNotExist);
        Recommend(turn, alliance, (int)request.TechId);
    }

    [Due(DoneEvent)]
    public static void Finish(Turn turn, long allianceId)
    {
        var alliance = turn.Find<Alliance>(allianceId)!;
        // The event carries only the alliance, so the type comes from RunningStudy and must be
        // read before Run sets that to 0.
        var study = Of(turn, alliance, alliance.RunningStudy);
        // Leaving out the progress sets it to 0, so donations for the following level start from
        // nothing.
        SetLevel(turn, alliance, study, study.Level + 1);
        Run(turn, alliance, 0, 0, 0);
        Alliances.MailAll(turn, alliance, MailType.KMailGuildTechnologyFinish,
            new GuildTechnologyFinishContent { TechId = (uint)study.Type, Level = (uint)study.Level });
    }

    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player) => Alliances.Of(turn, player) is not { } alliance ? [] :
    [
        new MsgGS2CLGuildTechAllInfoNotice
        {
            Infos = { turn.RowsOf<Study>(alliance).Select(study => study.ToInfo()) },
            Work = WorkOf(alliance),
            RecommendTechId = (uint)alliance.RecommendedStudy,
        },
    ];

    /// <summary>
    /// Members get these only through their alliance, so they gain or lose them all by joining or
    /// leaving.
    /// </summary>
    [Bonuses]
    public static IEnumerable<Amount> BonusesOf(Turn turn, Player player) => Alliances.Of(turn, player) is { } alliance
        ? turn.RowsOf<Study>(alliance).Where(study => study.Level > 0)
        .SelectMany(study => AttributeRules.OfAllianceResearch(turn.Tables, study.Type, study.Level))
        : [];

    /// <summary>
    /// Finish takes it for granted that the alliance exists, so its event must not outlive it.
    /// </summary>
    [AllianceEnds]
    public static void Abandon(Turn turn, Alliance alliance) => turn.Cancel(DoneEvent, alliance.Id);

    [Gm("study TYPE LEVEL [PERCENT]", "sets the level of one of the alliance's technologies, and how full the next is")]
    public static void SetByCommand(Turn turn, Player player, GmWords words)
    {
        var alliance = Alliances.Require(turn, player);
        var (type, level) = ((int)words.Number(0, 1, 999), (int)words.Number(1, 0, 99));
        // Level 0 is allowed, and the type is then proved by its first level. A running study is
        // refused because Finish would add one to whatever level was set here.
        Refusal.Unless(AllianceRules.Study(turn.Tables, type, Math.Max(1, level)) != null
            && alliance.RunningStudy != type, ErrorCode.KEcpmInvalidCommand);
        // If the next level needs 500, 40 percent gives 200. Multiplying before dividing keeps the
        // fraction from being lost, and past the highest level the result is 0.
        var progress = (AllianceRules.Study(turn.Tables, type, level + 1)?.progress ?? 0) * words.Number(2, 0, 100, fallback: 0) / 100;
        SetLevel(turn, alliance, Of(turn, alliance, type), level, progress);
    }

    /// <summary>
    /// The bound comes before the cast, since a large uint would turn negative as an int. A
    /// technology exists if it has a first level.
    /// </summary>
    private static AllianceStudyDefine? Find(Turn turn, uint type) => type < 1000 ? AllianceRules.Study(turn.Tables, (int)type, 1) : null;

    private static void SetLevel(Turn turn, Alliance alliance, Study study, int level, int progress = 0)
    {
        (study.Level, study.Progress) = (level, progress);
        // Saved first, because BonusesOf reads the stored rows and a new Study is not among them
        // until then.
        Store(turn, study);
        Alliances.MembersOf(turn, alliance).ForEach(member => Attributes.Changed(turn, member));
        Construction.OnStudied(turn, alliance);
        AllianceLooks.TellAll(turn, alliance);
    }

    /// <summary>
    /// Called with a type to begin and with zeros to end, so members get the same notice for both.
    /// </summary>
    private static void Run(Turn turn, Alliance alliance, int type, long start, long end)
    {
        (alliance.RunningStudy, alliance.StudyStartTime, alliance.StudyEndTime) = (type, start, end);
        turn.Save(alliance);
        turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildTechhWorkInfoUpdateNotice { Work = WorkOf(alliance) });
    }

    private static GuildResearchWorkInfo WorkOf(Alliance alliance) =>
        new() { TechId = (uint)alliance.RunningStudy, StartTime = alliance.StudyStartTime, EndTime = alliance.StudyEndTime };
}
