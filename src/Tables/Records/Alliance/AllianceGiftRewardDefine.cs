/*
 * Gives the reward and points of a gift type at a gift level.
 */
namespace Tables;

/// <summary>Alliance gift rewards.</summary>
public class AllianceGiftRewardDefine : IComputedKey
{
    public int id;
    [Refers<AllianceGiftTypeDefine>]
    public int giftType;
    public int giftLevel;
    [Refers<RewardGroupDefine>]
    public int reward;
    public int giftPoint;
    public int keyPoint;

    /// <summary>
    /// Type 2 at level 5 gives 205; levels must stay below 100 or they would run into the next
    /// type.
    /// </summary>
    int IComputedKey.Key => (giftType * 100) + giftLevel;
}
