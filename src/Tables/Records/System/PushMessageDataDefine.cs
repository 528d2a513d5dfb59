namespace Tables;

/// <summary>Push message texts per language (cn, en, ja, tw, de, ar) with group and cover flag.</summary>
public class PushMessageDataDefine
{
    public int ID;
    [Refers<PushMessageGroupDefine>]
    public int group;
    public string cnMessage = "";
    public string enMessage = "";
    public string jaMessage = "";
    public string twMessage = "";
    public int isCover;
    public string deMessage = "";
    public string arMessage = "";
}
