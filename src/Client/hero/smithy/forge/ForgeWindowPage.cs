namespace Client;

/// <summary>One of the two pages of the forge. They share the window's list and its detail.</summary>
internal abstract class ForgeWindowPage(UI_Win_EquipView window)
{
    protected const int Columns = 2;

    /// <summary>The place of the chosen order in the sort menu.</summary>
    public int Sort { get; private set; }

    public EquipType Tab { get; private set; }

    /// <summary>What the first tab stands for.</summary>
    public abstract EquipType FirstTab { get; }

    /// <summary>The texts of the four orders follow each other.</summary>
    public abstract int FirstSortText { get; }

    public abstract int MaterialsText { get; }

    public abstract int DescriptionText { get; }

    protected UI_Win_EquipView View => window;

    /// <summary>Selects the wanted piece if the tab lists it, else the first.</summary>
    public void ChangeTab(EquipType tab, int wantedId = 0)
    {
        Tab = tab;
        View.m_lbl_listType_LanguageText.Set(Data.Get<EquipMaterialGroupDefine>((int)tab).l_nameID);
        View.m_btn_arr_GameButton.SetVisible(tab != EquipType.Compose);
        Show(wantedId);
    }

    public void ChangeSort(int sort)
    {
        Sort = sort;
        Refresh();
    }

    /// <summary>Lists the tab anew and keeps the selection if it can.</summary>
    public abstract void Refresh();

    public abstract void OnItemChanged();

    protected abstract void Show(int wantedId);

    /// <summary>The picture, attributes and materials of a piece, or none of them for 0; the page shows its button afterwards.</summary>
    protected void ShowDetail(int itemId, List<(int Id, int Count)> materials, bool isForging)
    {
        View.m_UI_Model_Equip.SetVisible(itemId != 0);
        View.m_UI_Item_EquipAtt.SetVisible(itemId != 0);
        View.m_lbl_materialTitle_LanguageText.SetVisible(itemId != 0);
        View.m_pl_ues.SetVisible(false);
        View.m_btn_make.SetVisible(false);
        View.m_btn_quick.SetVisible(false);
        View.m_btn_resolve.SetVisible(false);
        View.m_UI_Item_EquipMaterialList.Repeat(materials.Count, (tile, i) => tile.SetInfo(materials[i].Id, materials[i].Count, isForging));
        if (itemId != 0)
            View.m_UI_Model_Equip.Show(itemId);
    }

    protected void SayIfEmpty(int count, int textId)
    {
        View.m_lbl_empty_LanguageText.SetVisible(count == 0);
        View.m_lbl_empty_LanguageText.Set(textId);
    }
}
