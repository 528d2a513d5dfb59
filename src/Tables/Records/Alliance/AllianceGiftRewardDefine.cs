namespace Tables;

/// <summary>Alliance gift rewards.</summary>
public class AllianceGiftRewardDefine
{
    public int id;
    public int giftType;
    public int giftLevel;
    public int reward;
    public int giftPoint;
    public int keyPoint;
}
