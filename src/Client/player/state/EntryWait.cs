/*
 * Takes one entry into the game from reply to start. The constructor registers a wait for three
 * login steps; Begin checks the reply, starts the follow-up requests and marks the Entry step.
 * Once all three are in, a short timer runs GoOn, which finishes the login or switches to the main
 * city.
 */
using Protomsg;

namespace Client;

/// <summary>The player's step of the login: from the reply to entering the game until all login data has come.</summary>
internal sealed class EntryWait
{
    /// <summary>What else the server sends at an entry arrives meanwhile.</summary>
    private const double SettleSeconds = 0.1;

    private readonly LoginSteps m_steps;
    private Timer? m_settling;

    public EntryWait(LoginSteps steps)
    {
        m_steps = steps;
        steps.Await(
            LoginStep.Entry | LoginStep.RoleData | LoginStep.Buildings, () => m_settling = Timer.Start(SettleSeconds, GoOn));
    }

    public void Begin(MsgGS2CLEnterGameReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            Log.Error($"MsgGS2CLEnterGameReply error:{reply.ErrorCode}");
            return;
        }

        Proxy<BagProxy>().GetForgeEquipIgnoreRedDotInfo();
        Proxy<NetProxy>().SetHeartSend();

        Proxy<TaskProxy>().GetAllTask();
        Proxy<PlayerProxy>().SendMonumentInfo();
        Proxy<AllianceProxy>().SendGuildBaseInfo();
        ServerTimeModule.Instance.UpdateServerTime(reply.ServerTime, 0);
        Notify(CmdConstant.GameTimeInit);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.WaitRoleInitData);
        // Comes last, because it may complete the wait, and the calls above should have been made
        // by then.
        m_steps.Take(LoginStep.Entry);
    }

    /// <summary>
    /// Cancels only a timer that has already started; the wait held by LoginSteps is not undone
    /// here.
    /// </summary>
    public void Stop() => m_settling?.Cancel();

    private static void GoOn()
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.RoleInitDataComplete);
        Log.Info("数据加载完成, 迷雾切换到主城");
        if (Proxy<NetProxy>().MCampId != 0 && !PlayerProxy.LoadCityFinished)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.Character, ""));
        // With the city already loaded there is nothing to switch to, so the login just finishes.
        Notify(PlayerProxy.LoadCityFinished ? CmdConstant.LoginInitFinish : CmdConstant.SwitchMainCityCmd);
    }
}
