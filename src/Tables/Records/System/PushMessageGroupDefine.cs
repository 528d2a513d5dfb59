/*
 * Describes a group that PushMessageDataDefine rows join through their group column.
 */
namespace Tables;

/// <summary>Push message groups.</summary>
public class PushMessageGroupDefine
{
    public int ID;
    public int l_title;
    public int l_desc;
    public int pushDefault;
}
