using static Client.CmdConstant;

namespace Client;

/// <summary>Which command runs for which notification. Numbers are record-schema tags.</summary>
internal static class CommandTable
{
    public static readonly Entry[] Entries =
    [
        new(typeof(StartUpCommand), AppFacade.STARTUP),
        new(typeof(ReloadGameCMD), ReloadGame),
        new(typeof(AgreementCMD), AgreementCheck),
        new(typeof(LoadAppConfigCMD), LoadAppConfig),
        new(typeof(LoginCommand), AutoLogin, LoginAccount, SwitchAccount, BindindAccount, LoadAccountProfile, AccountBan,
            SwitchAccountFinished),
        new(typeof(AppRatingCMD), OpenAppRating),
        new(typeof(MaintainCMD), MaintainCheck, PackageUpdateCheck, HotfixUpteCheck, HotfixDownCompleted, LoginPopCheck),
        new(typeof(CameraCmd), MoveCameraCmd),
        new(typeof(SwitchMainCityCmd), CmdConstant.SwitchMainCityCmd),
        new(typeof(ResetSceneCmd), CmdConstant.ResetSceneCmd),
        new(typeof(PlayerCmd), "30101", "852"),
        new(typeof(MapObjCmd), "30001", "30002", GuideMapObjectInfo, ChangeRolePos),
        new(typeof(MarchRecordsCMD), MapObjectChange, FightUpdateMonsteAttackDir, FightUpdateTroopAttackDir, AllianceJoinUpdate,
            "4", "201", "1123", "1351", "1352", "1355", "30551"),
        new(typeof(ServerTimeCommand), "MsgGS2CLKeepLiveReply"),
        new(typeof(SpeedUpCMD), SpeedUp),
        new(typeof(RewardGetCMD), RewardGet),
        new(typeof(NPCDialogCMD), ShowNPCDiaglog, ShowChapterDiaglog),
        new(typeof(StoryCMD), ShowMask, HideMask, OnMysteryStoreRefresh, OnMysteryStoreFirstOpen, "30255"),
        new(typeof(PlayerAttributeCmd), UpdatePlayerCountry, technologyChange, CityBuildinginfoFirst, CityBuildinginfoChange, UpdateHero,
            VipLevelUP, AllianceTechUpdate, AllianceEixtEx),
        new(typeof(ActivityCMD), "30631", "30632", "30633", "1202", ItemInfoChange, SystemDayTimeChange, "30634"),
        new(typeof(QuestRecordsCMD), "704", ChapterTasks),
        new(typeof(RoleNotify), "30253"),
        new(typeof(EventTrackingCMD), EventTracking),
        new(typeof(RoleCMD), "30251"),
    ];

    public sealed record Entry(Type Class, params string[] Notifications);
}
