namespace Client;

/// <summary>
/// The global mediators of one login. The order decides who hears a notification first and who is ticked first, so a feature turns
/// its <c>Planned("Class")</c> into <c>Add&lt;Class&gt;()</c> where it stands, and never appends.
/// </summary>
internal static class GlobalMediatorTable
{
    public static readonly Entry[] Entries =
    [
        Planned("GlobalEffectMediator"),
        Planned("GlobalViewLevelMediator", ticked: true),
        Add<GameEventGlobalMediator>(),
        Planned("InputGlobalMediator", ticked: true),
        Planned("GameToolsGlobalMediator", ticked: true),
        Planned("CityGlobalMediator", ticked: true),
        Add<CityStandInMediator>(),
        Planned("PVPGlobalMediator", ticked: true),
        Planned("HospitalStatusGlobalMediator"),
        Planned("ArmyTrainStatusGlobalMediator"),
        Planned("FogSystemMediator", ticked: true),
        Planned("GlobalTechnologyMediator"),
        Add<GlobalNoticeBoardMediator>(),
        Planned("GlobalResourceMediator"),
        Planned("GlobalCityBuidlingMediator"),
        Planned("GlobalAllianceHelpMediator"),
        Planned("GlobalCityMenuHudMediator"),
        Planned("GlobalWorldHudMediator"),
        Planned("GuideGlobalMediator", ticked: true),
        Planned("ItemCollectGlobalMediator"),
        Planned("TaskScriptGlobalMediator", ticked: true),
        Planned("GlobalFilmMediator", ticked: true),
        Planned("WorldMgrMediator", ticked: true),
        Planned("TroopHUDMediator", ticked: true),
        Planned("BattleGlobalMediator"),
        Planned("TroopGlobalMediator", ticked: true),
        Planned("MapUIiconMyCityMediator"),
        Add<GlobalGameTimeMediator>(),
        Planned("GlobalStoreMediator"),
        Planned("GlobalLimitTimePackageMediator", ticked: true),
        Planned("FuncGuideGlobalMediator", ticked: true),
        Planned("ExpeditionMediator"),
        Planned("BattleMainlMediator"),
        Planned("MapMarkerMsgGlobalMediator"),
        Add<GlobalViewMgrMediator>(),
        Planned("GuildGlobalMediator"),
        Add<GlobalAudioMediator>(ticked: true),
        Planned("ItemMsgGlobalMediator"),
        Add<PlayerMsgGlobalMediator>(),
        Planned("HeroMsgGlobalMediator"),
        Planned("BuildingMsgGlobalMediator"),
        Planned("MailMsgGlobalMediator"),
        Planned("BuildingResourcesMsgGlobalMediator"),
        Planned("MoveCityMsgGlobalMediator"),
        Planned("TechnologyMsgGlobalMediator"),
        Planned("ScoutMsgGlobalMediator"),
        Planned("HospitalMsgGlobalMediator"),
        Planned("MonumentMsgGlobalMediator"),
        Planned("LandObjMediator", ticked: true),
        Add<GlobalLoggingMediator>(ticked: true),
        Planned("ArmyMsgGlobalMediator", ticked: true),
        Planned("GuildMsgGlobalMediator"),
        Planned("TrainMsgGlobalMediator"),
        Planned("BuffMsgGlobalMediator"),
        Planned("PveMsgGlobalMediator"),
        Planned("AoiLineMediator"),
        Planned("TransportMsgGlobalMediator"),
        Planned("ActivityMsgGlobalMediator"),
        Planned("ChatMsgGlobalMediator"),
        Planned("GlobalScrollMessageMediator"),
        Planned("RechargeMsgGlobalMediator"),
        Add<NotificationGlobalMediator>(),
        Planned("TroopIconShowMediator"),
        Planned("GlobalTDBattleMediator", ticked: true),
        Planned("VipFreeBuildingGlobalMediator"),
    ];

    /// <summary>A debugging aid that follows all others while the preference "TroopLineRecord" is 1.</summary>
    public static readonly Entry TroopLineRecorder = Planned("TroopLineMediator", ticked: true);

    private static Entry Add<T>(bool ticked = false) where T : GameMediator, new() =>
        new(typeof(T).Name, ticked, () => new T());

    private static Entry Planned(string className, bool ticked = false) => new(className, ticked, null);

    public sealed record Entry(string ClassName, bool Ticked, Func<GameMediator>? Factory);
}
