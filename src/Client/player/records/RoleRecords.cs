// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;
using static Client.CmdConstant;
using Tag = SprotoType.RoleInfo.RoleInfoTag;

namespace Client;

/// <summary>
/// Keeps the role records that the record schema pushes, and tells the game, field by field, what has changed in the player's own.
/// </summary>
internal sealed class RoleRecords
{
    private const long DefaultCivilisation = 101;

    /// <summary>
    /// Indexed by chapterId - 2 in NotificationsOf, so the length must fit the range of 2 to 5
    /// tested there.
    /// </summary>
    private static readonly EnumEventTracking[] s_chapterEvents =
        [EnumEventTracking.Stage1, EnumEventTracking.Stage2, EnumEventTracking.Stage3, EnumEventTracking.Stage4];

    /// <summary>
    /// True until one update of the logged-in role has run to its end. Until then Begin may create
    /// a role, and OnLevel treats the level as a starting state and not as a rise.
    /// </summary>
    private bool m_isFirst = true;
    private long? m_loggedInId;

    public long LoggedInId
    {
        // Until an id is set this follows the proxy's Rid, which is read anew at each call.
        get => m_loggedInId ?? Proxy<PlayerProxy>().Rid;
        set => m_loggedInId = value;
    }

    private static Dictionary<long, RoleInfoEntity> Roles => Proxy<PlayerProxy>().RoleInfos;

    /// <summary>Sorts the tags in place.</summary>
    public void Update(RoleInfo record, List<long> tags)
    {
        // An unknown role is begun before the ids are compared, so the comparison sees the state
        // that Begin leaves. A record of another role ends here: its entry is not updated and
        // nothing is reported.
        if ((Roles.GetValueOrDefault(record.rid) ?? Begin(record)) is not { } role || record.rid != LoggedInId)
            return;

        // Makes reactions and notifications run in ascending order of tag, whatever order the list
        // came in.
        tags.Sort();
        // The whole entity is updated before the first tag is reported, so a listener to one field
        // does not find the others still old.
        RoleInfoEntity.updateEntity(role, record, tags);
        foreach (var tag in tags.Select(tag => (Tag)tag))
        {
            // The game's own state follows a field before its notifications go out, so listeners
            // find it already changed.
            React(tag, record, role);
            foreach (var (name, body) in NotificationsOf(tag, record))
                AppFacade.GetInstance().SendNotification(name, body);
        }

        // Stays after the loop, because OnLevel has to see the first record as the first.
        m_isFirst = false;
    }

