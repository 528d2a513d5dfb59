/*
 * Holds one help tip per row; TroopSkillDefine.tipsID refers to these rows.
 */
namespace Tables;

/// <summary>Help tips.</summary>
public class HelpTipsDefine
{
    public int ID;
    public int l_typeID;
    public int width;
    public int l_data1;
    public int l_data2;
    public int l_data3;
    public int l_data4;
    public int l_data5;
}
