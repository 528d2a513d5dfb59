/*
 * Sets title, subtitle, time and picture from what MailTexts makes of the mail and its kind; a
 * mail without a poster hides the picture and loads no sprite.
 */
namespace Client;

/// <summary>The head of every mail's body.</summary>
public partial class UI_Item_MailTitle_SubView
{
    public void Refresh(MailDefine kind, EmailInfo mail)
    {
        m_lbl_title_LanguageText.text = MailTexts.TitleOf(mail, kind);
        m_lbl_desc_LanguageText.text = MailTexts.SubtitleOf(mail, kind);
        m_lbl_time_LanguageText.text = UIHelper.GetClientLongTimeFormat(MailTexts.TimeOf(mail));
        var poster = MailTexts.PosterOf(mail, kind);
        m_img_bg_PolygonImage.SetVisible(poster.Length > 0);
        if (poster.Length > 0)
            ClientUtils.LoadSprite(m_img_bg_PolygonImage, poster);
    }
}
