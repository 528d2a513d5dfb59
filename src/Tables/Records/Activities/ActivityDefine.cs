namespace Tables;

/// <summary>One row per activity.</summary>
public class ActivityDefine
{
    public int id;
    public int l_nameID;
    [Colour]
    public string nameColour = "";
    public int page;
    public int activityType;
    public int timeType;
    public List<int> timeData1 = null!;
    public List<int> timeData2 = null!;
    public int durationTime;
    public int circulation;
    public int circulationInterval;
    public int showTime;
    public int startDay;
    public int stopDay;
    public int forecastType;
    public int showID;
    public string icon = "";
    public int l_sketchID;
    public string background = "";
    public string foreground = "";
    public string foreground_item = "";
    public List<int> position = null!;
    public int rewardPrview;
    [Parts("civilisation*group")]
    public List<string> civilizationRewardGroup = null!;
    public int l_taglineID;
    [Colour]
    public string taglineColour = "";
    public int leaderboard;
    public int allianceleaderboard;
    public int leaderboardPlayerBehavior;
    public int l_ruleID;
    public int ifShow;
    public int prepositionID;
    public int postpositionID;
    public int stageType;
    public List<int> subactivity = null!;
    public int duration;
    public int rewardtype;
    public List<int> rewardparam = null!;
    public List<int> rewardid = null!;
    public List<string> rewardicon = null!;
    public int rankid;
    public int reset;
}
