/*
 * Rows with the same group belong together: a monster's damageReward names the group, not a single
 * row's ID.
 */
namespace Tables;

/// <summary>Damage reward stages of world monsters.</summary>
public class WorldMonsterDamageRewardDefine
{
    public int ID;
    [Refers<WorldBarbarianDefine>(nameof(WorldBarbarianDefine.damageReward))]
    public int group;
    public int stage;
    public int damageScale;
    [Refers<RewardGroupDefine>]
    public int rewardId;
    public int isShow;
}
