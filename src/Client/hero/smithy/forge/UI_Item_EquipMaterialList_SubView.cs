/*
 * Fills a tile with a material: for a piece broken down the amount gained, for a recipe the amount
 * owned against the amount needed, with a click that opens the material's sources.
 */
namespace Client;

/// <summary>A material that a recipe takes, or that a piece gives back.</summary>
public partial class UI_Item_EquipMaterialList_SubView
{
    private const int LackingText = 182025, EnoughText = 300001, GainText = 733378;

    public void SetInfo(int itemId, int count, bool isForge)
    {
        var item = Data.Get<ItemDefine>(itemId);
        m_UI_Model_Item.Refresh(item, 0, isRegisterListener: true);
        m_UI_Item_ItemEffect.SetQuality(item.level);
        if (!isForge)
        {
            m_lbl_num_LanguageText.Set(GainText, count);
            return;
        }

        var owned = Proxy<BagProxy>().GetItemNum(itemId);
        // Exactly the needed count is enough: 4 of 4 takes EnoughText, 3 of 4 LackingText.
        m_lbl_num_LanguageText.Set(owned < count ? LackingText : EnoughText, owned, count);
        m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() => UI.s_captainItemSource.Show(new CaptainItemSourceViewData
        {
            ResourceType = EnumResourceFromType.EquipForge, RequireItemId = itemId, NeedItemCount = count,
        }));
    }
}
