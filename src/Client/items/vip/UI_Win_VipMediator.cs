using Protomsg;

namespace Client;

/// <summary>The player's VIP level with the day's points, above a page for each level.</summary>
public sealed class UI_Win_VipMediator(SceneObject go) : WindowMediator<UI_Win_VipView>(go)
{
    public const int DailyBoxGuide = 7, FreeBoxGuide = 8;

    private const int DailyPointsText = 800019, LoginDaysText = 800020, HighestText = 800026, HelpText = 800032, ReadyText = 762149;

    private VipPages m_pages = null!;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>The page on which a box waits; -1 if none does.</summary>
    public int GetClaimableBoxIndex() =>
        Player.IsReceivedVipReceivePrivilegeBox() && Player.IsVipSpecialBoxBought((int)Player.VipLevel) ? -1 : (int)Player.VipLevel;

    public int GetCurrShowIndex() => m_pages.Shown;

    public void ShowResAndCloseUI(bool isShown)
    {
        view.m_UI_Item_PlayerResources.SetVisible(isShown);
        view.m_UI_Model_Interface.m_btn_back_GameButton.SetVisible(isShown);
    }

    protected override void Listen()
    {
        On(CmdConstant.VipPointChange, () => RefreshView(smooth: true));
        On(CmdConstant.ContinueLoginDayChange, () => RefreshView(smooth: false));
        On(CmdConstant.VipLevelUP, OnVipLevelUp);
        On(CmdConstant.VipUpGradeViewClose, OnVipUpGradeClose);
        On(CmdConstant.VipDailyPointFlagChange, () =>
        {
            RefreshDailyPointBox(hasChanged: true);
            if (Player.IsReceivedVipDailyBox())
                UI.s_VipPointDayReward.Show();
        });
        On(CmdConstant.SystemDayTimeChange, () => RefreshDailyPointBox(hasChanged: false));
        On([CmdConstant.VipFreeBoxFlagChange, CmdConstant.VipSpecialBoxChange, CmdConstant.SystemDayTimeChange], () =>
            m_pages.Refresh(m_pages.Shown));
        On(CmdConstant.VipClaimFreeBox, ClaimFreeBox);
        On(CmdConstant.VipBuySpecialBox, BuySpecialBox);
    }

    protected override void BindUIData()
    {
        RefreshView(smooth: false);
        RefreshDailyPointBox(hasChanged: false);
        var page = view.data is FunctionJumpData jump ? jump.OpenUiConfig.UIType : OpenData(-1);
        m_pages = new VipPages(view);
        m_pages.Refresh(page < 0 ? (int)Player.GetVipLevel() : page);
        After(0, TriggerGuide);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_btn_pointBox_GameButton.OnClick(() =>
        {
            if (!view.m_pl_pointbox.IsOpened())
                Request<MsgGS2CLVipReceiveDailyBoxReply>(() => Send(new MsgCL2GSVipReceiveDailyBoxRequest()), missed: _ => TellPoints());
        });
        view.m_btn_add_GameButton.OnClick(() =>
        {
            UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kVipPoint });
            ShowResAndCloseUI(false);
        });
        view.m_btn_question_GameButton.OnClick(() =>
            HelpTip.CreateTip(Text(HelpText), view.m_btn_question_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    private static void TriggerGuide()
    {
        if (!Player.IsReceivedVipDailyBox())
            Notify(CmdConstant.FuncGuideTrigger, DailyBoxGuide);
        else if (!Player.IsReceivedVipReceivePrivilegeBox())
            Notify(CmdConstant.FuncGuideTrigger, FreeBoxGuide);
    }

    /// <summary>Opened again, the window shows them by itself.</summary>
    private static void TellPoints()
    {
        if (!UI.s_Vip.IsOpen && Player.GetVipDayPointInfo() is { point: var points })
            RewardNews.Tell([RewardNews.Of(EnumCurrencyType.vipPoint, points)]);
    }

    private void RefreshView(bool smooth)
    {
        view.m_lbl_vipDay_LanguageText.Set(LoginDaysText, Player.VipInfo.LoginDays);
        if (Player.GetCurVipInfo() is not { } level || Player.GetVipDayPointInfo() is not { } day)
        {
            Log.Warning($"获取当前VIP等级配置失败,请检查!!!Vip点数:{Player.VipPoint}");
            return;
        }

        var meter = PointMeter.Of(UseItemType.kVipPoint);
        ClientUtils.LoadSprite(view.m_img_vip_PolygonImage, level.icon);
        view.m_lbl_level_LanguageText.Set(level.l_nameID);
        view.m_lbl_vipPoint_LanguageText.Set(DailyPointsText, day.point);
        view.m_btn_add_GameButton.SetVisible(!meter.IsFull);
        view.m_lbl_barText_LanguageText.text =
            meter.IsFull ? Text(HighestText) : $"{ClientUtils.FormatComma(meter.Value)}/{ClientUtils.FormatComma(meter.Bound)}";
        view.m_pb_vipBar_SmoothBar.SetValue(meter.IsFull ? 1 : (double)meter.Value / meter.Bound, smooth);
    }

    private void RefreshDailyPointBox(bool hasChanged)
    {
        var (isReceived, label) = (Player.IsReceivedVipDailyBox(), view.m_lbl_boxTime_LanguageText);
        view.m_pl_pointbox.SetBox(isReceived, !isReceived, view.m_btn_pointBox_GameButton);
        view.m_img_redpoint_PolygonImage.SetVisible(!isReceived);
        view.m_UI_Effect_pointBox.SetVisible(!isReceived);
        view.m_UI_Effect_pointBox_open.SetVisible(isReceived && hasChanged);
        label.Color = ColorHelper.ColorOf(isReceived ? ColorEnumType.VipDailyBoxCountDown : ColorEnumType.VipDailyBoxClaim);
        label.StopCountdown();
        if (isReceived)
            Countdown(label, ServerNow + ServerTimeModule.Instance.GetDistanceUTCNextDayTime());
        else
            label.Set(ReadyText);
    }

    private void OnVipLevelUp()
    {
        if (Player.VipLevel == 0)
            return;

        m_pages.Refresh((int)Player.VipLevel);
        UI.s_VipUpGrade.Show();
        ShowResAndCloseUI(false);
    }

    private void OnVipUpGradeClose()
    {
        if (!Player.IsReceivedVipReceivePrivilegeBox())
            Notify(CmdConstant.FuncGuideCheck, FreeBoxGuide);
        if (!UI.s_useItem.IsOpen)
            ShowResAndCloseUI(true);
    }

    private void ClaimFreeBox()
    {
        if (Player.IsReceivedVipReceivePrivilegeBox())
            return;

        Request<MsgGS2CLVipReceivePrivilegeBoxReply>(new MsgCL2GSVipReceivePrivilegeBoxRequest(), reply =>
        {
            if (reply.ErrorCode == 0 && Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(reply.Ress) is { Count: > 0 } rewards)
                Notify(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = rewards });
        }, missed: reply => RewardNews.Tell(reply.Ress?.Res));
    }

    private void BuySpecialBox(int priceId)
    {
        if (!RechargeProxy.HideRecharge)
            Proxy<RechargeProxy>().Buy(priceId);
        else if (GameSettings.Current.DeveloperMode && !Player.IsVipSpecialBoxBought(m_pages.Shown))
            Send(new MsgCL2GSPMCommandRequest { Command = $"buyvipbox {m_pages.Shown}" });
    }
}
