using static Client.CmdConstant;

namespace Client;

/// <summary>
/// Which command runs for which notification. A class that does not exist is passed over. Numbers are record-schema tags.
/// </summary>
internal static class CommandTable
{
    public static readonly Entry[] Entries =
    [
        new("StartUpCommand", AppFacade.STARTUP),
        new("ReloadGameCMD", ReloadGame),
        new("AgreementCMD", AgreementCheck),
        new("LoadAppConfigCMD", LoadAppConfig),
        new("LoginCommand", AutoLogin, LoginAccount, SwitchAccount, BindindAccount, LoadAccountProfile, AccountBan, SwitchAccountFinished),
        new("AppRatingCMD", OpenAppRating),
        new("MaintainCMD", MaintainCheck, PackageUpdateCheck, HotfixUpteCheck, HotfixDownCompleted, LoginPopCheck),
        new("CameraCmd", MoveCameraCmd),
        new("SwitchMainCityCmd", CmdConstant.SwitchMainCityCmd),
        new("ResetSceneCmd", CmdConstant.ResetSceneCmd),
        new("PlayerCmd", "30101", "852"),
        new("MapObjCmd", "30001", "30002", GuideMapObjectInfo),
        new("ServerTimeCommand", "MsgGS2CLKeepLiveReply"),
        new("SpeedUpCMD", SpeedUp),
        new("RewardGetCMD", RewardGet),
        new("NPCDialogCMD", ShowNPCDiaglog, ShowChapterDiaglog),
        new("StoryCMD", ShowMask, HideMask, OnMysteryStoreRefresh, OnMysteryStoreFirstOpen, "30255"),
        new("ScoutCMD", "206", "209"),
        new("PlayerAttributeCmd", UpdatePlayerCountry, technologyChange, CityBuildinginfoFirst, CityBuildinginfoChange, UpdateHero,
            VipLevelUP, AllianceTechUpdate, AllianceEixtEx),
        new("CityBuffCMD", CityBuffChange),
        new("ActivityCMD", "30631", "30632", "30633", "1202", ItemInfoChange, SystemDayTimeChange, "30634"),
        new("MinimapCMD", "30588"),
        new("RoleNotify", "30253"),
        new("AssitResCMD", "1363", "1361", "30647"),
        new("ScrollMessageCMD", "30572"),
        new("EventTrackingCMD", EventTracking),
        new("RoleCMD", "30251"),
    ];

    public sealed record Entry(string ClassName, params string[] Notifications);
}
