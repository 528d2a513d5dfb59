namespace Client;

/// <summary>At a quiet moment in the city pops up the first purchase, once a role, and each timed pack, once for its time.</summary>
public sealed class GlobalLimitTimePackageMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalLimitTimePackageMediator);

    /// <summary>What closes often makes room for a window that the player has asked for, and that still loads.</summary>
    private const double QuietSeconds = 1;

    /// <summary>The first purchase comes with a new town hall, when the player has other things to do.</summary>
    private const double RestSeconds = 6;

    /// <summary>The packs that have not popped up yet; null until the server has listed them.</summary>
    private Queue<LimitTimePackageInfo>? m_queue;

    private bool m_firstChargePop;
    private bool m_isPackageShowing, m_isInCity, m_isDuringAge, m_isInDialog, m_creatingTempBuild;

    /// <summary>Something has happened after which a pop-up may be possible.</summary>
    private bool m_infoRefresh;

    private double m_quietAt = double.PositiveInfinity;

    /// <summary>When the town hall has risen, or the player has last touched anything.</summary>
    private double m_busyAt;

    private static RechargeProxy Malls => Proxy<RechargeProxy>();

    private static string FirstChargeKey => $"{RS.StoredKey_HasShownChargePop}{Proxy<PlayerProxy>().StoredName}";

    /// <summary>He is at a building's menu or a small window, or is being shown something.</summary>
    private static bool IsPlayerBusy => Global<GlobalCityMenuHudMediator>().IsOpen || FuncGuideProxy.IsFuncGuiding
        || CoreUtils.uiManager.LayerCount(UILayer.WindowPopLayer) > 0;

    private static bool IsMallOpen => SystemOpen.IsSystemOpen(EnumSystemOpen.charge_pop, autoPopTip: false);

    public override void Update()
    {
        if (m_infoRefresh)
            (m_infoRefresh, m_quietAt) = (false, Time.RealNow + QuietSeconds);
        if (Input.PointerHeld)
            m_busyAt = Time.RealNow;
        if (Time.RealNow < m_quietAt)
            return;

        m_quietAt = double.PositiveInfinity;
        CheckPop();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        CoreUtils.uiManager?.RemoveHideUIListener(OnWindowGone);
        CoreUtils.uiManager?.RemoveCloseUIListener(OnWindowGone);
    }

    protected override void Listen()
    {
        On(CmdConstant.LimitTimePackageChange, () => m_queue = new(Malls.GetLimitTimePackageInfos().Where(isCanPop)));
        On(CmdConstant.EnterCityShow, () => m_isInCity |= PlayerProxy.LoadCityFinished);
        On(CmdConstant.ExitCityHide, () => m_isInCity = false);
        On(CmdConstant.LimitTimePackageState, SetPackageState);
        On(CmdConstant.AgeStart, () => m_isDuringAge = true);
        On(CmdConstant.AgeEnd, () => m_isDuringAge = false);
        On([CmdConstant.ShowNPCDiaglog, CmdConstant.ShowChapterDiaglog], () => m_isInDialog = true);
        On([CmdConstant.OnNPCDiaglogEnd, CmdConstant.OnChapterDiaglogEnd], () => m_isInDialog = false);
        On(CmdConstant.UpdateMainRoleLevel, () => (m_firstChargePop, m_busyAt) = (CheckChargePop(), Time.RealNow));
        On(CmdConstant.CreateTempBuildBegin, () => m_creatingTempBuild = true);
        On(CmdConstant.CreateTempBuildEnd, () => m_creatingTempBuild = false);
        On(
            [
                CmdConstant.LimitTimePackageChange, CmdConstant.EnterCityShow, CmdConstant.AgeEnd, CmdConstant.OnNPCDiaglogEnd,
                CmdConstant.OnChapterDiaglogEnd, CmdConstant.CreateTempBuildEnd,
            ],
            () => m_infoRefresh = true);
    }

    protected override void BindUIEvent()
    {
        CoreUtils.uiManager.AddHideUIListener(OnWindowGone);
        CoreUtils.uiManager.AddCloseUIListener(OnWindowGone);
    }

    private static string PopKey(LimitTimePackageInfo pack) => $"{Proxy<PlayerProxy>().StoredName}/{pack.PackageId}";

    private static bool isCanPop(LimitTimePackageInfo pack)
    {
        var poppedUntil = Preferences.GetInt(PopKey(pack));
        if (poppedUntil >= pack.EndTime && ServerNow < poppedUntil)
            return false;

        if (poppedUntil > 0)
            Preferences.Delete(PopKey(pack));
        return true;
    }

    private static bool CheckChargePop() => IsMallOpen && !Malls.IsFirstRechargeDone() && Preferences.GetInt(FirstChargeKey) == 0;

    private void OnWindowGone(UIInfo window) => m_infoRefresh = true;

    private void SetPackageState(bool isShowing)
    {
        (m_isPackageShowing, m_infoRefresh) = (isShowing, m_infoRefresh || !isShowing);
        if (!isShowing && m_queue is not { Count: > 0 })
            Malls.IsPopLimitTimePackageEnd = true;
    }

    private bool CheckCanPop() =>
        m_isInCity && !(m_isPackageShowing || m_isInDialog || m_isDuringAge || m_creatingTempBuild || GuideLimits.HoldsBackNews)
        && !Proxy<CityBuildingProxy>().AgeChange && CoreUtils.uiManager.LayerCount(UILayer.WindowLayer) == 0 && !UI.s_ChargePop.IsOpen
        && !IsPlayerBusy;

    /// <summary>Opens the next offer, if now is a time for offers.</summary>
    private void CheckPop()
    {
        if (!CheckCanPop())
            return;

        // The player may have bought it in the mall meanwhile.
        m_firstChargePop = m_firstChargePop && !Malls.IsFirstRechargeDone();
        if (m_firstChargePop && Time.RealNow < m_busyAt + RestSeconds)
            m_quietAt = m_busyAt + RestSeconds;
        else if (!m_firstChargePop && m_queue is not { Count: > 0 })
            Malls.IsPopLimitTimePackageEnd |= m_queue != null;
        else if (!RechargeProxy.HideRecharge && IsMallOpen)
            PopNext();
    }

    private void PopNext()
    {
        if (m_firstChargePop)
        {
            Preferences.SetInt(FirstChargeKey, 1);
            m_firstChargePop = false;
            UI.s_ChargePop.Show();
            return;
        }

        while (m_queue!.TryDequeue(out var pack))
        {
            if (pack.EndTime <= ServerNow)
                continue;

            UI.s_GiftLimit.Show(pack);
            Preferences.SetInt(PopKey(pack), (int)pack.EndTime);
            m_isPackageShowing = true;
            return;
        }
    }
}
