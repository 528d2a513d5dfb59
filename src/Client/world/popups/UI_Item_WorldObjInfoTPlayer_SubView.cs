namespace Client;

/// <summary>A player's head beside three lines, in a map object's pop-up.</summary>
public partial class UI_Item_WorldObjInfoTPlayer_SubView
{
    public void setLine1(string title, string value) => m_UI_Item_line1.setLine1(title, value);

    public void setLine2(string title, string value, string colorStr = "") => m_UI_Item_line2.setLine2(title, value, colorStr);

    public void setLine3(string title, string value) => m_UI_Item_line3.setLine3(title, value);
}
