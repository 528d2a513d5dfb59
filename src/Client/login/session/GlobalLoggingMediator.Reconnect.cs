/*
 * Restores a lost link step by step and, where that fails, ends in one alert. TryReconnect counts
 * the attempts: the first also clears the session's data, the first three resume where the login
 * state left off, and the next goes through the login server, which m_tryReLogin allows once.
 * ShowError and kick-outs call EndReconnecting, which closes the spinner and resets that progress.
 * While an alert is up, further errors are only logged.
 */
using Protomsg;

namespace Client;

// A session that ends: lost links, kick-outs, and the one alert that tells of either.
public sealed partial class GlobalLoggingMediator
{
    private const int GameServerAttempts = 3;

    /// <summary>
    /// True while the spinner is up; EndReconnecting does nothing without it.
    /// </summary>
    private bool m_isReConnecting;
    private int m_reConnectingCount;

    /// <summary>The one silent login through the login server, after failed reconnects or a refusal, has been made.</summary>
    private bool m_tryReLogin;

    private bool m_serverKickOut;
    private Alert? m_netError;
    /// <summary>
    /// True from ShowError until CloseError; in between no second alert is created.
    /// </summary>
    private bool m_hasShowNetError;

    private static void QuitGame()
    {
        CoreUtils.logService.Info("退出游戏");
        GameLoop.RequestQuit();
    }

    private void TryReconnect()
    {
        // Has to come first: with the old alert still marked as shown, ShowError would drop the
        // message about the missing network.
        CloseError();
        if (!Device.IsNetworkReachable)
        {
            CoreUtils.logService.Info("没有网络需要重连 relogin:{0}", m_tryReLogin);
            // Confirming calls this method again. ShowError has ended the running reconnect by
            // then, so the attempts are counted from 1 once more.
            ShowError(100044, TryReconnect);
            return;
        }

        CoreUtils.logService.Info("有网络自动尝试重连 :{0}  relogin:{1}", m_reConnectingCount, m_tryReLogin);
        if (!m_isReConnecting)
        {
            m_isReConnecting = true;
            CoreUtils.logService.Info("转重连菊花");
            UI.s_reConnecting.Show();
        }

        // Only the first attempt of a run clears the session; the second and third find it cleared
        // already.
        if (++m_reConnectingCount == 1)
            ForgetSession();

        // Attempts 1, 2 and 3 go to ReconnectWhereLeft, attempt 4 to the login server. Should that
        // link fail too, attempt 5 finds the silent login spent and shows an alert.
        if (m_reConnectingCount <= GameServerAttempts)
            ReconnectWhereLeft();
        else
            FallBackOnLoginServer();
    }

    /// <summary>The server sends everything again, so the features empty themselves, and their windows close with their questions.</summary>
    private void ForgetSession()
    {
        // A time of 0 holds back the periodic reports until the next SendDeviceReport.
        m_lastSendClientDeviceLog = 0;
        CoreUtils.logService.Info("发送系统重连事件");
        Role?.ForgetLoginData();
        AwaitLoginData();
        Notify(CmdConstant.NetWorkReconnecting);
        // During the guide the windows and questions stay; the data has been forgotten and the
        // features told all the same.
        if (GuideProxy.IsGuideing)
            return;

        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowMenuLayer);
        UI.s_funcGuide.Close();
        AlertManager.Instance.TakeBackQuestions();
    }

    private void ReconnectWhereLeft()
    {
        switch (m_netProxy.GetLoginState())
        {
            case LoginState.ConnectGameServer or LoginState.GameServerOK:
                CoreUtils.logService.Info("重连服务器中");
                m_netProxy.ReConnectGameServer();
                break;
            // The login server has not yet answered, so there is no game server to return to and
            // the player is sent through loading again.
            case LoginState.ConnectLoginServer:
                CoreUtils.logService.Info("请求登录账服时网络断开，重走登录 relogin:{0}", m_tryReLogin);
                ShowError(100028, ReloadGame, NoAnswer);
                break;
        }
    }

    private void FallBackOnLoginServer()
    {
        if (m_tryReLogin)
        {
            CoreUtils.logService.Info("重连login server失败，重走loading relogin:{0}", m_tryReLogin);
            ShowError(100032, ReloadGame);
            return;
        }

        CoreUtils.logService.Info("重连3次失败，后台重连login server relogin:{0}", m_tryReLogin);
        m_tryReLogin = true;
        m_netProxy.Connection();
    }

    /// <summary>
    /// Can be called at any time, since it returns at once when no reconnect is running.
    /// </summary>
    private void EndReconnecting()
    {
        if (!m_isReConnecting)
            return;

        m_tryReLogin = false;
        m_isReConnecting = false;
        m_reConnectingCount = 0;
        UI.s_reConnecting.Close();
        CoreUtils.logService.Info("结束重连状态");
    }

    private void OnKickOut(KickoutReason reason)
    {
        switch (reason)
        {
            case KickoutReason.KKickoutReasonDuplicateLogin:
                AcceptKickOut();
                LoginCommand.EndSession();
                ShowError(100147, QuitGame);
                break;
            case KickoutReason.KKickoutReasonServerShutDown:
                AcceptKickOut();
                CoreUtils.logService.Info("服务器即将关闭 服务器关闭");
                ShowError(100033, ReloadGame);
                break;
            case KickoutReason.KKickoutReasonBanAccount:
                AcceptKickOut();
                LoginCommand.EndSession();
                Notify(CmdConstant.AccountBan);
                break;
            case KickoutReason.KKickoutReasonKickout:
                AcceptKickOut();
                ShowError(100044, QuitGame);
                break;
        }
    }

    /// <summary>
    /// Goes before the handling of each reason: a deadline left running could end in OnSilence and
    /// reconnect a player who has just been put out.
    /// </summary>
    private void AcceptKickOut()
    {
        m_serverKickOut = true;
        StopWaiting();
        EndReconnecting();
    }

    /// <param name="textId">The message.</param>
    /// <param name="onConfirm">The only way on: the back key does not close the alert.</param>
    /// <param name="code">Goes into the message unless it is 0.</param>
    private void ShowError(int textId, Action onConfirm, int code = 0)
    {
        // Stands before the check for an open alert, so the spinner closes even when the message
        // itself is dropped.
        EndReconnecting();
        if (m_hasShowNetError)
        {
            CoreUtils.logService.Info($"已经显示网络状态了 {textId}");
            return;
        }

        // Negative codes are left out of the message just as 0 is.
        var text = code < 1 ? Text(textId) : LanguageUtils.getTextFormat(textId, code);
        m_hasShowNetError = true;
        m_netError = Alert.CreateAlert(text, Alert.DefaultTitle())
            .SetLeftButton(onConfirm, Alert.DefaultRightText())
            .CanAndroidBack(false)
            .Show();
    }

    /// <summary>
    /// Does no harm when no alert is open.
    /// </summary>
    private void CloseError()
    {
        m_hasShowNetError = false;
        m_netError?.DestroySelf();
        m_netError = null;
    }

    private void ReloadGame()
    {
        CloseError();
        Notify(CmdConstant.ReloadGame);
    }
}
