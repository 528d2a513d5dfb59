namespace Tables;

/// <summary>Evolution (monument) milestones.</summary>
public class EvolutionMilestoneDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    public int order;
    public int type;
    public int param1;
    public int param2;
    public int require;
    public int personRequire;
    public int reward;
    public int rewardShow;
    public int recordRankReward;
    public int gobalFlag;
    public int getRewardType;
    public int closeType;
    public int expireTime;
    public int fogOpenDesc1;
    public int fogOpenFlag1;
    public string fogOpenImg1 = "";
    public int fogOpenDesc2;
    public int fogOpenFlag2;
    public string fogOpenImg2 = "";
    public int contributeP0; // text id of the contribution texts
    public int contributeP1; // text id of the contribution texts
    public int contributeP2; // text id of the contribution texts
    public int recordRank;
    public int allianceRankDesc; // text id that shows an alliance's value in the milestone's alliance ranking
    public string backImage = "";
    public int adjustRuleid;
}
