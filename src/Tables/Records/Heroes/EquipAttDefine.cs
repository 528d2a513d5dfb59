/*
 * Ties an equipment attribute to its BuffTypeDefine row through attNew; EquipDefine and
 * EquipComposeDefine refer to these rows.
 */
namespace Tables;

/// <summary>Equipment attribute kinds.</summary>
public class EquipAttDefine
{
    public int ID { get; set; }
    [Refers<BuffTypeDefine>]
    public int attNew;
    public string att = "";
    public int l_nameID;
    [Sprite]
    public string icon = "";
    [Colour]
    public string color = "";
}
