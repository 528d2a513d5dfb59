namespace Tables;

/// <summary>Alliance gift types.</summary>
public class AllianceGiftTypeDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    public int group;
    public int levelFlag;
    public int lastTime;
    public string iconImg = "";
}
