namespace Client;

/// <summary>A hero's eight slots.</summary>
public partial class UI_Item_EquipUse_SubView
{
    public IEnumerable<(EquipSlot Slot, UI_Item_CaptainEquipUse_SubView Cell)> Cells => EquipSlot.All.Zip(
        [m_UI_Equipslo1, m_UI_Equipslo2, m_UI_Equipslo3, m_UI_Equipslo4, m_UI_Equipslo5, m_UI_Equipslo6, m_UI_Equipslo7, m_UI_Equipslo8]);

    /// <summary>Only the quality of what is worn, for a small group.</summary>
    public void ShowThumbnails(HeroProxy.Hero hero)
    {
        foreach (var (slot, cell) in Cells)
            cell.InitEquipForThumbnail(slot.Key, hero);
    }
}
