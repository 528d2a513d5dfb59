using Engine.UI;

namespace Client;

/// <summary>The bundles: a card for each group, those that are sold out last.</summary>
public partial class UI_Item_ChargeSuperGift_SubView
{
    /// <summary>In the order of the cards.</summary>
    private List<RechargeSaleDefine> m_bundles = [];

    public override void Show()
    {
        ReachScreenEdge(m_sv_list_ListView);
        List<RechargeSaleDefine> bundles =
            [.. (Malls.GetSuperGiftList() ?? []).OrderBy(row => (Malls.isSuperGiftbought(row.group, row.id), row.id))];

        // A group's next bundle takes the place of the one that is bought: the store asks before each purchase.
        m_sv_list_ListView.FillSteadily(bundles, row => (row.group, null), shown =>
        {
            m_bundles = shown;
            return new() { ItemEnter = item => ShowBundle(item.go!.ViewAs<UI_Item_ChargeSuperGiftItem_SubView>(), shown[item.index]) };
        });
    }

    protected override void BindEvent() => OnBought(CmdConstant.UpdateSuperGiftInfo, group =>
        RowAt<UI_Item_ChargeSuperGiftItem_SubView>(m_sv_list_ListView, m_bundles.FindIndex(row => row.group == group))?.FlyRewards());

    private void ShowBundle(UI_Item_ChargeSuperGiftItem_SubView card, RechargeSaleDefine row)
    {
        card.m_sv_list_ListView.SetParentListView(m_sv_list_ListView);
        card.RefreshUI(row);
    }
}
