/*
 * Offers a free box and a list of bargains for the day. Show draws both, and messages about the
 * box or the bargains redraw what they concern. A click on the box sends a claim through
 * ChargePage.Claim, and the box opens only when the server has granted it.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The day's free box and its bargains.</summary>
public partial class UI_Item_ChargeDayCheap_SubView
{
    private const int ClaimedText = 570009, ReadyText = 762149;

    /// <summary>
    /// Kept between calls, because the purchase handler finds a card by its index in this list; its
    /// order must match the cards on screen.
    /// </summary>
    private readonly List<RechargeDailySpecialDefine> m_bargains = [];

    public override void Show()
    {
        ShowFreeBox();
        ReachScreenEdge(m_sv_list_ListView);
        Malls.GetCurDailyPackageConfigs(m_bargains);
        // Sorted before the fill, as the cards take their rows by index.
        m_bargains.Sort((a, b) => a.id.CompareTo(b.id));
        m_sv_list_ListView.Fill<UI_Item_ChargeDayCheapItem_SubView>(m_bargains.Count, (card, i) => card.RefreshUI(m_bargains[i]));
    }

    protected override void BindEvent()
    {
        m_btn_box_GameButton.OnClick(OpenFreeBox);
        Hear(CmdConstant.UpdateFreeDailyBoxInfo, ShowFreeBox);
        Hear(CmdConstant.UpdateDailySpecialInfo, Show);
        OnBought(CmdConstant.UpdateDailySpecialInfo, id =>
            RowAt<UI_Item_ChargeDayCheapItem_SubView>(m_sv_list_ListView, m_bargains.FindIndex(row => row.id == id))?.FlyRewards());
    }

    private void OpenFreeBox()
    {
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(Data.Config.rechargeDailyGift) ?? [];
        Claim<MsgGS2CLRechargeReceiveDailyReply>(Malls.GetDailyFreeBox, rewards, () =>
        {
            // ShowFreeBox is handed to the animation as its callback, to bring text, button and
            // glow in line with the claimed state.
            m_UI_AnimationBox.OpenBoxAni(ShowFreeBox);
            UIHelper.FlyRewardEffect(m_btn_box_GameButton.Object.Rect(), rewards, sendTips: true);
        });
    }

    private void ShowFreeBox()
    {
        var isOpened = Malls.IsFreeGiftGot();
        m_lbl_get_LanguageText.Set(isOpened ? ClaimedText : ReadyText);
        m_UI_AnimationBox.SetBox(isOpened, !isOpened, m_btn_box_GameButton);
        // An opened box takes no more clicks, so it can't be claimed again from here.
        m_btn_box_GameButton.Interactable = !isOpened;
        m_UI_Effect.SetVisible(!isOpened);
    }
}
