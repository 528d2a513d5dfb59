/*
 * Says which global mediators a login gets, as data that ResetSceneCmd carries out. That command
 * first removes the previous mediators, then walks Entries from front to back, creates an object
 * of each class and hands it to GlobalBehaviourManger together with its Ticked flag. In developer
 * mode it adds the two recorders afterwards, so they stand behind the whole list. The table holds
 * types and not objects: it lasts as long as the process, while each login gets fresh mediators.
 */
namespace Client;

/// <summary>One login's global mediators. The order decides who hears a notification first and who is ticked first.</summary>
internal static class GlobalMediatorTable
{
    /// <summary>
    /// A new entry's place matters as much as its presence. GlobalEffectMediator is created and
    /// added first, VipFreeBuildingGlobalMediator last. Among the ticked ones,
    /// GlobalViewLevelMediator stands before InputGlobalMediator, and so has its turn before it.
    /// Moving a line changes this order for all that it passes, and a class listed twice would be
    /// created twice.
    /// </summary>
    public static readonly Entry[] Entries =
    [
        new(typeof(GlobalEffectMediator)),
        new(typeof(GlobalViewLevelMediator), Ticked: true),
        new(typeof(GameEventGlobalMediator)),
        new(typeof(InputGlobalMediator), Ticked: true),
        new(typeof(GameToolsGlobalMediator), Ticked: true),
        new(typeof(CityGlobalMediator), Ticked: true),
        new(typeof(PVPGlobalMediator), Ticked: true),
        new(typeof(HospitalStatusGlobalMediator)),
        new(typeof(ArmyTrainStatusGlobalMediator)),
        new(typeof(FogSystemMediator), Ticked: true),
        new(typeof(GlobalTechnologyMediator)),
        new(typeof(GlobalNoticeBoardMediator)),
        new(typeof(GlobalResourceMediator)),
        new(typeof(GlobalCityBuidlingMediator)),
        new(typeof(GlobalAllianceHelpMediator)),
        new(typeof(GlobalCityMenuHudMediator)),
        new(typeof(GuideGlobalMediator), Ticked: true),
        new(typeof(ItemCollectGlobalMediator)),
        new(typeof(TaskScriptGlobalMediator), Ticked: true),
        new(typeof(GlobalFilmMediator), Ticked: true),
        new(typeof(WorldMgrMediator), Ticked: true),
        new(typeof(TroopHUDMediator), Ticked: true),
        new(typeof(BattleGlobalMediator)),
        new(typeof(TroopGlobalMediator), Ticked: true),
        new(typeof(MapUIiconMyCityMediator)),
        new(typeof(GlobalGameTimeMediator)),
        new(typeof(GlobalStoreMediator)),
        new(typeof(GlobalLimitTimePackageMediator), Ticked: true),
        new(typeof(FuncGuideGlobalMediator), Ticked: true),
        new(typeof(ExpeditionMediator)),
        new(typeof(BattleMainlMediator)),
        new(typeof(MapMarkerMsgGlobalMediator)),
        new(typeof(GlobalViewMgrMediator), Ticked: true),
        new(typeof(GuildGlobalMediator)),
        new(typeof(GlobalAudioMediator), Ticked: true),
        new(typeof(ItemMsgGlobalMediator)),
        new(typeof(PlayerMsgGlobalMediator)),
        new(typeof(HeroMsgGlobalMediator)),
        new(typeof(BuildingMsgGlobalMediator)),
        new(typeof(MailMsgGlobalMediator)),
        new(typeof(BuildingResourcesMsgGlobalMediator)),
        new(typeof(MoveCityMsgGlobalMediator)),
        new(typeof(TechnologyMsgGlobalMediator)),
        new(typeof(ScoutMsgGlobalMediator)),
        new(typeof(HospitalMsgGlobalMediator)),
        new(typeof(MonumentMsgGlobalMediator)),
        new(typeof(LandObjMediator), Ticked: true),
        new(typeof(GlobalLoggingMediator), Ticked: true),
        new(typeof(ArmyMsgGlobalMediator), Ticked: true),
        new(typeof(GuildMsgGlobalMediator)),
        new(typeof(TrainMsgGlobalMediator)),
        new(typeof(BuffMsgGlobalMediator)),
        new(typeof(PveMsgGlobalMediator)),
        new(typeof(AoiLineMediator)),
        new(typeof(TransportMsgGlobalMediator)),
        new(typeof(ActivityMsgGlobalMediator)),
        new(typeof(ChatMsgGlobalMediator)),
        new(typeof(GlobalScrollMessageMediator)),
        new(typeof(RechargeMsgGlobalMediator)),
        new(typeof(NotificationGlobalMediator)),
        new(typeof(TroopIconShowMediator), Ticked: true),
        new(typeof(GlobalTDBattleMediator), Ticked: true),
        new(typeof(VipFreeBuildingGlobalMediator)),
    ];

    /// <summary>Follows all others in developer mode.</summary>
    public static readonly Entry MessageRecorder = new(typeof(MessageRecordMediator), Ticked: true);

    /// <summary>A debugging aid that comes last in developer mode, while the preference "TroopLineRecord" is 1.</summary>
    public static readonly Entry TroopLineRecorder = new(typeof(TroopLineMediator), Ticked: true);

    /// <summary>
    /// Class must derive from GameMediator and have a public constructor without parameters. The
    /// compiler checks neither, since the object is made by reflection and then cast: a wrong type
    /// throws only when ResetSceneCmd reaches its entry, and the entries behind it are then not
    /// added. Ticked is false unless an entry sets it.
    /// </summary>
    public sealed record Entry(Type Class, bool Ticked = false);
}
