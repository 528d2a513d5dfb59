namespace Client;

/// <summary>A row of two tiles.</summary>
public partial class UI_Item_EquipLiistItem_SubView
{
    public UI_Item_EquipItem_SubView[] Tiles => [m_UI_Item_EquipItem0, m_UI_Item_EquipItem1];
}
