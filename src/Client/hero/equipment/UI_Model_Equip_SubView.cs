namespace Client;

/// <summary>The large picture of a piece of equipment, in the light of its quality.</summary>
public partial class UI_Model_Equip_SubView
{
    public void Init(EquipItemInfo? item)
    {
        if (item != null)
            Show(item.ItemID);
    }

    public void Show(int itemId)
    {
        var row = Data.Get<ItemDefine>(itemId);
        ClientUtils.LoadSprite(m_img_equip_PolygonImage, row.icon);
        m_pl_effect.SetQuality(row.level);
    }
}
