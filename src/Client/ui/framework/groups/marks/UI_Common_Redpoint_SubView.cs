using System.Globalization;

namespace Client;

/// <summary>The red dot that marks something new or pending.</summary>
public partial class UI_Common_Redpoint_SubView
{
    /// <summary>The dot with a number, however large; nothing is seen for 0 or less.</summary>
    public void ShowRedPoint(int count)
    {
        gameObject.SetActive(count >= 0);
        m_lbl_num_LanguageText.text = count.ToString(CultureInfo.InvariantCulture);
        m_img_redpoint_PolygonImage.SetVisible(false);
        m_img_redpointNum_PolygonImage.SetVisible(count > 0);
    }

    /// <summary>The plain dot, if the count is above 0.</summary>
    public void ShowSmallRedPoint(int count)
    {
        gameObject.SetActive(count > 0);
        m_img_redpoint_PolygonImage.SetVisible(count > 0);
        m_img_redpointNum_PolygonImage.SetVisible(false);
    }

    public void HideRedPoint() => gameObject.SetActive(false);
}
