namespace Tables;

/// <summary>The codes that the local server redeems.</summary>
public class GiftCodeDefine
{
    public int id;
    public string code = "";
    [Refers<RewardGroupDefine>]
    public int reward;
}
