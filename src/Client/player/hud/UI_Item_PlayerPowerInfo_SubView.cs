namespace Client;

/// <summary>The player's block of the main screen: portrait, name, action points, power and VIP level.</summary>
public partial class UI_Item_PlayerPowerInfo_SubView
{
    private const int CountingSteps = 20;
    private const float StepSeconds = 0.06f;
    private const double ActionPowerSeconds = 10;
    private const string FlashEffect = "UI_10010";
    private const float FlashSeconds = 1.2f;

    private long m_lastPower;
    private Tween? m_sequence;
    private Timer? m_actionPowerTimer;

    /// <summary>Stops asking for the action points; the host calls it when it closes.</summary>
    public void Clear()
    {
        m_actionPowerTimer?.Cancel();
        m_actionPowerTimer = null;
    }

    protected override void BindEvent()
    {
        if (FindProxy<PlayerProxy>() is not { } player)
            return;

        m_Pl_Power_GameButton.LeadTo(UI.s_PlayerPower);
        m_Pl_Head_GameButton.LeadTo(UI.s_PlayerInfo);
        string[] interests =
        [
            CmdConstant.UpdatePlayerPower, CmdConstant.ForceUpdatePlayerPower, CmdConstant.ActionPowerChanged, CmdConstant.VipPointChange,
            CmdConstant.UpdatePlayerHeadIcon, CmdConstant.UpdatePlayerName, CmdConstant.UpdatePlayerCountry,
        ];
        SubViewManager.Instance.AddListener(interests, gameObject, OnNotification);

        m_img_head.LoadPlayerIcon(() => Notify(CmdConstant.ShowPlayerResInfo));
        m_lastPower = player.Power;
        ChangeText(m_lastPower);
        ShowName();
        ShowActionPower();
        SetVIPLevelText();
    }

    private void OnNotification(Notification notification)
    {
        switch (notification.Name)
        {
            case CmdConstant.UpdatePlayerPower when GlobalEffectMediator.IsPlayingPowerUpEffect == 0:
            case CmdConstant.ForceUpdatePlayerPower:
                PlayPowerUpEffect(Proxy<PlayerProxy>().Power);
                break;
            case CmdConstant.ActionPowerChanged:
                ShowActionPower();
                break;
            case CmdConstant.VipPointChange:
                AudioManager.Instance.PlayEvent("get_vip_number", gameObject);
                SetVIPLevelText();
                break;
            case CmdConstant.UpdatePlayerHeadIcon:
                m_img_head.LoadPlayerIcon();
                break;
            case CmdConstant.UpdatePlayerName:
                ShowName();
                break;

            // Ends each base notice. After a reconnect that can bring news which nothing else announces.
            case CmdConstant.UpdatePlayerCountry:
                m_img_head.LoadPlayerIcon();
                ShowName();
                PlayPowerUpEffect(Proxy<PlayerProxy>().Power);
                break;
        }
    }

    private void ShowName() => m_lbl_name_LanguageText.text = Proxy<PlayerProxy>().PlayerName;

    private void SetVIPLevelText()
    {
        if (Proxy<PlayerProxy>().GetCurVipInfo() is { } vip)
            m_lbl_vip_LanguageText.Set(vip.l_nameID);
    }

    /// <summary>The points grow back on the server, which is asked for them whenever the bar is not full.</summary>
    private void ShowActionPower()
    {
        var limit = Proxy<PlayerProxy>().GetActionPowerUpperLimit();
        m_pb_ap_GameSlider.Value = limit > 0 ? (double)Proxy<PlayerProxy>().ActionPower / limit : 0;
        if (Proxy<PlayerProxy>().ActionPower >= limit)
            Clear();
        else
            m_actionPowerTimer ??= Timer.Start(ActionPowerSeconds, Proxy<PlayerProxy>().SendGetCurApRequest, looped: true, owner: gameObject);
    }

    private void PlayPowerUpEffect(long current)
    {
        var from = m_lastPower;
        m_lastPower = current;
        if (current == from)
            return;

        if (current > from && gameObject.ActiveInHierarchy && m_UI_Item_PlayerPowerInfo_CanvasGroup.Alpha > 0)
            ClientUtils.UIAddEffect(FlashEffect, m_btn_powerShow_GameButton.Object, autoRemove: true, removeTime: FlashSeconds);

        m_sequence?.Kill();
        var counting = Tween.Sequence(gameObject);
        foreach (var step in Enumerable.Range(0, CountingSteps))
            counting.Wait(StepSeconds).Call(() => ChangeText(from + (current - from) * step / CountingSteps));
        m_sequence = counting.Call(() => ChangeText(current)).SetEase(Ease.OutCirc);
    }

    private void ChangeText(long num) => m_lbl_powerVal_LanguageText.text = ClientUtils.FormatComma(num);
}
