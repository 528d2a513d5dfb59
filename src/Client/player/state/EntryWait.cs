using Protomsg;

namespace Client;

/// <summary>The player's step of the login: from the reply to entering the game until all login data has come.</summary>
internal sealed class EntryWait
{
    private const double CheckSeconds = 0.1;

    private Timer? m_check;

    public void Begin(MsgGS2CLEnterGameReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            CoreUtils.logService.Error("MsgGS2CLEnterGameReply error:{0}", reply.ErrorCode);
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
        Stop();
        m_check = Timer.Start(CheckSeconds, EnterIfComplete, looped: true);
    }

    public void Stop() => m_check?.Cancel();

    private void EnterIfComplete()
    {
        if (AppFacade.GetInstance().RetrieveMediator(GlobalLoggingMediator.NameMediator) is not GlobalLoggingMediator session
            || !session.IsCacheLoginDataCompleted())
        {
            CoreUtils.logService.Info("登录数据未加载完整, 正在等待数据加载完成...");
            return;
        }

        // First, so that a listener that throws does not get all this again ten times a second.
        Stop();
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.RoleInitDataComplete);
        CoreUtils.logService.Info("数据加载完成, 迷雾切换到主城");
        if (Proxy<NetProxy>().MCampId != 0 && !PlayerProxy.LoadCityFinished)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.Character, ""));
        Notify(PlayerProxy.LoadCityFinished ? CmdConstant.LoginInitFinish : CmdConstant.SwitchMainCityCmd);
    }
}
