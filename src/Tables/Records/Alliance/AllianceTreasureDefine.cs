namespace Tables;

/// <summary>Alliance treasures.</summary>
public class AllianceTreasureDefine
{
    public int id;
    public int l_nameId;
    public int reqPoints;
    public int reward;
    public int lastTime;
    public string imgShow = "";
}
