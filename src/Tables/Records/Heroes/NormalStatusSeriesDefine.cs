namespace Tables;

/// <summary>Status series.</summary>
public class NormalStatusSeriesDefine
{
    public int ID;
    public int nameID; // text id of the category title
    public int overlay;
    public int show;
    public int func;
}
