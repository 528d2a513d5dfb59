namespace Tables;

/// <summary>Probability lines shown for a tavern box.</summary>
public class TavernProbilityDefine
{
    public int ID; // read as ids box × 1000 upward until the first missing id
    [Refers<RecruitDefine>]
    public int group;
    public int l_nameID;
    [Parts("number")]
    public string probability = "";
}
