/*
 * Offers the growth fund for sale and lists its steps with the gems each one gives. Show rebuilds
 * everything from the store's state and runs again when the player's level or VIP level rises. A
 * row's button leads to OnClaim, which sends the request and hands over the gems to announce and
 * to fly.
 */
using Protomsg;

namespace Client;

/// <summary>The growth fund and its steps, those that can be claimed first.</summary>
public partial class UI_Item_ChargeGrowing_SubView
{
    private const int NeedsVipText = 800090;

    private static bool IsVipEnough => Proxy<PlayerProxy>().GetVipLevel() >= Data.Config.rechargeFundVipLimit;

    public override void Show()
    {
        m_btn_buy.m_lbl_Text_LanguageText.text = Malls.GetPriceString(Data.Config.rechargeFundPrice);
        m_btn_buy.Enable(IsVipEnough);
        m_btn_buy.SetVisible(!Malls.IsGrowthFundBought());
        m_lbl_tip_LanguageText.SetVisible(!Malls.IsGrowthFundBought());

        // Sorting is by the numeric value of the status, and steps of equal status keep their
        // table order. A null list counts as empty.
        List<RechargeFundDefine> steps = [.. (Malls.GetAllGrowthFundConfigs() ?? []).OrderBy(Malls.CheckGrowthFundItemStatus)];
        // Added up as long, so the total may exceed the range of int.
        m_lbl_total_LanguageText.text = ClientUtils.FormatComma(steps.Sum(step => (long)step.gem));
        m_sv_list_ListView.FillSteadily<UI_Item_ChargeGrowingItem_SubView, RechargeFundDefine>(steps, step => (step.id, null), (row, step) =>
        {
            row.RefreshUI(step, Malls.CheckGrowthFundItemStatus(step));
            // The position is read at the click, so the gems start there even if the row has moved
            // by the time they fly.
            row.m_btn_buy.m_btn_languageButton_GameButton.OnClick(() => OnClaim(step, row.m_img_icon_PolygonImage.Object.Position));
        });
    }

    protected override void BindEvent()
    {
        m_btn_buy.OnClick(OnClick);
        // The disabled button must react as well, since that is how a player below the VIP limit
        // gets the tip.
        m_btn_buy.AddDisableClickEvent(OnClick);
        Hear(CmdConstant.UpdateMainRoleLevel, Show);
        Hear(CmdConstant.VipLevelUP, Show);
    }

    private static void OnClick()
    {
        if (IsVipEnough)
            Malls.Buy(Data.Config.rechargeFundPrice);
        else
            Tip.CreateTip(NeedsVipText, Data.Config.rechargeFundVipLimit).Show();
    }

    private void OnClaim(RechargeFundDefine step, Vector3 from) =>
        Claim<MsgGS2CLRechargeReceiveFundReply>(
            () => Malls.GetGrowthFund(step.id), [RewardNews.Of(EnumCurrencyType.denar, step.gem)], () => FlyGems(step.gem, from));
}
