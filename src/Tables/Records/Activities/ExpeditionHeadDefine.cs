namespace Tables;

/// <summary>Expedition store heads.</summary>
public class ExpeditionHeadDefine
{
    public int ID { get; set; }
    public int itemID;
    public int heroID;
    public int price;
}
