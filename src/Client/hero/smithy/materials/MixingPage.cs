/*
 * Lists the materials or the drawings in the bag and asks the bag proxy to mix the selected one
 * into the item named by its mix field. Entering, changing the half, a changed bag and a tap all
 * end in SetMixItem, which draws the right panel from Selected. The QuickOperation shared with the
 * resolving page remembers what was last mixed, and offers to repeat it while that material stays
 * selected.
 */
namespace Client;

/// <summary>Several pieces of a material become one of the next grade, and fragments a drawing.</summary>
internal sealed class MixingPage : MaterialPage
{
    private const int LackingText = 182025, CountText = 145048, BestText = 100718;
    private const int MostPiecesShown = 10;

    private readonly QuickOperation m_quick;
    private MaterialType m_curMixPage = MaterialType.Material;

    public MixingPage(UI_Win_MaterialView window, QuickOperation quick)
        : base(window, window.m_sv_mix_ListView, window.m_pl_mix, window.m_pl_mix1)
    {
        m_quick = quick;
        window.m_ck_material_GameToggle.OnChosen(() => ChangeMixPage(MaterialType.Material));
        window.m_ck_picture_GameToggle.OnChosen(() => ChangeMixPage(MaterialType.Drawing));
        window.m_btn_mix.OnClick(() => MaterialMix(1, isMax: false));
    }

    /// <summary>The half and the material with which the page opens next, once.</summary>
    public (MaterialType Half, int ItemId)? Jump { get; set; }

    public override void Enter()
    {
        var (half, itemId) = Jump ?? (MaterialType.Material, 0);
        Jump = null;
        (half == MaterialType.Material ? View.m_ck_material_GameToggle : View.m_ck_picture_GameToggle).SetIsOnWithoutNotify(true);
        ChangeMixPage(half, Data.Find<EquipMaterialDefine>(itemId));
        // Only a jump that names an item scrolls to it. If the bag lacks that item, ShowGroups has
        // already put the first mixable material in Selected.
        if (itemId != 0)
            List.Centre(Selected);
    }

    public override void Refresh() => RefreshMix(rewind: false);

    public void FlyResult() => Fly(Selected?.mix ?? 0, View.m_img_mix);

    /// <summary>
    /// Marks drawing materials that suffice for one mixing: at a cost of 10, owning 9 shows no dot
    /// and owning 10 does.
    /// </summary>
    protected override bool HasRedDot(EquipMaterialDefine material) => material.mix != 0
        && Data.Get<ItemDefine>(material.itemID).typeGroup == (int)EquipItemType.DrawingMaterial
        && Bag.GetItemNum(material.itemID) >= material.mixCostNum;

    protected override void OnClick(EquipMaterialDefine material)
    {
        Selected = material;
        SetMixItem();
        List.Redraw();
    }

    private static Color ColorOf(bool isChosen) =>
        ColorHelper.Instance?.GetColor(isChosen ? ColorEnumType.Selected : ColorEnumType.Unselect) ?? Color.White;

    private void ChangeMixPage(MaterialType half, EquipMaterialDefine? wanted = null)
    {
        (m_curMixPage, Selected) = (half, wanted);
        // Comes before the redraw, so that the Offer made there finds nothing remembered and keeps
        // the quick buttons hidden.
        m_quick.Forget();
        View.m_cm_Label_LanguageText.Color = ColorOf(half == MaterialType.Material);
        View.m_cp_Label_LanguageText.Color = ColorOf(half == MaterialType.Drawing);
        RefreshMix(rewind: true);
    }

    private void RefreshMix(bool rewind)
    {
        ShowGroups(Held(m_curMixPage), material => material.mix != 0, rewind);
        // Has to follow ShowGroups, which may replace Selected.
        SetMixItem();
    }

    private void SetMixItem()
    {
        var result = Data.Find<ItemDefine>(Selected?.mix ?? 0);
        var (owned, needed) = (Bag.GetItemNum(Selected?.itemID ?? 0), Selected?.mixCostNum ?? 0);
        // No selection leaves the name blank, a material without a next grade shows BestText, and
        // otherwise the result is named.
        View.m_lbl_product_LanguageText.text = Selected == null ? "" : result == null ? Text(BestText) : ItemTips.NameOf(result);
        View.m_lbl_mix_quality_LanguageText.SetVisible(Selected != null && result == null);
        View.m_btn_mix.SetGrayAndDisable(result == null || owned < needed);
        View.m_pl_mix_result.SetVisible(result != null);
        if (result == null)
        {
            // A material without a result is still shown as a single tile with the number owned.
            // With no selection there are 0 tiles, so the callback never reads a null Selected.
            SetRequireMixItems(Selected == null ? 0 : 1, $"{owned}");
            m_quick.Hide();
            return;
        }

        View.m_img_mix.Refresh(result, 0, isRegisterListener: true);
        View.m_pl_mix_effect.SetQuality(result.level);
        // At most ten tiles are drawn, while the caption keeps the true number: a need of 12 shows
        // 10 tiles and the text for 12.
        SetRequireMixItems(Math.Min(needed, MostPiecesShown), owned < needed ? Text(LackingText, owned, needed) : Text(CountText, needed));
        // Offers whole mixings only: 17 owned at 5 each make 3. A need of 0 offers none instead of
        // dividing by zero.
        m_quick.Offer(Selected!.itemID, needed == 0 ? 0 : owned / needed, MaterialMix);
    }

    /// <summary>The last of the pieces bears the count.</summary>
    private void SetRequireMixItems(int pieces, string count) => View.m_img_mixItem.Repeat(pieces, (cell, i) =>
        cell.Refresh(Data.Get<ItemDefine>(Selected!.itemID), i == pieces - 1 ? count : "", isRegisterListener: true));

    /// <summary>
    /// Checks the stock for one mixing only; the quick buttons bring a count already limited by
    /// what SetMixItem offered.
    /// </summary>
    private void MaterialMix(long count, bool isMax)
    {
        AudioManager.Instance.PlaySound(AudioEvent.MaterialMix);
        if (Selected is not { } material || Bag.GetItemNum(material.itemID) < material.mixCostNum)
            return;

        m_quick.Remember(material.itemID);
        Bag.MixMaterial(material.itemID, count, isMax);
    }
}
