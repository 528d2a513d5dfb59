namespace Client;

/// <summary>One of the orders in which heroes can be listed.</summary>
public partial class UI_Item_CaptionArrType_SubView
{
    public void AddClickEvent(Action call) => m_btn_btn_GameButton.AddClickEvent(call);

    public void SetSelected(bool bSelected) => m_img_img_PolygonImage.SetVisible(bSelected);
}
