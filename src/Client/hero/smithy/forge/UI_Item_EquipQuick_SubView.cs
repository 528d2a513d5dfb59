namespace Client;

/// <summary>A material of a recipe, and what the bag would give for it.</summary>
public sealed class EquipQuickItemInfo
{
    public readonly int ItemID;
    public readonly long ItemNum;

    /// <summary>From the material itself down its grades; null if they do not suffice.</summary>
    public readonly Dictionary<int, long>? MaterialList = [];

    public EquipQuickItemInfo(int itemId, long count)
    {
        (ItemID, ItemNum) = (itemId, count);
        Proxy<BagProxy>().MakeMaterial(ref MaterialList, itemId, count);
    }
}

/// <summary>A row of the quick forge.</summary>
public partial class UI_Item_EquipQuick_SubView
{
    public void SetInfo(EquipQuickItemInfo material)
    {
        var item = Data.Get<ItemDefine>(material.ItemID);
        m_item_target.Refresh(item, 0, isRegisterListener: true);
        m_lbl_Num_LanguageText.text = $"{material.ItemNum}";
        m_UI_Item_ItemEffect.SetQuality(item.level);
        var used = material.MaterialList?.ToList() ?? [];
        m_UI_Model_Item.Repeat(used.Count, (tile, i) =>
            tile.Refresh(Data.Get<ItemDefine>(used[i].Key), used[i].Value, isRegisterListener: true));
    }
}
