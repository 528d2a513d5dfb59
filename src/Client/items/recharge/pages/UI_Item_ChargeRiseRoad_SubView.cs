/*
 * Shows the current stage of the road with its hero, rewards and progress, and a button that
 * either claims or leads to a page of the shop. Show asks the store for the stage and keeps it in
 * m_stage, from which the rewards and the jump target are read afterwards.
 */
using Protomsg;

namespace Client;

/// <summary>The stage of the road that the player's purchases lead to next.</summary>
public partial class UI_Item_ChargeRiseRoad_SubView
{
    private const int MissingText = 800050, WorthText = 800052;
    private const int Help = 5001;

    private RechargeFirstDefine? m_stage;

    private UI_Model_Item_SubView[] Slots => [m_UI_Model_Item1, m_UI_Model_Item2, m_UI_Model_Item3, m_UI_Model_Item4, m_UI_Model_Item5];

    /// <summary>
    /// Without a stage the group is 0, and a group that is not found gives an empty list.
    /// </summary>
    private List<RewardGroupData> Rewards => Proxy<RewardGroupProxy>().GetRewardDataByGroup(m_stage?.item_package ?? 0) ?? [];

    public override void Show()
    {
        // With no current stage the widgets stay as they were.
        if (!Malls.TryGetCurRiseRoadCfg(out var stage))
            return;

        // The hero is loaded only when the stage changes, so the comparison must come before
        // m_stage is overwritten.
        if (stage != m_stage)
            ShowHero(m_spin_char_SkeletonGraphic, stage.hero_show);
        // Rewards looks its group up through this field, so it must be set before the items are
        // shown.
        m_stage = stage;
        ClientUtils.LoadSprite(m_img_bg_PolygonImage, stage.background);
        m_lbl_des_LanguageText.Set(stage.l_desID);
        m_lbl_mes2_LanguageText.Set(WorthText, ClientUtils.FormatComma(stage.giftValue));
        ShowItems(Slots, Rewards);

        // Capped at the goal: 1200 points of 1000 show as 1000/1000, with nothing missing and the
        // label for it hidden.
        var points = Math.Min(Malls.GetCurRiseRoadPoint(), stage.need_denar);
        m_lbl_mes1_LanguageText.Set(MissingText, ClientUtils.FormatComma(stage.need_denar - points));
        m_lbl_mes1_LanguageText.SetVisible(points < stage.need_denar);
        // The divisor is at least 1, so a goal of 0 gives 0/1 and not a division by zero.
        m_pb_road_GameSlider.SetDefaultValue((double)points / Math.Max(1, stage.need_denar));
        m_lbl_road_LanguageText.text = $"{ClientUtils.FormatComma(points)}/{ClientUtils.FormatComma(stage.need_denar)}";
        m_btn_get.SetVisible(Malls.IsCanCollectCurRiseRoadReward());
        m_btn_charge.SetVisible(!Malls.IsCanCollectCurRiseRoadReward());
    }

    protected override void BindEvent()
    {
        m_btn_get.OnClick(OnClaim);
        // A stage without a known target page leads to the gem shop.
        m_btn_charge.OnClick(() => Notify(CmdConstant.JumpToChargeListByPageType,
            (int)(Malls.TryGetJumpToPageType(m_stage?.jump_type ?? 0, out var page) ? page : EnumRechargeListPageType.ChargeGemShop)));
        m_btn_help_GameButton.OnClick(() =>
            HelpTip.CreateTip(Help, m_btn_help_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    private void OnClaim()
    {
        // Read before the request, because m_stage may have moved to the next stage when the
        // flight starts.
        var rewards = Rewards;
        Claim<MsgGS2CLRechargeReceiveRiseReply>(
            Malls.ReceiveRiseRoad, rewards, () => UIHelper.FlyRewardEffect([.. Slots.Select(slot => slot.m_root_RectTransform)], rewards));
    }
}
