/*
 * Describes the currencies; ItemDefine.subType refers to these rows for items of type 1.
 */
namespace Tables;

/// <summary>Currencies.</summary>
[Numbered]
public class CurrencyDefine
{
    public int ID;
    public string name = "";
    public int l_desID;
    public int itemSubType;
    [Sprite]
    public string iconID = "";
    public int tips;
}
