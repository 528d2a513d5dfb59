namespace Tables;

/// <summary>Donation ranking rewards.</summary>
public class AllianceDonateRankingDefine
{
    public int ID; // read as ids type × 1000 upward until the first missing id
    [Among(1, 2)]
    public int type;
    public int targetMin;
    public int targetMax;
    [Refers<RewardGroupDefine>]
    public int itemPackage;
    public int mailID;
}
