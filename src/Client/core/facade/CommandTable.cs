using static Client.CmdConstant;

namespace Client;

/// <summary>
/// Which command runs for which notification. A feature turns its <c>Planned("Class", …)</c> into <c>Bind&lt;Class&gt;(…)</c>; until
/// then its notifications have no command. Numbers are the tags of record-schema messages.
/// </summary>
internal static class CommandTable
{
    public static readonly Entry[] Entries =
    [
        Bind<StartUpCommand>(AppFacade.STARTUP),
        Bind<ReloadGameCMD>(ReloadGame),
        Bind<AgreementCMD>(AgreementCheck),
        Bind<LoadAppConfigCMD>(LoadAppConfig),
        Bind<LoginCommand>(AutoLogin, LoginAccount, SwitchAccount, BindindAccount, LoadAccountProfile, AccountBan, SwitchAccountFinished),
        Bind<AppRatingCMD>(OpenAppRating),
        Bind<MaintainCMD>(MaintainCheck, PackageUpdateCheck, HotfixUpteCheck, HotfixDownCompleted, LoginPopCheck),
        Planned("CameraCmd", MoveCameraCmd),
        Bind<SwitchMainCityCmd>(CmdConstant.SwitchMainCityCmd),
        Bind<ResetSceneCmd>(CmdConstant.ResetSceneCmd),
        Planned("PlayerCmd", "30101", "852"),
        Planned("MapObjCmd", "30001", "30002", GuideMapObjectInfo),
        Bind<ServerTimeCommand>("MsgGS2CLKeepLiveReply"),
        Planned("SpeedUpCMD", SpeedUp),
        Planned("RewardGetCMD", RewardGet),
        Planned("NPCDialogCMD", ShowNPCDiaglog, ShowChapterDiaglog),
        Planned("StoryCMD", ShowMask, HideMask, OnMysteryStoreRefresh, OnMysteryStoreFirstOpen, "30255"),
        Planned("ScoutCMD", "206", "209"),
        Planned("PlayerAttributeCmd", UpdatePlayerCountry, technologyChange, CityBuildinginfoFirst, CityBuildinginfoChange, UpdateHero,
            VipLevelUP, AllianceTechUpdate, AllianceEixtEx),
        Planned("CityBuffCMD", CityBuffChange),
        Planned("ActivityCMD", "30631", "30632", "30633", "1202", ItemInfoChange, SystemDayTimeChange, "30634"),
        Planned("MinimapCMD", "30588"),
        Planned("RoleNotify", "30253"),
        Planned("AssitResCMD", "1363", "1361", "30647"),
        Bind<ScrollMessageCMD>("30572"),
        Bind<EventTrackingCMD>(EventTracking),
        Planned("RoleCMD", "30251"),
    ];

    private static Entry Bind<T>(params string[] names) where T : GameCmd, new() => new(typeof(T).Name, names, () => new T());

    private static Entry Planned(string className, params string[] names) => new(className, names, null);

    public sealed record Entry(string ClassName, string[] Notifications, Func<GameCmd>? Factory);
}
