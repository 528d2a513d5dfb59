/*
 * Serves the forge's tab for breaking down equipment. Show has ForgeOrders filter and sort the
 * pieces, selects one and fills the list; a click on a tile selects another and redraws. The
 * button leads through EquipLooks to BagProxy.ResolveEquipment, and OnItemChanged learns the
 * outcome from the bag instead of a reply. The steps share m_curSelectResolveItem, which must be
 * set before the list is drawn.
 */
namespace Client;

/// <summary>The equipment that the player owns, and the materials that each piece would give back.</summary>
internal sealed class DecomposingPage : ForgeWindowPage
{
    private const int WornText = 182046, EmptyText = 1976024;

    private readonly TileList<EquipItemInfo> m_list;
    private EquipItemInfo? m_curSelectResolveItem;

    public DecomposingPage(UI_Win_EquipView window) : base(window)
    {
        m_list = new(window.m_sv_list_view_ListView, Columns, FillRow);
        window.m_btn_resolve.OnClick(Decompose);
    }

    public override EquipType FirstTab => EquipType.Decomposable;

    public override int FirstSortText => 182053;

    public override int MaterialsText => 182066;

    public override int DescriptionText => 182078;

    public override void Refresh() => Show(m_curSelectResolveItem?.ItemID ?? 0);

    /// <summary>A piece is noticed to be broken down when the last of its kind leaves the bag.</summary>
    public override void OnItemChanged()
    {
        var bag = Proxy<BagProxy>();
        if (m_curSelectResolveItem is not { } piece || !bag.ItemIdChangeList.Contains(piece.ItemID) || bag.GetItemNum(piece.ItemID) > 0)
            return;

        // The field still holds the piece that has left the bag, so its materials can be looked up
        // before ChangeTab replaces the selection.
        var gains = MaterialsOf(piece)
            .ConvertAll(gain => Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)EnumRewardType.Item, gain.Id, gain.Count));
        if (gains.Count > 0)
            Notify(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = gains });
        // No wanted id is passed, so the first piece listed is selected in place of the one that
        // is gone.
        ChangeTab(Tab);
    }

    protected override void Show(int wantedId)
    {
        var listed = ForgeOrders.Pieces(Proxy<BagProxy>().GetEquipItems(), Tab, (ResolveEquipSortType)Sort);
        // Selecting comes before filling, because FillRow compares each piece with the selection
        // to mark its tile. An empty list selects null, which clears the detail.
        Select(listed.Find(piece => piece.ItemID == wantedId) ?? listed.FirstOrDefault());
        m_list.Show(listed);
        m_list.Centre(m_curSelectResolveItem);
        SayIfEmpty(listed.Count, EmptyText);
    }

    /// <summary>
    /// Zip pairs ids and counts by place and stops at the shorter list. A piece without a row in
    /// the table gives an empty list.
    /// </summary>
    private static List<(int Id, int Count)> MaterialsOf(EquipItemInfo? piece) =>
        Data.Find<EquipDefine>(piece?.ItemID ?? 0) is { } row ? [.. row.decomposeMaterial.Zip(row.decomposeMaterialNum)] : [];

    private void Select(EquipItemInfo? piece)
    {
        m_curSelectResolveItem = piece;
        ShowDetail(piece?.ItemID ?? 0, MaterialsOf(piece), isForging: false);
        if (piece == null)
            return;

        View.m_UI_Item_EquipAtt.SetEquipItemInfo(piece);
        View.m_btn_resolve.SetVisible(true);
        View.m_pl_ues.SetVisible(piece.HeroID != 0);
        if (piece.HeroID != 0)
            View.m_UI_Model_CaptainHead.SetHero((int)piece.HeroID);
    }

    private void FillRow(SceneObject row, EquipItemInfo[] pieces) =>
        row.ViewAs<UI_Item_EquipLiistItem_SubView>().Tiles.Fill(pieces.Length, (tile, i) =>
            tile.SetResolveInfo(pieces[i], pieces[i] == m_curSelectResolveItem, () =>
            {
                Select(pieces[i]);
                m_list.Redraw();
            }));

    private void Decompose()
    {
        // Only a worn piece has to pass the march check. The order is handed to AskIfWorn as a
        // callback, which decides when it is sent.
        if (m_curSelectResolveItem is { } piece && (piece.HeroID == 0 || !EquipLooks.RefusedOnMarch(piece.HeroID)))
            EquipLooks.AskIfWorn(piece, WornText, () => Proxy<BagProxy>().ResolveEquipment(piece.ItemID));
    }
}