    /// <summary>
    /// The first matching arm wins, so an arm with a condition must stand above the plain one for
    /// its tag. Chapter 2 gives Stage1 and chapter 5 gives Stage4, while other chapters send no
    /// tracking event. A combatPower change of type 1 falls through to the last arm and sends
    /// nothing.
    /// </summary>
    private static (string Name, object? Body)[] NotificationsOf(Tag tag, RoleInfo record) => tag switch
    {
        Tag.pos => [(ChangeRolePos, null)],
        Tag.buildQueue => [(buildQueueChange, record.buildQueue)],
        Tag.technologies => [(technologyChange, record.technologies)],
        Tag.technologyQueue => [(technologyQueueChange, record.technologyQueue)],
        Tag.historyPower => [(UpdatePlayerHistoryPower, null)],
        Tag.chapterId when record.chapterId is >= 2 and <= 5 =>
            [(ChapterId, null), (UpdateTaskStatistics, null),
                (EventTracking, new EventTrackingData(s_chapterEvents[record.chapterId - 2], ""))],
        Tag.chapterId => [(ChapterId, null), (UpdateTaskStatistics, null)],
        Tag.chapterTasks => [(ChapterTasks, record.chapterTasks), (UpdateTaskStatistics, null)],
        Tag.reinforces => [(ReinforcesChange, null)],
        Tag.villageCaves => [(VillageCavesChange, null)],
        Tag.combatPower when record.combatPowerType != 1 => [(UpdatePlayerPower, null)],
        Tag.silverFreeCount or Tag.openNextSilverTime => [(TavernBoxInfoChange, 1)],
        Tag.goldFreeCount or Tag.addGoldFreeAddTime => [(TavernBoxInfoChange, 2)],
        Tag.guildId when record.guildId != 0 => [(EventTracking, new EventTrackingData(EnumEventTracking.join_group, $"{record.guildId}"))],
        Tag.guildId => [(AllianceEixt, record.rid), (AllianceEixtEx, null)],
        Tag.mainHeroId => [(MainHeroIdChange, record.mainHeroId)],
        Tag.deputyHeroId => [(DeputyHeroIdChange, record.deputyHeroId)],
        Tag.cityBuff => [(CityBuffChange, null)],
        Tag.guardTowerHp => [(GuardTowerHpChange, record.guardTowerHp)],
        Tag.mysteryStore => [(OnMysteryStoreRefresh, null)],
        Tag.continuousLoginDay => [(ContinueLoginDayChange, null)],
        Tag.vipSpecialBox => [(VipSpecialBoxChange, null)],
        Tag.dailyPackage => [(UpdateDailySpecialInfo, null)],
        Tag.rechargeSale => [(UpdateSuperGiftInfo, null)],
        Tag.supply => [("1303", null)],
        Tag.limitTimePackage => [(LimitTimePackageChange, null)],
        Tag.vipStore => [(VipStoreInfoChange, record.vipStore)],
        Tag.expeditionCoin => [(ExpeditionCoinChange, null)],
        Tag.materialQueue => [(EquipMaterialProductionInfoChange, null)],
        Tag.lastGuildDonateTime => [(AllianceStudyDonateRedCount, null)],
        Tag.pushSetting => [(NoticeSettingChange, record.pushSetting)],
        Tag.expeditionInfo => [(ExpeditionInfoChange, null), (PlayerExpeditionInfoChange, null)],
        Tag.itemAddTroopsCapacity or Tag.itemAddTroopsCapacityCount => [(AddTroopsCapacityChange, null)],
        _ => [],
    };

    private RoleInfoEntity? Begin(RoleInfo record)
    {
        // A role can only begin before the first full update, and only from a record with id, name
        // and creation time. Otherwise the error is logged and Update stops on the null.
        if (!m_isFirst || record is not { HasRid: true, HasName: true, HasCreateTime: true })
        {
            Log.Error("初始化信息不足！！！");
            return null;
        }

        var civilisation = record.HasCountry ? record.country : DefaultCivilisation;
        // The entry is stored before Identify and Notify run, so whatever they set off can find
        // the role. It is still empty then, and Update fills it afterwards.
        Roles[record.rid] = new RoleInfoEntity();
        Proxy<PlayerProxy>().Identify(record.rid, (int)civilisation);
        TessivSDK.shareInstance().setServerID(1);
        Notify(UpdatePlayerCountry, (int)civilisation);
        return Roles[record.rid];
    }

    private void React(Tag tag, RoleInfo record, RoleInfoEntity role)
    {
        switch (tag)
        {
            case Tag.level:
                OnLevel(role.level);
                break;
            case Tag.activity when record.activity is { } events:
                Proxy<ActivityProxy>().UpdateSchedule(
                    events.Select(each => KeyValuePair.Create(each.Key, ActivityServerInfo.Of(each.Value))));
                break;
            case Tag.reinforces:
                // Assigned straight from the record, so a null there replaces what was kept.
                role.reinforces = record.reinforces;
                break;
            case Tag.combatPower when record.combatPowerType == 1:
                // Clears only the kept role's mark. The record still says 1, which is what
                // NotificationsOf reads to stay silent.
                role.combatPowerType = 0;
                break;
            case Tag.isChangeAge:
                Proxy<CityBuildingProxy>().AgeChange = record.isChangeAge;
                break;
            case Tag.guildId:
                PlayerProxy.FollowAllianceChange(hasLeft: record.guildId == 0);
                break;
        }
    }

    private void OnLevel(long level)
    {
        // The first record only states the level the player already has, so neither the level nor
        // a new age is announced. The milestone is tracked in both cases.
        if (!m_isFirst)
            Notify(UpdateMainRoleLevel);
        if (!m_isFirst && Proxy<CityBuildingProxy>().NewAgeByLevel(level))
            Notify(CityAgeChange);
        HomeCity.TrackMilestone(level);
    }
}
