namespace Tables;

/// <summary>Alliance flag parts.</summary>
public class AllianceSignDefine
{
    public int ID;
    public int type;
    public string showIcon = "";
    public string realityIcon = "";
    [Colour]
    public string colour = "";
}
