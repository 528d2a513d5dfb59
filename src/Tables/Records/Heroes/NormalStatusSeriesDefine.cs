namespace Tables;

/// <summary>Status series.</summary>
public class NormalStatusSeriesDefine
{
    public int ID;
    [Text]
    public int nameID; // text id of the category title
    public int overlay;
    public int show;
    [Among(1, 2)]
    public int func;
}
