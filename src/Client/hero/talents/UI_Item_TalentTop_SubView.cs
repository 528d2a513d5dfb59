namespace Client;

/// <summary>The foot of a tree: its name and the points spent on it. A tap says what it is for.</summary>
public partial class UI_Item_TalentTop_SubView
{
    private HeroProxy.Hero? m_hero;
    private int m_gainTreeId;

    public void InitData(HeroProxy.Hero hero, HeroTalentTypeDefine tree)
    {
        (m_hero, m_gainTreeId) = (hero, tree.ID);
        gameObject.SetActive(true);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, tree.icon);
        m_lbl_name_LanguageText.Set(tree.l_talentID);
        m_pl_mes_GameButton.OnClick(() => HelpTip.CreateTip(Text(tree.l_tipsID), gameObject).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    public void Refresh(int page) => m_lbl_Points_LanguageText.text = $"{m_hero?.GetTalentTreeActiveCountByIndex(page, m_gainTreeId) ?? 0}";
}
