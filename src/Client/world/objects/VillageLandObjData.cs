using Protomsg;

namespace Client;

/// <summary>A village, which gives a reward to whoever visits it.</summary>
public sealed class VillageLandObjData : VisitedLandObjData, IVillageData
{
    /// <summary>What the player's visit has brought; the reply to it fills these.</summary>
    public VillageRewardDataDefine? villageRewardDataDefine;
    public EnumRewardType rewardType;
    public int rewardSubType;
    public long rewardNum;

    public override RssType objectType => RssType.Village;

    /// <summary>The component has no fields.</summary>
    public void Set(VillageData data)
    {
    }
}
