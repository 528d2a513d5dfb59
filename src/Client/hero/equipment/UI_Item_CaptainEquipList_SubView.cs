/*
 * Spreads up to three items over the cells of one list entry.
 */
namespace Client;

/// <summary>Three candidates for a slot, set like a honeycomb.</summary>
public partial class UI_Item_CaptainEquipList_SubView
{
    public void InitEquipItemInfo(EquipItemInfo? item1, EquipItemInfo? item2, EquipItemInfo? item3, HeroProxy.Hero hero)
    {
        Show(m_UI_Item_CaptainEquipUse1, item1);
        Show(m_UI_Item_CaptainEquipUse2, item2);
        Show(m_UI_Item_CaptainEquipUse3, item3);

        void Show(UI_Item_CaptainEquipUse_SubView cell, EquipItemInfo? item)
        {
            // A null hides its cell but keeps the others in place, which lets the first entry
            // leave a gap beside the slot.
            cell.SetVisible(item != null);
            if (item != null)
                cell.InitEquipForList(item, hero);
        }
    }
}
