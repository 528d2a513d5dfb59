namespace Tables;

/// <summary>Rewards of visiting a village.</summary>
public class VillageRewardDataDefine
{
    public int ID;
    public int type;
    public int typeData;
    public int typeNum;
    public int reqLevel;
    public int chance;
    public int l_desc;
}
