/*
 * Ties notification names to the command classes that handle them. The constructor of AppFacade
 * walks the entries and registers, for each name, a factory that creates the class anew whenever
 * that name is sent. ShowMask and HideMask, for example, both lead to a fresh StoryCMD, which can
 * tell them apart by the notification it is given.
 */
using static Client.CmdConstant;

namespace Client;

/// <summary>Which command runs for which notification.</summary>
internal static class CommandTable
{
    /// <summary>
    /// A class may stand in several entries, as ActivityCMD does, but a name should stand in one:
    /// the facade keeps one command per name, and a later entry replaces an earlier one. A constant
    /// that shares its name with a command class needs the CmdConstant prefix, since the bare name
    /// means the class.
    /// </summary>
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
        new(typeof(ServerTimeCommand), "MsgGS2CLKeepLiveReply"),
        new(typeof(SpeedUpCMD), SpeedUp),
        new(typeof(RewardGetCMD), RewardGet),
        new(typeof(NPCDialogCMD), ShowNPCDiaglog, ShowChapterDiaglog),
        new(typeof(StoryCMD), ShowMask, HideMask, OnMysteryStoreRefresh, OnMysteryStoreFirstOpen),
        new(typeof(PlayerAttributeCmd), UpdatePlayerCountry, technologyChange, CityBuildinginfoFirst, CityBuildinginfoChange, UpdateHero,
            VipLevelUP, AllianceTechUpdate, AllianceEixtEx),
        new(typeof(ActivityCMD), ItemInfoChange, SystemDayTimeChange),
        new(typeof(EventTrackingCMD), EventTracking),

        // These serve the record schema, whose tags are the numbers. The live game needs none of them.
        new(typeof(PlayerCmd), "30101", "852"),
        new(typeof(RoleCMD), "30251"),
        new(typeof(RoleNotify), "30253", CollectRuneFinish),
        new(typeof(QuestRecordsCMD), "704", ChapterTasks, QuestRecordsCMD.MerchantPush),
        new(typeof(ActivityCMD), "30631", "30632", "30633", "30634", "1202"),
        new(typeof(MapObjCmd), "30001", "30002", "30007", GuideMapObjectInfo, ChangeRolePos, NetWorkReconnecting),
        new(typeof(MarchRecordsCMD), MapObjectChange, MapObjectHUDUpdate, MapCreateRuneGatherHud, MapRemoveRuneGatherHud, MapRemoveTroopHud,
            FightUpdateMonsteAttackDir, FightUpdateTroopAttackDir, AllianceJoinUpdate,
            "4", "201", "1123", "1351", "1352", "1355", "30551"),
    ];

    /// <summary>
    /// The class must derive from GameCmd and have a public parameterless constructor. The compiler
    /// does not check this; a wrong class fails only when its notification is first sent.
    /// </summary>
    public sealed record Entry(Type Class, params string[] Notifications);
}
