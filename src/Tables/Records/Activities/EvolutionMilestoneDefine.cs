namespace Tables;

/// <summary>Evolution (monument) milestones.</summary>
public class EvolutionMilestoneDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    public int order;
    [Member("TaskConditionType")]
    public int type;
    [SameAs<TaskMainDefine>(nameof(TaskMainDefine.param1))]
    public int param1;
    [SameAs<TaskMainDefine>(nameof(TaskMainDefine.param2))]
    public int param2;
    public int require;
    public int personRequire;
    [Refers<RewardGroupDefine>]
    public int reward;
    [Refers<RewardGroupDefine>]
    public int rewardShow;
    [Refers<EvolutionRankRewardDefine>]
    public int recordRankReward;
    public int gobalFlag;
    [Member("MilestoneGoal")]
    public int getRewardType;
    public int closeType;
    public int expireTime;
    [Text]
    public int fogOpenDesc1;
    public int fogOpenFlag1;
    [Sprite]
    public string fogOpenImg1 = "";
    public int fogOpenDesc2;
    public int fogOpenFlag2;
    public string fogOpenImg2 = "";
    [Text]
    public int contributeP0; // text id of the contribution texts
    [Text]
    public int contributeP1; // text id of the contribution texts
    [Text]
    public int contributeP2; // text id of the contribution texts
    public int recordRank;
    [Text]
    public int allianceRankDesc; // text id that shows an alliance's value in the milestone's alliance ranking
    [Sprite]
    public string backImage = "";
    public int adjustRuleid;
}
