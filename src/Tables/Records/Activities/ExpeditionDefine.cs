namespace Tables;

/// <summary>Expedition levels.</summary>
public class ExpeditionDefine
{
    public int ID { get; set; }
    public int level;
    public int frontNumber;
    public List<int> battleCoordinate = null!;
    public int type;
    public int battleID;
    public int times;
    public List<int> starCondition2 = null!;
    public List<int> starCondition3 = null!;
    public List<int> starDesc = null!; // text ids of star goals 1, 2 and 3
    public int troopsNumber;
    public int firstReward;
    public int reward1;
    public int reward2;
    public int reward3;
}
