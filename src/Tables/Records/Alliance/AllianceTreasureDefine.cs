/*
 * Describes a treasure that gift levels refer to, with its required points and reward.
 */
namespace Tables;

/// <summary>Alliance treasures.</summary>
public class AllianceTreasureDefine
{
    public int id;
    public int l_nameId;
    /// <summary>
    /// Unlike the other cell rules, AtLeast also counts an empty cell as a fault.
    /// </summary>
    [AtLeast(1)]
    public int reqPoints;
    [Refers<RewardGroupDefine>]
    public int reward;
    public int lastTime;
    public string imgShow = "";
}
