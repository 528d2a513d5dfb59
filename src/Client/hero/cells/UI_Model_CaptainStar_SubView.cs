namespace Client;

/// <summary>One of the six large stars of a hero.</summary>
public partial class UI_Model_CaptainStar_SubView
{
    public void setHight(bool bHight) => m_img_starHighlight_PolygonImage.SetVisible(bHight);
}
