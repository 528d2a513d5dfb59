namespace Client;

/// <summary>Two offers side by side.</summary>
public partial class UI_Item_VipStoreList_SubView
{
    public UI_Item_VipStoreItem_SubView[] Halves => [m_UI_Item_VipStoreItem1, m_UI_Item_VipStoreItem2];
}
