namespace Client;

/// <summary>A row of four materials.</summary>
public partial class UI_Item_MaterialElement_SubView
{
    public UI_Model_ItemAndName_SubView[] Cells => [m_UI_Item1, m_UI_Item2, m_UI_Item3, m_UI_Item4];
}
