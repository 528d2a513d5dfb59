/*
 * Shows the icon and name of one talent type and keeps its row, so that a tap on either of its two
 * buttons can open the matching tip.
 */
namespace Client;

/// <summary>One of a hero's three kinds of talent. A tap explains it.</summary>
public partial class UI_Model_CaptainTalent_SubView
{
    private HeroTalentTypeDefine? m_config;

    public void SetTalentId(int id)
    {
        m_config = Data.Get<HeroTalentTypeDefine>(id);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, m_config.icon1);
        m_btn_text_LanguageText.Set(m_config.l_talentID);
    }

    public void OnClick()
    {
        // A tap can come before SetTalentId has supplied a row.
        if (m_config == null)
            return;

        HelpTip.CreateTip(Text(m_config.l_tipsID), gameObject).SetStyle(HelpTipData.Style.arrowUp)
            .SetOffset(m_root_RectTransform.Rect.Height / 2).Show();
    }

    protected override void BindEvent()
    {
        m_UI_Model_CaptainTalent_GameButton.OnClick(OnClick);
        m_btn_btn_GameButton.OnClick(OnClick);
    }
}
