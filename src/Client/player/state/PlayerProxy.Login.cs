using Protomsg;

namespace Client;

// The player's step of the login: from the reply to entering the game until all login data has come.
public sealed partial class PlayerProxy : ILoginRole
{
    private const double CheckSeconds = 0.1;

    /// <summary>No position of the city has come in this session yet.</summary>
    private bool m_isFirstGetRoleInfo = true;

    private Timer? m_checkCacheTimer;

    public static bool LoginInitIsFinish { get; set; }

    public static bool IsFogSystemInited { get; set; }

    public static bool IsCastlePosInitFinish { get; set; }

    public static bool IsCityInfoInitFinish { get; set; }

    /// <summary>The city has been built once in this login; a reconnect does not undo that.</summary>
    public static bool LoadCityFinished { get; set; }

    public static bool IsAllDataInitFinish => LoginInitIsFinish && IsFogSystemInited && IsCastlePosInitFinish && IsCityInfoInitFinish;

    public void SaveRoleLoginRes(MsgGS2CLEnterGameReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            CoreUtils.logService.Error("MsgGS2CLEnterGameReply error:{0}", reply.ErrorCode);
            return;
        }

        Proxy<BagProxy>().GetForgeEquipIgnoreRedDotInfo();
        Proxy<NetProxy>().SetHeartSend();

        Proxy<TaskProxy>().GetAllTask();
        SendMonumentInfo();
        Proxy<AllianceProxy>().SendGuildBaseInfo();
        ServerTimeModule.Instance.UpdateServerTime(reply.ServerTime, 0);
        Notify(CmdConstant.GameTimeInit);
        Report(LoadingProcessEvent.WaitRoleInitData);
        m_checkCacheTimer?.Cancel();
        m_checkCacheTimer = Timer.Start(CheckSeconds, CheckLoginData, looped: true);
    }

    public void ForgetLoginData()
    {
        m_checkCacheTimer?.Cancel();
        m_isFirstGetRoleInfo = true;
        IsFogSystemInited = IsCastlePosInitFinish = IsCityInfoInitFinish = false;
    }

    private static void ClearLoadingFlags() =>
        LoginInitIsFinish = IsFogSystemInited = IsCastlePosInitFinish = IsCityInfoInitFinish = LoadCityFinished = false;

    private void CheckLoginData()
    {
        if (Facade.RetrieveMediator(GlobalLoggingMediator.NameMediator) is not GlobalLoggingMediator session
            || !session.IsCacheLoginDataCompleted())
        {
            CoreUtils.logService.Info("登录数据未加载完整, 正在等待数据加载完成...");
            return;
        }

        // First, so that a listener that throws does not get all this again ten times a second.
        m_checkCacheTimer?.Cancel();
        Report(LoadingProcessEvent.RoleInitDataComplete);
        CoreUtils.logService.Info("数据加载完成, 迷雾切换到主城");
        if (Proxy<NetProxy>().MCampId != 0 && !LoadCityFinished)
            Track(EnumEventTracking.Character);
        Notify(LoadCityFinished ? CmdConstant.LoginInitFinish : CmdConstant.SwitchMainCityCmd);
    }

    private void Report(LoadingProcessEvent step) => Notify(CmdConstant.SetLoadingProgress, step);
}
