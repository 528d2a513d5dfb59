namespace Tables;

/// <summary>Windows that a jump can open.</summary>
public class OpenUiDefine
{
    public int ID;
    public string nameID = "";
    public int UIType;
    public int systemOpen;
    public int buildType;
    public int activity;
    public int recharge;
}
