namespace Client;

/// <summary>One star of a hero's row. It keeps its place while it is not lit.</summary>
public partial class UI_Model_HeadStar_SubView
{
    public void SetShow(bool show) => m_img_star_PolygonImage.Enabled = show;

    /// <summary>With the dark star behind it.</summary>
    public void SetShow2(bool show)
    {
        SetShow(show);
        m_img_stardark_PolygonImage.SetVisible(true);
    }
}
