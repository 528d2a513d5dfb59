/*
 * Describes set bonuses in four tiers, each made of a list of EquipAttDefine ids and two integer
 * lists of additions. EquipDefine.compose names the set that an item belongs to.
 */
namespace Tables;

/// <summary>Equipment set bonuses for 2, 4, 6 and 8 pieces with their additions.</summary>
public class EquipComposeDefine
{
    public int ID { get; set; }
    public int l_nameID;
    [Refers<EquipAttDefine>]
    public List<int> compose2 = null!;
    /// <summary>
    /// Like the other lists here it starts as null, so a row made in code must fill it before use.
    /// </summary>
    public List<int> compose2Add = null!;
    public List<int> compose2AddEx = null!;
    [Refers<EquipAttDefine>]
    public List<int> compose4 = null!;
    public List<int> compose4Add = null!;
    public List<int> compose4AddEx = null!;
    [Refers<EquipAttDefine>]
    public List<int> compose6 = null!;
    public List<int> compose6Add = null!;
    public List<int> compose6AddEx = null!;
    [Refers<EquipAttDefine>]
    public List<int> compose8 = null!;
    public List<int> compose8Add = null!;
    public List<int> compose8AddEx = null!;
}
