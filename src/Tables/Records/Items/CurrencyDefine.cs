namespace Tables;

/// <summary>Currencies.</summary>
public class CurrencyDefine
{
    public int ID;
    public string name = "";
    public int l_desID;
    public int itemSubType;
    public string iconID = "";
    public int tips;
}
