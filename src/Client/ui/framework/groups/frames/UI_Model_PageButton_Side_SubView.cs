namespace Client;

/// <summary>A side tab that its window lights itself.</summary>
public partial class UI_Model_PageButton_Side_SubView
{
    public void HideLight(bool isHideLight)
    {
        m_img_highLight_PolygonImage.SetVisible(!isHideLight);
        m_img_dark_PolygonImage.SetVisible(isHideLight);
    }
}
