/*
 * Bundles drops by naming RewardDropDefine groups, each with its draws.
 */
namespace Tables;

/// <summary>Reward groups.</summary>
public class RewardGroupDefine
{
    public int id;
    public int type;
    /// <summary>
    /// In "5*2" the reference is 5, because references read the first part of an entry by default;
    /// 2 is the draws.
    /// </summary>
    [Parts("group*draws")]
    [Refers<RewardDropDefine>]
    public List<string> dropGroup = null!;
}
