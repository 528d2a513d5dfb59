/*
 * Holds one technology level per row, with its texts, prerequisites, cost, effects and position.
 * ScienceDataDefine.studyID refers to these rows.
 */
namespace Tables;

/// <summary>One row per technology and level.</summary>
public class ScienceDefine : IComputedKey
{
    /// <summary>
    /// Type 203 at level 4 gives 20300 + 200000 + 4 = 220304.
    /// </summary>
    public int clientid; // type × 100 + (type ÷ 100) × 100000 + level (integer division)
    public int id;
    public int lv;
    [Text]
    public int name;
    [Text]
    public int desc;
    [Among(1, 2)]
    public int index;
    /// <summary>
    /// Each entry pairs a science with a level, as in "203*4"; the pair corresponds to id and lv in
    /// this same table.
    /// </summary>
    [Parts("science*level")]
    [Awaits(nameof(id), nameof(lv))]
    public List<string> request_science = null!;
    [Refers<CityCastleLvDefine>]
    public int request_college_lv;
    [Text]
    public int I_function;
    [Parts("attribute*amount")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> buffType = null!;
    [Text]
    public int I_buffDesID;
    [Signed]
    public string I_buffDesNum = "";
    public int power;
    [Price]
    [Refers<ItemDefine>(Like = @"(?<=^2\*)[0-9]+")]
    public List<string> resource_cost = null!;
    public int time;
    [Sprite]
    public string icon = "";
    public int columns;
    public int location;

    /// <summary>
    /// The key is worked out from id and lv by the shared rule, so editing clientid alone does not
    /// move a row.
    /// </summary>
    int IComputedKey.Key => AttributeRules.ResearchKey(id, lv);
}
