namespace Client;

/// <summary>
/// The classes of one login's global mediators. The order decides who hears a notification first and who is ticked first. A class
/// that does not exist is passed over.
/// </summary>
internal static class GlobalMediatorTable
{
    public static readonly Entry[] Entries =
    [
        new("GlobalEffectMediator"),
        new("GlobalViewLevelMediator", Ticked: true),
        new("GameEventGlobalMediator"),
        new("InputGlobalMediator", Ticked: true),
        new("GameToolsGlobalMediator", Ticked: true),
        new("CityGlobalMediator", Ticked: true),
        new("PVPGlobalMediator", Ticked: true),
        new("HospitalStatusGlobalMediator"),
        new("ArmyTrainStatusGlobalMediator"),
        new("FogSystemMediator", Ticked: true),
        new("GlobalTechnologyMediator"),
        new("GlobalNoticeBoardMediator"),
        new("GlobalResourceMediator"),
        new("GlobalCityBuidlingMediator"),
        new("GlobalAllianceHelpMediator"),
        new("GlobalCityMenuHudMediator"),
        new("GlobalWorldHudMediator"),
        new("GuideGlobalMediator", Ticked: true),
        new("ItemCollectGlobalMediator"),
        new("TaskScriptGlobalMediator", Ticked: true),
        new("GlobalFilmMediator", Ticked: true),
        new("WorldMgrMediator", Ticked: true),
        new("TroopHUDMediator", Ticked: true),
        new("BattleGlobalMediator"),
        new("TroopGlobalMediator", Ticked: true),
        new("MapUIiconMyCityMediator"),
        new("GlobalGameTimeMediator"),
        new("GlobalStoreMediator"),
        new("GlobalLimitTimePackageMediator", Ticked: true),
        new("FuncGuideGlobalMediator", Ticked: true),
        new("ExpeditionMediator"),
        new("BattleMainlMediator"),
        new("MapMarkerMsgGlobalMediator"),
        new("GlobalViewMgrMediator"),
        new("GuildGlobalMediator"),
        new("GlobalAudioMediator", Ticked: true),
        new("ItemMsgGlobalMediator"),
        new("PlayerMsgGlobalMediator"),
        new("HeroMsgGlobalMediator"),
        new("BuildingMsgGlobalMediator"),
        new("MailMsgGlobalMediator"),
        new("BuildingResourcesMsgGlobalMediator"),
        new("MoveCityMsgGlobalMediator"),
        new("TechnologyMsgGlobalMediator"),
        new("ScoutMsgGlobalMediator"),
        new("HospitalMsgGlobalMediator"),
        new("MonumentMsgGlobalMediator"),
        new("LandObjMediator", Ticked: true),
        new("GlobalLoggingMediator", Ticked: true),
        new("ArmyMsgGlobalMediator", Ticked: true),
        new("GuildMsgGlobalMediator"),
        new("TrainMsgGlobalMediator"),
        new("BuffMsgGlobalMediator"),
        new("PveMsgGlobalMediator"),
        new("AoiLineMediator"),
        new("TransportMsgGlobalMediator"),
        new("ActivityMsgGlobalMediator"),
        new("ChatMsgGlobalMediator"),
        new("GlobalScrollMessageMediator"),
        new("RechargeMsgGlobalMediator"),
        new("NotificationGlobalMediator"),
        new("TroopIconShowMediator"),
        new("GlobalTDBattleMediator", Ticked: true),
        new("VipFreeBuildingGlobalMediator"),
    ];

    /// <summary>Follows all others in developer mode.</summary>
    public static readonly Entry MessageRecorder = new("MessageRecordMediator", Ticked: true);

    /// <summary>A debugging aid that comes last in developer mode, while the preference "TroopLineRecord" is 1.</summary>
    public static readonly Entry TroopLineRecorder = new("TroopLineMediator", Ticked: true);

    public sealed record Entry(string ClassName, bool Ticked = false);
}
