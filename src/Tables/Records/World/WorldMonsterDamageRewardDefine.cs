namespace Tables;

/// <summary>Damage reward stages of world monsters.</summary>
public class WorldMonsterDamageRewardDefine
{
    public int ID;
    public int group;
    public int stage;
    public int damageScale;
    public int rewardId;
    public int isShow;
}
