/*
 * Draws one talent of a tree in one of two sizes. Binding sets what stays the same for the node,
 * such as its size, picture and tap; painting is repeated whenever levels, page, marked way or
 * zoom change. Each paint must therefore set both outcomes of every choice, or a node would keep
 * the look of its last state.
 */
using static Client.TalentSkillState;

namespace Client;

/// <summary>A talent's node: a small gem, or a large picture. It is dim until it is learnt, and grey while it is locked.</summary>
public partial class UI_Item_TalentSkillView
{
    private const int LargeDot = 2;
    private const int LevelText = 180714;

    private static readonly Color s_notLearnt = new(0.5f, 0.5f, 0.5f, 1);

    public void Bind(HeroTalentGainTreeDefine row, Color treeColour, Action tapped)
    {
        m_img_enamel_01_PolygonImage.Color = m_img_enamel_02_PolygonImage.Color = treeColour;
        m_pl_mes_01.SetVisible(row.dotType == LargeDot);
        m_pl_mes_02.SetVisible(row.dotType != LargeDot);
        m_btn_fra_01_GameButton.OnClick(tapped);
        m_btn_fra_02_GameButton.OnClick(tapped);
        // Only the picture of the size in use is loaded; a dotType other than 2 counts as small.
        ClientUtils.LoadSprite(row.dotType == LargeDot ? m_img_icon_PolygonImage : m_img_kind_PolygonImage, row.icon);
    }

    public void Paint(Talent talent, bool isOnPath, bool showsLevel)
    {
        var (state, isLarge) = (talent.State, talent.Row.dotType == LargeDot);
        var frame = isLarge ? m_btn_fra_01_MakeChildrenGray : m_btn_fra_02_MakeChildrenGray;
        if (state == Invalid)
            frame.Gray();
        else
            frame.Normal();

        // Normal and MaxLevel both fall through to white, which shows the picture undimmed.
        m_img_icon_PolygonImage.Color = m_img_kind_PolygonImage.Color = m_img_img_02_PolygonImage.Color = state switch
        {
            Active => s_notLearnt,
            Invalid => CityObjData.ColorOf(isLarge ? ColorEnumType.TalentSkillBigGrat : ColorEnumType.TalentSkillSmallGray),
            _ => Color.White,
        };
        m_img_img_01_PolygonImage.Color = state == Active ? s_notLearnt : Color.White;
        m_img_cover_01_PolygonImage.SetVisible(isOnPath);
        m_img_cover_02_PolygonImage.SetVisible(isOnPath);
        m_img_learnt_PolygonImage.SetVisible(state is Normal or MaxLevel);
        // The level is hidden on locked talents, and on all while the trees are at their smallest.
        m_img_level_PolygonImage.SetVisible(showsLevel && state != Invalid);
        m_lbl_languageText_LanguageText.Set(LevelText, talent.Level, talent.MaxLevel);
    }
}
