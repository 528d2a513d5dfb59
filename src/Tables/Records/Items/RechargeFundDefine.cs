namespace Tables;

/// <summary>Growth-fund steps.</summary>
public class RechargeFundDefine
{
    public int id;
    public int needLv;
    public int gem;
    public string icon = "";
}
