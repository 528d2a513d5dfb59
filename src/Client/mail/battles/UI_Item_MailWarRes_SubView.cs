namespace Client;

/// <summary>The four resources that a battle has brought.</summary>
public partial class UI_Item_MailWarRes_SubView
{
    public void Refresh(Plunder plunder)
    {
        m_UI_Model_ResourcesFood.SetRes(plunder.Food, sign: 1);
        m_UI_Model_ResourcesWood.SetRes(plunder.Wood, sign: 1);
        m_UI_Model_ResourcesStone.SetRes(plunder.Stone, sign: 1);
        m_UI_Model_ResourcesGold.SetRes(plunder.Gold, sign: 1);
    }
}
