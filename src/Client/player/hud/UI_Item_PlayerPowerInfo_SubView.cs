/*
 * Shows the player's data once in BindEvent and then follows the notices registered in Listen,
 * whose handlers read PlayerProxy afresh. A change of power is counted up or down from m_lastPower
 * to the new value. Spent action points wait in a queue and float away one at a time, each showing
 * calling for the next when it ends. A looped timer asks the server for action points while the
 * bar is not full, until StopAsking ends it.
 */
namespace Client;

/// <summary>The player's block of the main screen: portrait, name, action points, power and VIP level.</summary>
public partial class UI_Item_PlayerPowerInfo_SubView
{
    private const int CountingSteps = 20;
    private const float StepSeconds = 0.06f;
    private const double ActionPowerSeconds = 10;
    private const string FlashEffect = "UI_10010";
    private const float FlashSeconds = 1.2f;

    /// <summary>
    /// An amount leaves the queue only once m_UI_Item_Physical has accepted it.
    /// </summary>
    private readonly Queue<long> m_actionForceReduceQueue = [];
    private readonly List<SceneObject> m_powerEffectList = [];
    /// <summary>
    /// m_lastPower is the target of the latest count, which the label may not have reached yet.
    /// </summary>
    private long m_lastPower, m_lastVipPoint;
    private Tween? m_sequence;
    private Timer? m_actionPowerTimer;

    /// <summary>The portrait has loaded, for a host that hears of it too late.</summary>
    public bool imageLoadFinish { get; private set; }

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>Stops asking for the action points and ends the flashes; the host calls it when it closes.</summary>
    public void Clear()
    {
        StopAsking();
        // Flashes remove themselves after FlashSeconds, so some in the list may already be gone.
        foreach (var flash in m_powerEffectList.Where(flash => !flash.IsMissing()))
            CoreUtils.assetService.Destroy(flash);
        m_powerEffectList.Clear();
    }

    protected override void BindEvent()
    {
        if (FindProxy<PlayerProxy>() is not { } player)
            return;

        m_Pl_Power_GameButton.OnClick(() => UI.s_PlayerPower.Show());
        m_Pl_Head_GameButton.OnClick(() => UI.s_PlayerInfo.Show());
        m_Pl_Vip_GameButton.OnClick(() => UI.s_Vip.Show());
        Listen(SubViewManager.Instance);

        m_img_head.LoadPlayerIcon(() =>
        {
            // Set before the notice goes out, so a listener that reads the flag finds it true.
            imageLoadFinish = true;
            Notify(CmdConstant.ShowPlayerResInfo);
        });
        (m_lastPower, m_lastVipPoint) = (player.Power, player.VipPoint);
        // Written directly, so the first value appears without counting or a flash.
        ChangeText(m_lastPower);
        ShowName();
        ShowActionPower();
        SetVIPLevelText();
        RefreshVIPRedDot();
        m_UI_Item_Physical.Init(ShowReduceAction);
    }

    private void Listen(SubViewManager news)
    {
        news.AddListener(CmdConstant.UpdatePlayerPower, gameObject, OnPower);
        // Counts at once, without the delay and the test for a flying effect that OnPower applies.
        news.AddListener(CmdConstant.ForceUpdatePlayerPower, gameObject, () => PlayPowerUpEffect(Player.Power));
        news.AddListener(CmdConstant.ActionPowerChanged, gameObject, points =>
        {
            // The notice carries the points from before the change; the proxy already holds the
            // new ones.
            ReduceActionForce(points);
            ShowActionPower();
        });
        news.AddListener(CmdConstant.VipFreeBoxFlagChange, gameObject, RefreshVIPRedDot);
        news.AddListener(CmdConstant.VipDailyPointFlagChange, gameObject, RefreshVIPRedDot);
        news.AddListener(CmdConstant.SystemDayTimeChange, gameObject, RefreshVIPRedDot);
        news.AddListener(CmdConstant.VipPointChange, gameObject, OnVipPoints);
        news.AddListener(CmdConstant.UpdatePlayerHeadIcon, gameObject, () => m_img_head.LoadPlayerIcon());
        news.AddListener(CmdConstant.UpdatePlayerName, gameObject, ShowName);

        // Ends each base notice. After a reconnect that can bring news which nothing else announces.
        news.AddListener(CmdConstant.UpdatePlayerCountry, gameObject, () =>
        {
            m_img_head.LoadPlayerIcon();
            ShowName();
            PlayPowerUpEffect(Player.Power);
        });
    }

    private void OnPower()
    {
        // A gain waits, so that CountUnlessFlying can notice an effect that starts in the
        // meantime. Any other notice is handled at once.
        if (Player.Power > m_lastPower)
            Timer.Start(GlobalEffectMediator.TakeOffSeconds, CountUnlessFlying, owner: gameObject);
        else
            CountUnlessFlying();
    }

