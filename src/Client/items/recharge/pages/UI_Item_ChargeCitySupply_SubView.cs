/*
 * Lists the supply cards by id, lets the player claim a running card's package and opens a panel
 * with a card's details. Show fills the list and wires each card's buttons to its row. A claim
 * goes through ChargePage.Claim and is celebrated once the server has agreed, while a purchase is
 * heard through OnBought and sends gems flying from the card.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The supply cards, owned or not.</summary>
public partial class UI_Item_ChargeCitySupply_SubView
{
    private const int ReceivedText = 300237;
    private const float LastCardShift = 140;

    /// <summary>
    /// Sorted by id in Show and in the purchase handler alike, so that an index found in one is the
    /// card's place in the other.
    /// </summary>
    private static List<RechargeSupplyDefine> Cards => [.. Data.All<RechargeSupplyDefine>().OrderBy(row => row.id)];

    public override void Show()
    {
        ReachScreenEdge(m_sv_list_ListView);
        var rows = Cards;
        m_sv_list_ListView.Fill<UI_Item_ChargeCitySuppyItem_SubView>(rows.Count, (card, index) =>
        {
            card.RefreshUI(rows[index]);
            card.m_btn_get.m_btn_languageButton_GameButton.OnClick(() => OnClaim(card, rows[index]));
            // The card at the edge is the last index, or index 0 in Arabic: of three cards, 2 or
            // 0. ShowPop moves the panel for that one.
            card.m_btn_tips_GameButton.OnClick(() => ShowPop(card, isLast: index == (LanguageUtils.IsArabic() ? 0 : rows.Count - 1)));
        });
    }

    protected override void BindEvent()
    {
        Hear(CmdConstant.PageClick, () => m_UI_Item_ChargeCitySupplyPop.SetVisible(false));
        OnBought(CmdConstant.UpdateSupplyInfo, id =>
        {
            // A card that is not on screen gives null, and then no gems fly.
            if (RowAt<UI_Item_ChargeCitySuppyItem_SubView>(m_sv_list_ListView, Cards.FindIndex(row => row.id == id)) is { } card)
                FlyGems(card.SupplyDefine!.give_gem, card.m_img_cur_PolygonImage.Object.Position);
        });
    }

    private static void Celebrate(List<RewardGroupData> rewards, RectTransform from)
    {
        // The effect sends no tips of its own, because the next statement names all rewards in a
        // single tip.
        UIHelper.FlyRewardEffect(from, rewards, sendTips: false);
        Tip.CreateTip(
            ReceivedText, string.Join(
            LanguageUtils.Culture.TextInfo.ListSeparator, rewards.Select(each => $"{LanguageUtils.getTextFormat(each.name)} ×{each.number}"))).Show();
    }

    private void OnClaim(UI_Item_ChargeCitySuppyItem_SubView card, RechargeSupplyDefine row)
    {
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(row.item_package) ?? [];
        Claim<MsgGS2CLRechargeReceiveSupplyReply>(
            () => Malls.GetSupply(row.id), rewards, () => Celebrate(rewards, card.m_img_card_PolygonImage.Object.Rect()!));
    }

    private void ShowPop(UI_Item_ChargeCitySuppyItem_SubView card, bool isLast)
    {
        var pop = m_UI_Item_ChargeCitySupplyPop;
        pop.SetInfo(card.SupplyDefine!);
        pop.m_pl_pos.Object.Position = card.m_btn_tips_GameButton.Object.Position;
        // The panel is placed at the card's tip button first and then shifted left, so this has to
        // follow the line that sets its position.
        if (isLast)
            pop.m_pl_pos.AnchoredPosition -= new Vector2(LastCardShift, 0);
    }
}
