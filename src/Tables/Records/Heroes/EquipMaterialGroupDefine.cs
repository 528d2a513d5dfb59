namespace Tables;

/// <summary>Material and equipment groups with name and icon.</summary>
public class EquipMaterialGroupDefine
{
    public int ID { get; set; }
    public int group;
    public int l_nameID;
    public string icon = "";
}
