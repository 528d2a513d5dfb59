/*
 * Describes the nodes of each talent tree, with position, prerequisites and effects. ID and level
 * are both needed to find a row, since one talent can have several levels.
 */
namespace Tables;

/// <summary>Talent tree nodes per talent and level.</summary>
[TwoKeys]
[Numbered(0, By = nameof(HeroTalentGainTreeDefine.ID))]
public class HeroTalentGainTreeDefine
{
    public int ID; // talent; first key
    public int level; // second key
    [Refers<HeroTalentTypeDefine>]
    public int gainTree;
    public int seat_rank;
    /// <summary>
    /// Each entry pairs a talent with a level, as in "1205*2", and corresponds to ID and level in
    /// this same table.
    /// </summary>
    [Parts("talent*level")]
    [Awaits(nameof(ID), nameof(level))]
    public List<string> pre_id = null!;
    public int score;
    [Among(1, 2)]
    public int dotType;
    [Sprite]
    public string icon = "";
    [Text]
    public int nameID;
    [Text]
    public int descID;
    public int battleSkillID;
    [Parts("attribute*amount")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> attrType = null!;
}