    /// <summary>Each base notice sends this, and after a reconnect the points are mostly the old ones.</summary>
    private void OnVipPoints()
    {
        if (Player.VipPoint == m_lastVipPoint)
            return;

        m_lastVipPoint = Player.VipPoint;
        AudioManager.Instance.PlayEvent("get_vip_number", gameObject);
        SetVIPLevelText();
    }

    /// <summary>A long name gets smaller; one that is too long even then loses its end.</summary>
    private void ShowName()
    {
        var label = m_lbl_name_LanguageText;
        // The width gained when the font shrinks to its minimum. A label 200 wide with size 24 and
        // minimum 16 gains 200 * (1.5 - 1) = 100, which is passed on as -100.
        var gain = label.RectTransform.Width * (((float)label.FontSize / label.MinSize) - 1);
        UIHelper.SetTextWithEllipsis(label, Player.PlayerName, fontStrLength: -(int)gain);
    }

    private void SetVIPLevelText()
    {
        if (Player.GetCurVipInfo() is { } vip)
            m_lbl_vip_LanguageText.Set(vip.l_nameID);
    }

    private void RefreshVIPRedDot() =>
        m_img_redpoint_PolygonImage.SetVisible(!Player.IsReceivedVipReceivePrivilegeBox() || !Player.IsReceivedVipDailyBox());

    /// <summary>The points grow back on the server, which is asked for them whenever the bar is not full.</summary>
    private void ShowActionPower()
    {
        var limit = Player.GetActionPowerUpperLimit();
        // A limit of 0 would divide by zero, so the bar is then empty.
        m_pb_ap_GameSlider.Value = limit > 0 ? (double)Player.ActionPower / limit : 0;
        m_img_redpoint_Image.SetVisible(Player.IsShowActionPowerRedPoint());
        // Further notices leave a running timer alone, because it is only created when there is
        // none.
        if (Player.ActionPower >= limit)
            StopAsking();
        else
            m_actionPowerTimer ??= Timer.Start(ActionPowerSeconds, Player.SendGetCurApRequest, looped: true, owner: gameObject);
    }

    private void StopAsking()
    {
        m_actionPowerTimer?.Cancel();
        // A cancelled timer left here would keep ShowActionPower from starting a new one.
        m_actionPowerTimer = null;
    }

    private void ReduceActionForce(long before)
    {
        // Only a loss is queued: from 120 to 100 points it is 20.
        if (before <= Player.ActionPower)
            return;

        m_actionForceReduceQueue.Enqueue(before - Player.ActionPower);
        ShowReduceAction();
    }

    private void ShowReduceAction()
    {
        // Looks before taking, because Show refuses while a number is still floating. The amount
        // then stays at the head until the end callback comes back here.
        if (m_actionForceReduceQueue.TryPeek(out var spent) && m_UI_Item_Physical.Show(spent))
            m_actionForceReduceQueue.Dequeue();
    }

    private void CountUnlessFlying()
    {
        // While an effect plays, m_lastPower is left as it was, so the next count covers the whole
        // distance.
        if (GlobalEffectMediator.IsPlayingPowerUpEffect == 0)
            PlayPowerUpEffect(Player.Power);
    }

    private void PlayPowerUpEffect(long current)
    {
        // A change in the middle of a count starts from the old target, not from the number on
        // screen. A repeated value returns early and lets the running count finish.
        var from = m_lastPower;
        m_lastPower = current;
        if (current == from)
            return;

        m_powerEffectList.RemoveAll(flash => flash.IsMissing());
        // Only a gain flashes, and only while the block can be seen; the counting runs in either
        // case.
        if (current > from && gameObject.ActiveInHierarchy && m_UI_Item_PlayerPowerInfo_CanvasGroup.Alpha > 0)
        {
            ClientUtils.UIAddEffect(
                FlashEffect, m_btn_powerShow_GameButton.Object, m_powerEffectList.Add, autoRemove: true, removeTime: FlashSeconds);
        }

        // Two counts running together would overwrite each other's numbers in the label.
        m_sequence?.Kill();
        var counting = Tween.Sequence(gameObject);
        // From 1000 to 2000 the steps show 1000, 1050 and so on up to 1950, and the last call
        // shows 2000. Multiplying before dividing keeps small changes from being rounded to
        // nothing.
        foreach (var step in Enumerable.Range(0, CountingSteps))
            counting.Wait(StepSeconds).Call(() => ChangeText(from + (current - from) * step / CountingSteps));
        m_sequence = counting.Call(() => ChangeText(current)).SetEase(Ease.OutCirc);
    }

    private void ChangeText(long num) => m_lbl_powerVal_LanguageText.text = ClientUtils.FormatComma(num);
}
