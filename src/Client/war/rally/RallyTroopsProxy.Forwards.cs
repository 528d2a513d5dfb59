using Protomsg;

namespace Client;

// What the classes for look-ups, rows, requests and checks offer to everybody else.
public sealed partial class RallyTroopsProxy
{
    // Look-ups and counts: KnownRallies. A "rid" is the id of a player, mostly of a rally's leader.
    /// <inheritdoc cref="KnownRallies.ShortestWait"/>
    public long MinRallyWaitTime => m_rallies.ShortestWait;
    /// <inheritdoc cref="KnownRallies.CountRunning"/>
    public int GetRallyWaitCount() => m_rallies.CountRunning();
    public int GetRallyRedPoint() => Proxy<PlayerProxy>().GuildId < 1 ? 0 : m_rallies.Count;
    public static long GetReinforceArmyCount(ReenforceArmyData army) => KnownRallies.SoldiersIn(army);
    public long GetRallyArmyCount(long rallyRid, bool isDefense = false) =>
        GetRallyEntityByRid(rallyRid, isDefense)?.ReenforceInfo.Reenforces.Sum(GetReinforceArmyCount) ?? 0;
    public GuildMarchInfo? GetGuildMarchInfo(long entityId) => m_rallies.At(entityId);
    public GuildMarchInfo? GetRallyEntityByRid(long rallyRid, bool isDefense) => m_rallies.LedBy(rallyRid, isDefense).FirstOrDefault();
    public GuildMarchInfo? GetRallyDetailEntity(long rallyRid) => GetRallyEntityByRid(rallyRid, isDefense: false);
    public RallyCaptain? GetRallyLeaderEntity(long rallyRid, bool isDefense) =>
        GetRallyEntityByRid(rallyRid, isDefense) is { } rally ? new RallyCaptain(rally.PlayerName, rally.Head, rally.GuildShortName) : null;
    public bool CheckIsMyGuildRally(long entityId) => GetGuildMarchInfo(entityId)?.GuildName == Proxy<AllianceProxy>().GetGuildName();
    public bool isRallyTroopHaveGuid(long rid) => Proxy<AllianceProxy>().IsGuildMember(rid);
    /// <inheritdoc cref="KnownRallies.With"/>
    public GuildMarchInfo? GetRallyDetailEntityByEntityID(long troopEntityId) => m_rallies.With(troopEntityId);
    public GuildMarchStatus GetRallyTroopStatus(long troopEntityId) => m_rallies.With(troopEntityId)?.BaseData.Status ?? 0;
    /// <summary>The leader whose rally one of the player's marches has joined, or 0.</summary>
    public long GetRallyDetailEntityByarmIndex(long armIndex) => FindOwnMarch(armIndex).LeaderId;
    public ReenforceArmyData? GetRallyDetailEntityByArmIndex(long armIndex) => FindOwnMarch(armIndex).Army;
    public ReenforceArmyData? GetJoinRallyDetailEntity(long rallyRid, long joninRid) =>
        KnownRallies.ArmyOf(joninRid, m_rallies.Members(rallyRid));
    public ReenforceArmyData? GetRallyReinforceDetailEntity(long rallyRid, long reinforceRid) =>
        KnownRallies.ArmyOf(reinforceRid, m_rallies.Reinforcements(rallyRid, isDefense: false));
    public ReenforceArmyData? GetBeReinforceDetailEntity(long rallyRid, long reinforceRid) =>
        KnownRallies.ArmyOf(reinforceRid, m_rallies.Reinforcements(rallyRid, isDefense: true));
    /// <summary>Whether the player takes part in the attack that another leads, as a member or a reinforcement.</summary>
    public bool IsRallyTroopAttackMe(long rid) => KnownRallies.ArmyOf(OwnId, m_rallies.Armies(rid, isDefense: false)) != null;
    public bool GetTroopHaveRally(long rallyRid, long troopRid) => GetJoinRallyDetailEntity(rallyRid, troopRid) != null;
    /// <summary>Whether the player leads a rally.</summary>
    public bool IsRallyTroopHaveMe() => GetTroopHaveRally(OwnId, OwnId);

    // Rows of the windows: WarRows
    /// <inheritdoc cref="WarRows.OfWars"/>
    public List<ItemWarData> GetItemWarDataList() => m_rows.OfWars();
    public ItemWarData? GetItemWarData(long rid) => m_rows.OfLeader(rid);
    /// <inheritdoc cref="WarRows.OfAttack"/>
    public List<ItemWarDetialData> getItemWarDetialDataListType1(long rid, bool isDefense) => m_rows.OfAttack(rid, isDefense);
    /// <inheritdoc cref="WarRows.OfDefence"/>
    public List<ItemWarDetialData> getItemWarDetialDataListType2(long rid, bool isDefense) => m_rows.OfDefence(rid, isDefense);

