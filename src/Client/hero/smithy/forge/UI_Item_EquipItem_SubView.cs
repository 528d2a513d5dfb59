/*
 * Draws a tile either for a recipe or for an owned piece. Both ways set each optional picture,
 * even those they hide, so a tile that is filled again keeps nothing from its last entry.
 */
namespace Client;

/// <summary>A tile in the forge's list: a recipe, or a piece that the player owns.</summary>
public partial class UI_Item_EquipItem_SubView
{
    /// <summary>A recipe that can be forged has a red dot until it has been selected that day.</summary>
    public void SetForgeInfo(ForgeEquipItemInfo entry, bool isSelected, Action select)
    {
        var bag = Proxy<BagProxy>();
        // This comes before the dot is worked out, so the selected tile loses its dot in the same
        // draw. A recipe that cannot be forged yet is not marked, so selecting it does not use up
        // its dot.
        if (isSelected && entry.IsForgeable)
            bag.AddForgeEquipIgnoreRedDot(entry.EquipID);

        var hasDot = entry.IsForgeable && bag.ShowForgeEquipRedDot(entry.EquipID);
        m_UI_Model_Item.Refresh(Data.Get<ItemDefine>(entry.EquipID), 0, isSelected, isShowRedPoint: hasDot);
        m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(select);
        // At most one of the two marks shows, since the second requires that the recipe is not
        // forgeable.
        m_img_can0_PolygonImage.SetVisible(entry.IsForgeable);
        m_img_can1_PolygonImage.SetVisible(entry is { IsForgeable: false, IsQuickForgeable: true });
        m_img_talent_PolygonImage.SetVisible(false);
        m_UI_Model_CaptainHead.SetVisible(false);
    }

    public void SetResolveInfo(EquipItemInfo piece, bool isSelected, Action select)
    {
        m_UI_Model_Item.Refresh(Data.Get<ItemDefine>(piece.ItemID), piece.ItemNum, isSelected);
        m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(select);
        m_img_can0_PolygonImage.SetVisible(false);
        m_img_can1_PolygonImage.SetVisible(false);
        m_img_talent_PolygonImage.SetVisible(piece.Exclusive != 0);
        if (Data.Find<HeroTalentTypeDefine>(piece.Exclusive) is { } talent)
            ClientUtils.LoadSprite(m_img_talent_PolygonImage, talent.equipIcon);
        m_UI_Model_CaptainHead.SetVisible(piece.HeroID != 0);
        if (piece.HeroID != 0)
            m_UI_Model_CaptainHead.SetHero((int)piece.HeroID);
    }
}
