/*
 * Draws one stage's node from its table row and the player's record, and lends its star display to
 * the chapter window's panel for the chosen stage.
 */
using Engine.UI;
using SprotoType;

namespace Client;

/// <summary>A stage on the chapter's road: a camp, or a boss's stronghold.</summary>
public partial class UI_Item_ExpeditionMapLevel_SubView
{
    public void Show(ExpeditionDefine level, ExpeditionInfo? record, bool isOpen, bool isChosen)
    {
        m_btn_btn_GameButton.SetInteractable(isOpen);
        var isBoss = level.type == (int)ExpeditionLevelType.Boss;
        // Exactly one of the four flags shows, by boss or not and open or not: an open boss stage
        // gets flag 3.
        m_img_flag1_PolygonImage.SetVisible(!isBoss && isOpen);
        m_img_flag2_PolygonImage.SetVisible(!isBoss && !isOpen);
        m_img_flag3_PolygonImage.SetVisible(isBoss && isOpen);
        m_img_flag4_PolygonImage.SetVisible(isBoss && !isOpen);
        m_lbl_level_LanguageText.text = $"{level.level}";
        m_pl_dark_GridLayoutGroup.SetVisible(isOpen);
        m_pl_star_GridLayoutGroup.SetVisible(isOpen);
        ShowStars([m_img_star1_PolygonImage, m_img_star2_PolygonImage, m_img_star3_PolygonImage], record);
        m_img_box_PolygonImage.SetVisible(ExpeditionProgress.HasChest(record));
        m_UI_10047.SetVisible(isChosen);
    }

    /// <summary>
    /// Two stars light indexes 0 and 1. A null record makes the comparison false, so no star shows.
    /// </summary>
    internal static void ShowStars(PolygonImage[] stars, ExpeditionInfo? record)
    {
        foreach (var (index, star) in stars.Index())
            star.SetVisible(record?.star > index);
    }
}
