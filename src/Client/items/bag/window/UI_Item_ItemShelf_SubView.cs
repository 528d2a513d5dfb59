namespace Client;

/// <summary>What the bag and the market share: the tabs, a grid of items, and the details of the one that is selected.</summary>
public partial class UI_Item_ItemShelf_SubView
{
    public const int Columns = 5;

    private const int OwnedText = 110001;

    /// <summary>In the order of <see cref="BagItemType"/>.</summary>
    public UI_Item_ShelfTab_SubView[] Tabs => [m_ck_res, m_ck_speed, m_ck_gain, m_ck_equip, m_ck_other];

    /// <param name="tab">Is selected without a call.</param>
    /// <param name="chosen">Told each tab that the player chooses.</param>
    public void OpenOn(BagItemType tab, Action<BagItemType> chosen)
    {
        m_img_topBg_GameToggleGroup.CreateGroup((int)tab - 1, isToggle: false);
        m_img_topBg_GameToggleGroup.AddListener(index =>
        {
            PaintTabs();
            chosen((BagItemType)(index + 1));
        });
        PaintTabs();
    }

    /// <summary>Without items only the label that says so is shown.</summary>
    public void ShowItems(int count, Action<UI_Item_Bag_SubView, int> fill, bool rewind)
    {
        m_pl_list.SetVisible(count > 0);
        m_pl_detail_PolygonImage.SetVisible(count > 0);
        m_lbl_no_item_LanguageText.SetVisible(count == 0);
        if (count > 0)
            m_sv_list_view_ListView.FillGrid(count, Columns, (BagColElement row) => row.ElemItemList, fill, rewind);
    }

    public void ShowDetail(ItemDefine item)
    {
        m_pl_item.Refresh(item);
        if (RS.ItemDescQualityBg.ElementAtOrDefault(item.level - 1) is { } backdrop)
            ClientUtils.LoadSprite(m_img_item_quality_PolygonImage, backdrop);
        m_lbl_item_name_LanguageText.text = ItemTips.NameOf(item);
        m_lbl_detail_LanguageText.text = ItemTips.DescriptionOf(item);
        ShowOwned(item);
    }

    public void ShowOwned(ItemDefine item) =>
        m_lbl_own_num_LanguageText.Set(OwnedText, ClientUtils.FormatComma(Proxy<BagProxy>().GetItemNum(item.item_id)));

    private void PaintTabs()
    {
        foreach (var tab in Tabs)
        {
            var color = tab.m_UI_Item_ShelfTab_GameToggleTab.isOn ? ColorEnumType.Selected : ColorEnumType.Unselect;
            tab.m_lbl_name_LanguageText.Color = ColorHelper.ColorOf(color);
        }
    }
}

/// <summary>A row of the grid.</summary>
public partial class BagColElement
{
    public UI_Item_Bag_SubView[] ElemItemList => field ??= [m_cell1, m_cell2, m_cell3, m_cell4, m_cell5];
}
