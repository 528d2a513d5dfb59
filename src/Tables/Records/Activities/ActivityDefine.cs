/*
 * Holds one activity's settings as plain fields, with attributes that state what a cell may
 * contain or which table its ids point into. TableBase matches cells to members by position, so
 * moving, adding or removing a field has to go along with the table's columns.
 */
namespace Tables;

/// <summary>One row per activity.</summary>
public class ActivityDefine
{
    public int id;
    public int l_nameID;
    [Colour]
    public string nameColour = "";
    [Among(1, 2, 3, 4)]
    public int page;
    /// <summary>
    /// The pattern shuts out exactly 400; 4001 still matches.
    /// </summary>
    [Member("ActivityType", Like = "^(?!400$).*")]
    public int activityType;
    [Member("ActivityTimeType")]
    public int timeType;
    /// <summary>
    /// An empty cell gives an empty list, but one unreadable entry is logged and leaves the whole
    /// list null.
    /// </summary>
    public List<int> timeData1 = null!;
    public List<int> timeData2 = null!;
    [AtLeast(3600, If = "timeType!=0,4")]
    public int durationTime;
    public int circulation;
    public int circulationInterval;
    public int showTime;
    public int startDay;
    public int stopDay;
    [Member("ActivityType")]
    public int forecastType;
    [Refers<ActivityDefine>]
    public int showID;
    [Sprite]
    public string icon = "";
    public int l_sketchID;
    [Sprite]
    public string background = "";
    /// <summary>
    /// The two patterns exclude each other: "1201" is a hero's id, a text with any non-digit is a
    /// skeleton, and an empty cell matches neither.
    /// </summary>
    [Refers<HeroDefine>(Like = "^[0-9]+$")]
    [Skeleton(Like = ".*[^0-9].*")]
    public string foreground = "";
    public string foreground_item = "";
    [Signed]
    public List<int> position = null!;
    [Refers<RewardGroupDefine>]
    public int rewardPrview;
    [Parts("civilisation*group")]
    [Refers<ChooseInfluenceDefine>]
    [Refers<RewardGroupDefine>(Part = 1)]
    public List<string> civilizationRewardGroup = null!;
    public int l_taglineID;
    [Colour]
    public string taglineColour = "";
    public int leaderboard;
    [Refers<RankingDefine>]
    [Refers<ActivityRankDefine>]
    public int allianceleaderboard;
    public int leaderboardPlayerBehavior;
    public int l_ruleID;
    public int ifShow;
    [Refers<ActivityDefine>]
    public int prepositionID;
    [Refers<ActivityDefine>]
    public int postpositionID;
    [Member("ActivityStageType")]
    public int stageType;
    /// <summary>
    /// Other columns decide what these ids mean; for activityType 305 they are matched against the
    /// tasks' group column.
    /// </summary>
    [Refers<ActivityStageDefine>(If = "stageType=1")]
    [Refers<ActivityTaskDefine>(nameof(ActivityTaskDefine.group), If = "activityType=305")]
    public List<int> subactivity = null!;
    public int duration;
    public int rewardtype;
    public List<int> rewardparam = null!;
    public List<int> rewardid = null!;
    public List<string> rewardicon = null!;
    [Refers<RankingDefine>]
    [Refers<ActivityRankDefine>]
    public int rankid;
    public int reset;
}
