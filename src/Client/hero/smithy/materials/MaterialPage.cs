using Engine.UI;

namespace Client;

/// <summary>A page of the materials window: a list of materials on the left, and a panel on the right.</summary>
internal abstract class MaterialPage
{
    private const int Columns = 4;

    private readonly RectTransform[] m_panels;

    protected MaterialPage(UI_Win_MaterialView window, ListView list, params RectTransform[] panels)
    {
        (View, m_panels) = (window, panels);
        List = new(list, Columns, FillRow, (row, title) => row.ViewAs<UI_Item_MaterialTitle_SubView>().SetTitle(title));
    }

    protected static BagProxy Bag => Proxy<BagProxy>();

    protected UI_Win_MaterialView View { get; }

    protected TileList<EquipMaterialDefine> List { get; }

    protected EquipMaterialDefine? Selected { get; set; }

    /// <summary>The left panel.</summary>
    public RectTransform Materials => m_panels[0];

    public void SetVisible(bool isVisible) => Array.ForEach(m_panels, panel => panel.SetVisible(isVisible));

    public abstract void Enter();

    /// <summary>After the bag has changed.</summary>
    public abstract void Refresh();

    /// <summary>The bag's materials or drawings, group by group.</summary>
    protected static List<EquipMaterialDefine> Held(MaterialType type) =>
    [
        .. Bag.GetMaterialItems().Values.Select(item => item.MaterialDefine).OfType<EquipMaterialDefine>()
            .Where(row => row.order >= (int)MaterialType.Drawing == (type == MaterialType.Drawing)).OrderBy(row => (row.group, row.order)),
    ];

    /// <summary>The icon of what has been gained flies to the bag.</summary>
    protected static void Fly(int itemId, UI_Model_Item_SubView from)
    {
        if (itemId != 0)
            FindMediator<GlobalEffectMediator>()?.FlyItemEffect(itemId, 0, from.m_root_RectTransform);
    }

    /// <summary>Lists the materials under their titles. A selection that is used up gives way to the first that can be used.</summary>
    protected void ShowGroups(List<EquipMaterialDefine> held, Predicate<EquipMaterialDefine> canBeUsed, bool rewind)
    {
        if (Selected == null || !held.Contains(Selected))
            Selected = held.Find(canBeUsed);
        View.m_lbl_empty_LanguageText.SetVisible(held.Count == 0);
        List.Show(held, TitleOf, rewind);
    }

    protected virtual bool HasRedDot(EquipMaterialDefine material) => false;

    protected abstract void OnClick(EquipMaterialDefine material);

    private static string TitleOf(EquipMaterialDefine material) =>
        Data.All<EquipMaterialGroupDefine>().FirstOrDefault(row => row.group == material.group) is { } group ? Text(group.l_nameID) : "";

    private void FillRow(SceneObject row, EquipMaterialDefine[] materials) =>
        row.ViewAs<UI_Item_MaterialElement_SubView>().Cells.Fill(materials.Length, (cell, i) =>
        {
            var (material, item) = (materials[i], Data.Get<ItemDefine>(materials[i].itemID));
            cell.m_UI_Model_Item.Refresh(item, Bag.GetItemNum(item.item_id), material == Selected, isShowRedPoint: HasRedDot(material));
            cell.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() => OnClick(material));
            cell.m_lbl_itemName_LanguageText.text = ItemTips.NameOf(item);
        });
}
