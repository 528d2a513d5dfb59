/*
 * Fills a shared card from its kind's table row, which gives the title, pattern, colour and icon,
 * and from the share's own words.
 */
namespace Client;

/// <summary>The card of a shared place or report.</summary>
public partial class UI_Model_ChatShare_SubView
{
    public void SetInfo(ChatShareData share, Action tapped)
    {
        var (row, (subject, coordinates)) = (Data.Get<ChatShareDefine>((int)share.SubType), share.Words());
        m_lbl_locationtip_LanguageText.Set(row.l_titleID);
        // An empty subject bypasses the pattern, so the coordinates are shown bare.
        m_lbl_content_LanguageText.text = subject == "" ? coordinates : Text(row.l_desID, subject, coordinates).Trim();
        m_img_tipbg_PolygonImage.Color = Color.Parse(row.color);
        ClientUtils.LoadSprite(m_img_location_PolygonImage, row.iconID);
        m_UI_Model_ChatShare_GameButton.OnClick(tapped);
    }
}
