namespace Tables;

/// <summary>VIP levels.</summary>
public class VipDefine
{
    public int id;
    public int l_nameID;
    public int level;
    public int point;
    public int freeBox;
    public int specialBox;
    public int price;
    public int specialBoxName;
    public string icon = "";
    public int mailID;
    public int noticeMail;
    public int specialBoxMail;
    public int specialboxhero;
}