    // Requests: RallyRequests
    /// <inheritdoc cref="RallyRequests.LaunchedAt"/>
    public long SendBCLaunchRally_TargetId => m_requests.LaunchedAt;
    /// <inheritdoc cref="RallyRequests.Wanted"/>
    public List<EnumSoldierType> ExpSoldierTypes => m_requests.Wanted;
    public void AddExpSoldierType(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0) =>
        m_requests.Want(soldierType, isReqChange, marchEntityId);
    public void RemoveExpSoldierType(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0) =>
        m_requests.Unwant(soldierType, isReqChange, marchEntityId);
    public void ClearExpSoldierType() => m_requests.Wanted.Clear();
    public void SendGuildMarchChangeExpectationTypes(long marchEntityId) => m_requests.SendWanted(marchEntityId);
    /// <inheritdoc cref="RallyRequests.Launch"/>
    public void SendBCLaunchRally(
        int heroId, int viceId, IEnumerable<FormationUnit> units, long targetId, vector2d position, int rallyTimeType) =>
        m_requests.Launch(heroId, viceId, units, targetId, position, rallyTimeType);
    public void SendGetGuildMarchList() => Send(new MsgCL2GSGetGuildMarchListRequest());
    public void SendDisbandRally() => m_requests.Disband();
    /// <inheritdoc cref="RallyRequests.AskToSendHome"/>
    public void SendReturnRally(long rid, string name) => m_requests.AskToSendHome(rid, name);
    /// <inheritdoc cref="RallyRequests.Join"/>
    public void SendJoinOrReinforce(ItemWarData row) => RallyRequests.Join(row);
    /// <inheritdoc cref="RallyRequests.Place"/>
    public Vector2 GetRallyTroopPos(long objectId, ItemWarData row) => RallyRequests.Place(objectId, row);
    public Vector2 GetRallyTroopMovePos(ItemWarData row) => RallyRequests.LastPlace(row);

    // Checks before a rally: RallyChecks. They are no mere questions: false has shown a tip, or a question whose "yes" runs the callback.
    /// <summary>Despite its name, true lets the player launch a rally; else he has been told why not, or is asked about war fever.</summary>
    public bool isRally(long targetRid, long objectId, Action? callback = null) => RallyChecks.MayLaunch(targetRid, objectId, callback);
    /// <inheritdoc cref="RallyChecks.IsInAlliance"/>
    public bool isAddGuild() => RallyChecks.IsInAlliance();
    /// <inheritdoc cref="RallyChecks.HasKeep"/>
    public bool isHaveCityGuild() => RallyChecks.HasKeep();
    /// <inheritdoc cref="RallyChecks.HasMarchLeft"/>
    public bool IsPlayTroopNum() => RallyChecks.HasMarchLeft();
    /// <inheritdoc cref="RallyChecks.MayAttackCities"/>
    public bool CheckAttackOtherCity() => RallyChecks.MayAttackCities();
    /// <inheritdoc cref="RallyChecks.IsLargeEnough"/>
    public bool IsRallyTargetCityCheck(long id) => RallyChecks.IsLargeEnough(id);
    /// <summary>
    /// Despite its name, true when nothing stands in the way of an order against this object. Else it has opened the question of war fever.
    /// </summary>
    public bool IsWasFever(long objectId, OpenPanelType type, Action? callback = null) => RallyChecks.MayFight(objectId, type, callback);
    /// <inheritdoc cref="IsWasFever"/>
    public bool isWarFever(long objectId, RssType objectType, long guildId, OpenPanelType type, Action? callback = null) =>
        RallyChecks.MayFight(objectId, objectType, guildId, type, callback);
    /// <inheritdoc cref="IsWasFever"/>
    public bool IsWarFever_OnJoin(long entityId, Action? callback, EntityBaseData? target) =>
        RallyChecks.MayJoin(entityId, callback, target);
    /// <inheritdoc cref="IsWasFever"/>
    public bool IsWarFever_OnJoin(long entityId, Action? callback, long guildId, EntityType entityType) =>
        RallyChecks.MayJoin(entityId, callback, guildId, entityType);
    /// <inheritdoc cref="IsWasFever"/>
    public bool IsWarFever_OnJoin(long entityId, Action? callback) => RallyChecks.MayJoin(entityId, callback);
    /// <inheritdoc cref="RallyChecks.MayEndShield"/>
    public bool IsLowLevelPeaceBuff(long objectId, Action? callback) => RallyChecks.MayEndShield(objectId, callback);
    /// <summary>Unlike the other checks, true means that the player may not join.</summary>
    public bool IsJoinRallyCheck(long rid, bool isShow = true, bool isCheckTroopNum = true) =>
        RallyChecks.IsJoinRefused(rid, isShow, isCheckTroopNum);
}
