/*
 * Describes one level of an alliance technology per row: what it waits for, what it costs, and its
 * bonuses and texts. Rows are keyed by what AttributeRules.ResearchKey makes of studyType and
 * studyLv, so that pair has to be unique.
 */
namespace Tables;

/// <summary>Alliance technologies per type and level.</summary>
public class AllianceStudyDefine : IComputedKey
{
    /// <summary>
    /// For type 203 and level 4 this is 20300 + 200000 + 4 = 220304.
    /// </summary>
    public int ID; // type × 100 + (type ÷ 100) × 100000 + level (integer division)
    public int studyType;
    public int studyLv;
    public int l_nameID;
    public int l_des;
    [Among(1, 2, 3)]
    public int type;
    public int skillType;
    /// <summary>
    /// An entry 12*3 means that study 12 must have reached level 3. A level also waits for the one
    /// before it, so that need not be listed.
    /// </summary>
    [Parts("study*level")]
    [Awaits(nameof(studyType), nameof(studyLv))]
    public List<string> preconditionStudy = null!;
    [Parts("currency*amount")]
    [Refers<CurrencyDefine>]
    public List<string> needRSS = null!;
    [Among(1, 2)]
    public int attrType;
    public int BuffID;
    /// <summary>
    /// Signed allows an amount below 0, so a technology can also lower an attribute.
    /// </summary>
    [Parts("attribute*amount")]
    [Bonus]
    [Signed]
    public List<string> buffData = null!;
    public int costTime;
    public int progress;
    public int l_buffDesID1;
    public List<string> l_sketchID1 = null!;
    public int l_buffDesID2;
    public List<string> l_sketchID2 = null!;
    public int l_fullLevelDes1;
    public int l_fullLevelDes2;
    public List<int> l_attrTitleID = null!;
    [Parts("text*amount")]
    [Text]
    public List<string> l_attrTemplate = null!;
    [Sprite]
    public string icon = "";
    public int columns;
    public int location;

    int IComputedKey.Key => AttributeRules.ResearchKey(studyType, studyLv);
}
