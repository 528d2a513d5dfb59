/*
 * Shows the chosen recipe, its gold cost and its material rows, all read from the entry with which
 * the window was opened. Make sends no request itself: it raises EquipQuickForge, to which the
 * forge window listens, and closes.
 */
namespace Client;

/// <summary>Shows from which lower materials a recipe would be made up, and hands the forging back to the forge.</summary>
public sealed class UI_Win_EquipQuickMediator(SceneObject go) : WindowMediator<UI_Win_EquipQuickView>(go)
{
    private ForgeEquipItemInfo Entry => OpenData<ForgeEquipItemInfo>();

    protected override void Listen() => On(CmdConstant.UpdateCurrency, ShowMaterials);

    protected override void BindUIData()
    {
        view.m_UI_Model_Equip.Show(Entry.EquipID);
        view.m_UI_Item_EquipAtt.SetForgeItemInfo(Entry);
        view.m_btn_make.SetIcon(Proxy<CurrencyProxy>().GeticonIdByType(EnumCurrencyType.gold));
        view.m_btn_make.SetNum(ClientUtils.FormatComma(Entry.Recipe.costGold));
        ShowMaterials();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_make.OnClick(Make);
    }

    /// <summary>
    /// Builds each EquipQuickItemInfo anew, so that its MaterialList is worked out again from the
    /// bag.
    /// </summary>
    private void ShowMaterials() => view.m_sv_list_ListView.Fill<UI_Item_EquipQuick_SubView, EquipQuickItemInfo>(
        Entry.Materials.ConvertAll(need => new EquipQuickItemInfo(need.Id, need.Count)), (row, material) => row.SetInfo(material));

    private void Make()
    {
        // When the entry is refused for gold, nothing is announced and the window stays open.
        if (Entry.RefusedForGold())
            return;

        Notify(CmdConstant.EquipQuickForge);
        Close();
    }
}
