namespace Tables;

/// <summary>Super-gift sales.</summary>
public class RechargeSaleDefine
{
    public int id;
    public int l_nameID;
    public int group;
    public int gears;
    public int price;
    public int alliance_gift;
    public int giftType;
    public string data1 = "";
    public int data2;
    public int itemPackage;
    public int l_desID1;
    public int desData1;
    public int l_desID2;
    public int desData2;
    public int l_discountID;
    public int discountData;
    public int l_labelID;
    public string background = "";
    [Colour]
    public string bannerColour = "";
    public string baseRes = "";
    public int rechargeProgress;
    public int mailID;
}
