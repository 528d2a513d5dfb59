/*
 * Holds one infernal challenge per row as plain data, with score, reward and worth as separate
 * lists, of which only reward is declared as references to reward groups.
 */
namespace Tables;

/// <summary>Infernal-event challenges.</summary>
public class ActivityInfernalDefine
{
    public int ID { get; set; }
    public int type;
    public int cityAge;
    public int difficulty;
    public int odds;
    public int order;
    public List<int> score = null!;
    [Refers<RewardGroupDefine>]
    public List<int> reward = null!;
    public List<int> worth = null!;
    public int rewardRank;
    [Text]
    public int desID;
    [Text]
    public int tipsID;
    [Sprite]
    public string icon = "";
    [Colour]
    public string color = "";
}
