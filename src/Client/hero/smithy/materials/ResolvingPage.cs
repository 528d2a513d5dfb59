/*
 * Lists the materials in the bag and asks the bag proxy to split the selected one into the item
 * named by its split field. SetResolveItem draws the right panel from Selected after entering, a
 * tap or a changed bag. MaterialResolve checks the fee, remembers the material in the shared
 * QuickOperation and sends the count on.
 */
namespace Client;

/// <summary>One piece of a material becomes several of the grade below, for a fee.</summary>
internal sealed class ResolvingPage : MaterialPage
{
    private const int LowestText = 1976035;

    private readonly QuickOperation m_quick;

    public ResolvingPage(UI_Win_MaterialView window, QuickOperation quick)
        : base(window, window.m_sv_resolve_ListView, window.m_pl_resolve, window.m_pl_resolve1)
    {
        m_quick = quick;
        window.m_btn_resolve.OnClick(() => MaterialResolve(1, isMax: false));
    }

    public override void Enter()
    {
        // Makes ShowGroups choose the first material in the bag that can be split, whatever was
        // selected on an earlier visit.
        Selected = null;
        RefreshResolve(rewind: true);
    }

    public override void Refresh() => RefreshResolve(rewind: false);

    public void FlyResult() => Fly(Selected?.split ?? 0, View.m_img_resolveItem);

    protected override void OnClick(EquipMaterialDefine material)
    {
        Selected = material;
        SetResolveItem();
        // Redrawn because each cell is marked by comparing its material with Selected.
        List.Redraw();
    }

    private static long FundsFor(EquipMaterialDefine material) => Proxy<PlayerProxy>().GetResNumByType(material.splitCostCur);

    /// <summary>
    /// The smaller of the stock and what the funds pay for: 8 pieces and funds of 500 at a fee of
    /// 100 give 5. A fee of 0 gives 0, which avoids the division and leaves the quick buttons
    /// hidden.
    /// </summary>
    private static long GetCanResolveNum(EquipMaterialDefine material) =>
        material.splitCostCurNum == 0 ? 0 : Math.Min(Bag.GetItemNum(material.itemID), FundsFor(material) / material.splitCostCurNum);

    private void RefreshResolve(bool rewind)
    {
        ShowGroups(Held(MaterialType.Material), material => material.split != 0, rewind);
        // Has to follow ShowGroups, which may have changed the selection.
        SetResolveItem();
    }

    private void SetResolveItem()
    {
        var (item, output) = (Data.Find<ItemDefine>(Selected?.itemID ?? 0), Data.Find<ItemDefine>(Selected?.split ?? 0));
        View.m_img_resolve.SetVisible(item != null);
        View.m_img_resolve.Refresh(item, 0, isRegisterListener: true);
        View.m_lbl_ItemName_LanguageText.text = item == null ? "" : ItemTips.NameOf(item);
        // Blank without a selection, LowestText for a material that splits into nothing, and
        // otherwise the name of the output.
        View.m_lbl_product_LanguageText.text = item == null ? "" : output == null ? Text(LowestText) : ItemTips.NameOf(output);
        View.m_lbl_resolve_quality_LanguageText.SetVisible(item != null && output == null);
        View.m_pl_break.SetVisible(output != null);
        View.m_btn_resolve.SetInteractable(output != null);
        View.m_btn_resolve.ShowLineTwo(output != null);
        // The fee, the yield and the quick buttons below need both an output and a material.
        if (output == null || Selected is not { } material)
        {
            m_quick.Hide();
            return;
        }

        View.m_btn_resolve.SetIcon(Proxy<CurrencyProxy>().GeticonIdByType(material.splitCostCur));
        View.m_btn_resolve.SetNum(ClientUtils.FormatComma(material.splitCostCurNum));
        View.m_img_resolveItem.Repeat(material.splitGetNum, (cell, _) => cell.Refresh(output, 0, isRegisterListener: true));
        View.m_pl_resolve_effect.SetQuality(output.level);
        m_quick.Offer(material.itemID, GetCanResolveNum(material), MaterialResolve);
    }

    private void MaterialResolve(long count, bool isMax)
    {
        if (Selected is not { } material)
            return;

        // Tests the fee of one split only; a count from the quick buttons is already limited by
        // GetCanResolveNum. When the funds fall short, the currency proxy is told, and nothing is
        // remembered or sent.
        if (FundsFor(material) < material.splitCostCurNum)
        {
            Proxy<CurrencyProxy>().LackOfResourcesByType((EnumCurrencyType)material.splitCostCur, material.splitCostCurNum);
            return;
        }

        AudioManager.Instance.PlaySound(AudioEvent.MaterialResolve);
        m_quick.Remember(material.itemID);
        Bag.ResolveMaterial(material.itemID, count, isMax);
    }
}
