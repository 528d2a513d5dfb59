/*
 * Passes the calls that other code makes on PlayerProxy to the objects that keep each area of the
 * state, such as m_purse, m_vip or m_city. The properties hold no value of their own; they read
 * and write the keeper's. Server messages enter through PlayerMsgGlobalMediator, which calls the
 * Update and On methods; these give the message to its keeper or, where nothing is kept, pass it
 * on with Notify. Requests built here only send, and their answers arrive later through such
 * handlers, so a caller must not expect new state when a request method returns.
 */
using Protomsg;

namespace Client;

// What the classes that keep the player's state offer to everybody else, and requests that need no state.
public sealed partial class PlayerProxy
{
    // Purse
    public long Food { get => m_purse.Food; set => m_purse.Food = value; }
    public long Wood { get => m_purse.Wood; set => m_purse.Wood = value; }
    public long Stone { get => m_purse.Stone; set => m_purse.Stone = value; }
    public long Gold { get => m_purse.Gold; set => m_purse.Gold = value; }
    /// <summary>Free gems.</summary>
    public long Denar { get => m_purse.FreeGems; set => m_purse.FreeGems = value; }
    /// <summary>Paid gems.</summary>
    public long PayDenar { get => m_purse.PaidGems; set => m_purse.PaidGems = value; }
    public long PersonalGuildPoint { get => m_purse.AlliancePoints; set => m_purse.AlliancePoints = value; }
    /// <summary>
    /// The cast does not check the number, since a C# enum can hold values that it does not name.
    /// An unknown type therefore reaches m_purse.Of as it is.
    /// </summary>
    public long GetResNumByType(int type) => m_purse.Of((CurrencyType)type);
    /// <param name="type">0 for all gems, 1 for the free ones, 2 for the paid ones.</param>
    public long GetAllGemNum(int type) => type switch { 0 => m_purse.Gems, 1 => Denar, 2 => PayDenar, _ => 0 };

    // Counts
    public long Power { get => m_counts.Power; set => m_counts.Power = value; }
    public long KillCount { get => m_counts.Kills; set => m_counts.Kills = value; }
    public long CollectionCount { get => m_counts.Gatherings; set => m_counts.Gatherings = value; }
    public long ScoutCount { get => m_counts.Scoutings; set => m_counts.Scoutings = value; }
    public long HelpCount { get => m_counts.Helps; set => m_counts.Helps = value; }
    public long ResHelpCount { get => m_counts.ResourceHelps; set => m_counts.ResourceHelps = value; }
    /// <summary>Extra troops in each of the next <see cref="ExternTrainPlies"/> trainings.</summary>
    public long ExternTrainCounts { get => m_counts.ExtraTroops; set => m_counts.ExtraTroops = value; }
    /// <summary>
    /// Assigning this or ExternTrainCounts stores the number silently. The notice about troop
    /// capacity comes from PlayerCounts.Set alone.
    /// </summary>
    public long ExternTrainPlies { get => m_counts.ExtraTrainings; set => m_counts.ExtraTrainings = value; }
    public bool isPlayerAttrActivityCommand5Reward { get => m_counts.HasContestReward; set => m_counts.HasContestReward = value; }
    /// <summary>
    /// Asked of the building proxy at each call, as the three methods below ask theirs. Power is a
    /// separate stored number and is not summed from these parts, so the two need not agree at a
    /// given moment.
    /// </summary>
    public long BuildPower() => Proxy<CityBuildingProxy>().BuildPower();
    public long TechnologyPower() => Proxy<ResearchProxy>().GetTechnologyPower();
    public long ArmyPower() => Proxy<SoldierProxy>().GetTroopsTotalPower();
    public long HeroPower() => Proxy<HeroProxy>().GetHeroTotalPower();
    public ulong GetCurSelfRankingScore(int rankingId, ulong score) => OwnScore.Of(rankingId, score);

    // Profile
    public string PlayerName { get => m_profile.Name; set => m_profile.Name = value; }
    public int HeadIconID { get => m_profile.Icon; set => m_profile.Icon = value; }
    public int HeadFrameID { get => m_profile.Frame; set => m_profile.Frame = value; }
    public List<string> OwnedHeadIconList { get => m_profile.OwnedIcons; set => m_profile.OwnedIcons = value; }
    public List<string> OwnedHeadFrameList { get => m_profile.OwnedFrames; set => m_profile.OwnedFrames = value; }
    /// <summary>The civilisation: a row of <see cref="ChooseInfluenceDefine"/>.</summary>
    public int Country { get => m_profile.CivilisationId; set => m_profile.CivilisationId = value; }
    public long GetCivilization() => Country;
    /// <summary>
    /// The result can be null, so test it before reading the row. Country gives the bare id without
    /// a lookup.
    /// </summary>
    public ChooseInfluenceDefine? GetCountry() => m_profile.Civilisation;
    /// <inheritdoc cref="OwnProfile.Found"/>
    public void CreateCountry(ChooseInfluenceDefine civilization) => m_profile.Found(civilization);
    /// <summary>Asks for another civilisation, which counts only once the server has agreed.</summary>
    public void ChangeCountry(ChooseInfluenceDefine civilization) => Send(new MsgCL2GSChangeCampRequest { CampId = (uint)civilization.id });
    public void UpdateChangeCamp(MsgGS2CLChangeCampReply msg) => m_profile.OnCivilisation(msg);
    /// <summary>The player's own reward group among entries "civilisation*group"; 0 if there is none.</summary>
    public int GetCivilizationRewardGroup(List<string>? groups) => (int)Amount.ParseAll(groups).Find(entry => entry.Id == Country).Count;
    /// <summary>
    /// PlayerName is left alone here. The server's answer goes to UpdatePlayerName, which hands it
    /// to m_profile.
    /// </summary>
    public void SendRenameRequest(string name) => Send(new MsgCL2GSRenameRequest { Name = name });
    public void UpdatePlayerName(MsgGS2CLRenameReply reply) => m_profile.OnRenamed(reply);
    /// <summary>
    /// Reads the same single string that UpdateHeadIconAndFrame writes, while HeadIconID and
    /// HeadFrameID are separate numbers.
    /// </summary>
    public string GetHeadIcon() => m_profile.Head;
    public void UpdateHeadIconAndFrame(string head) => m_profile.Head = head;
    /// <summary>
    /// The message carries the id as text, so 12 goes out as "12". HeadIconID is not touched here;
    /// the reply comes in through UpdateHeadIcon.
    /// </summary>
    public void SendModifyHeadIconRequest(int id) => Send(new MsgCL2GSSetDisplayPhotoRequest { Displayphoto = $"{id}" });
    public void SendModifyHeadFrameRequest(int id) => Send(new MsgCL2GSSetDisplayPhotoFrameRequest { DisplayPhotoFrame = $"{id}" });
    public void UpdateHeadIcon(MsgGS2CLSetDisplayPhotoReply reply) => m_profile.OnIcon(reply);
    public void UpdateHeadFrame(MsgGS2CLSetDisplayPhotoFrameReply reply) => m_profile.OnFrame(reply);

    // Action points
    public long ActionPower { get => m_actionPoints.Points; set => m_actionPoints.Points = value; }
    public MsgGS2CLPlayerAPDataNotice ActionPowerInfo { get => m_actionPoints.Info; set => m_actionPoints.Info = value; }
    /// <summary>
    /// Read from the ActionPoints class and not from m_actionPoints, as is the request in
    /// SendGetCurApRequest.
    /// </summary>
    public long GetActionPowerUpperLimit() => ActionPoints.Limit;
    public bool IsShowActionPowerRedPoint() => m_actionPoints.HasFreePortion;
    public int GetReceiveActionPowerMaxTimes() => Data.Config.vitalityrecoveryreceivetimes;
    public void SendActionPowerExchang() => Send(new MsgCL2GSGemToApRequest());
    /// <summary>
    /// Keeps nothing of the reply: m_actionPoints is not touched, and the message goes on whole to
    /// the listeners. OnRecvApReply does the same under its own notice.
    /// </summary>
    public void OnActionPointExchange(MsgGS2CLGemToApReply reply) => Notify(CmdConstant.ActionPowerExchangeResponse, reply);
    public void SendMsgCL2GSRecvApRequest() => Send(new MsgCL2GSRecvApRequest());
    public void OnRecvApReply(MsgCL2GSRecvApReply reply) => Notify(CmdConstant.ActionPowerRecvApReply, reply);
    public void SendGetCurApRequest() => ActionPoints.Ask();
    public void OnGetCurApReply(MsgCL2GSGetCurApReply reply) => m_actionPoints.Take(reply);
    /// <summary>
    /// The message type picks the overload of Take: this one gets the full data notice,
    /// OnGetCurApReply the answer to a query.
    /// </summary>
    public void UpdateActionPowerInfo(MsgGS2CLPlayerAPDataNotice notice) => m_actionPoints.Take(notice);

    // VIP
    public long VipPoint { get => m_vip.Points; set => m_vip.Points = value; }
    public long VipLevel { get => m_vip.Level; set => m_vip.Level = value; }
    public MsgGS2CLVipInfoNotice VipInfo { get => m_vip.Info; set => m_vip.Info = value; }
    public long GetVipLevel() => VipLevel;
    /// <summary>
    /// No number of points is larger than long.MaxValue, so the row found for it is the top one. If
    /// there is no row, the result is -1.
    /// </summary>
    public int GetMaxVipLevel() => VipRules.RowOf(Data, long.MaxValue)?.level ?? -1;
    /// <summary>
    /// Works on the points passed in and neither reads nor changes VipLevel, so it can also answer
    /// for points that the player does not have.
    /// </summary>
    public long VipPointToLevel(long vipPoint) => VipRules.LevelOf(Data, vipPoint);
    /// <summary>
    /// Found by VipPoint, not by VipLevel. If only the level is assigned, this row stays the same,
    /// so the two have to be updated together.
    /// </summary>
    public VipDefine? GetCurVipInfo() => VipRules.RowOf(Data, VipPoint);
    /// <summary>
    /// Without an argument, -1 goes to m_vip.DailyPoints in place of a number of days.
    /// </summary>
    public VipDayPointDefine? GetVipDayPointInfo(long continuousLoginDay = -1) => m_vip.DailyPoints(continuousLoginDay);
    public void UpdateVipPoint(long point) => m_vip.SetPoints(point);
    public void UpdateVipInfoNotice(MsgGS2CLVipInfoNotice info) => m_vip.Take(info);
    public bool IsShowVipStorePop() => m_vip.CallsToStore();
    public void SetShowVipStorePop() => m_vip.RememberStoreVisit();
    public bool IsReceivedVipDailyBox() => m_vip.HasTakenDailyBox;
    public bool IsReceivedVipReceivePrivilegeBox() => m_vip.HasTakenFreeBox;
    /// <summary>
    /// The list holds unsigned levels, hence the cast. The answer rests on the VipInfo held now, so
    /// a purchase shows only after that has been updated.
    /// </summary>
    public bool IsVipSpecialBoxBought(int vipLevel) => VipInfo.AlreadyBuyLevel.Contains((uint)vipLevel);

    // City
    /// <inheritdoc cref="HomeCity.Pos"/>
    public (int x, int y) CastlePos { get => m_city.Pos; set => m_city.Pos = value; }
    public long Level { get => m_city.Level; set => m_city.Level = value; }
    /// <summary>
    /// The player's level is that of the town hall, so both names give one number.
    /// </summary>
    public long GetTownHall() => Level;
    public void SetCastlePos(Vector2 pos) => m_city.Place(pos);
    /// <summary>
    /// Only assigns the position, whereas SetCastlePos goes through m_city.Place. The casts narrow
    /// to int, so both coordinates must lie within its range.
    /// </summary>
    public void ChangeCityPos(long x, long y) => CastlePos = ((int)x, (int)y);
    /// <summary>
    /// Takes the pair just as CastlePos gives it, so a position saved earlier can be put back
    /// without conversion.
    /// </summary>
    public void RecoverCityPos((int x, int y) pos) => CastlePos = pos;
    public void SetPlayerLevel(long level) => m_city.Reach(level);
    public void OnPlayerLevelUp(long level) => m_city.Celebrate(level);
    public long MainHeroId { get => m_garrison.MainHero; set => m_garrison.MainHero = value; }
    public long DeputyHeroId { get => m_garrison.DeputyHero; set => m_garrison.DeputyHero = value; }
    public long TowerHp { get => m_garrison.TowerHp; set => m_garrison.TowerHp = value; }
    public void SetCityWallHero(MsgGS2CLCityWallHeroNotice notice) => m_garrison.Take(notice);
    public void SelectGarrisonHero(long mainHeroId, long deputyHeroId) => m_garrison.Ask(mainHeroId, deputyHeroId);
    public void UpdateTowerHP(long guardTowerHp) => m_garrison.SetTowerHp(guardTowerHp);

    // Soldiers
    public Dictionary<int, SoldiersInfo> GetSoldiersInCity() => m_soldiers.AtHome;
    public Dictionary<int, SoldiersInfo> GetSoldiersOutCity() => m_soldiers.Away;
    public void SetArmsInfo(ArmyInfoData? infoData) => m_soldiers.Take(infoData);
    /// <summary>
    /// Fills whichever map the caller passes in, so it also serves for maps that m_soldiers does
    /// not keep. Unlike SetArmsInfo, it needs infoData to be there, because ArmyInfo is read from
    /// it at once.
    /// </summary>
    public void UpdateSoldiersInfo(Dictionary<int, SoldiersInfo> infos, ArmyInfoData infoData) => SoldiersInfo.Fill(infos, infoData.ArmyInfo);
    public void ClearAllSoldiers() => m_soldiers.Clear();
    public HospitalQueueInfo GetTreatmentQueue() => m_soldiers.Treatment;
    public Dictionary<int, SoldiersInfo> GetWoundedInfo() => m_soldiers.Wounded;
    public void SetHospitalQueue(MsgGS2CLHospitalInfoNotice notice) => m_soldiers.Take(notice);
    /// <summary>
    /// Three messages go to m_soldiers.Take, and their types alone choose the overload: an army
    /// group, the hospital's treatment or, here, the queue of those who wait.
    /// </summary>
    public void SetHurtArms(MsgGS2CLHospitalWaitQueueNotice notice) => m_soldiers.Take(notice);

    // Builders, barracks and research
    public Dictionary<long, BuildWorkInfo> GetBuildQueue() => m_builders.Works;
    /// <summary>
    /// The result can be null, as can that of GetTrainInfo, so callers must test it before use.
    /// </summary>
    public BuildWorkInfo? GetBuildQueueByBuildingIndex(long index) => m_builders.At(index);
    public bool IsUnlockSecondBuildingQueue() => m_builders.OwnsSecond;
    /// <summary>
    /// Null is allowed and is passed on, so it is m_builders that settles what a missing queue
    /// means.
    /// </summary>
    public void SetBuildingQueueInfo(BuildQueueInfo? buildQueue) => m_builders.Take(buildQueue);
    public Dictionary<long, TrainWorkInfo> GetTrainQueue() => m_barracks.Works;
    public TrainWorkInfo? GetTrainInfo(long buildingIndex) => m_barracks.At(buildingIndex);
    public void SetTrainQueueInfo(TrainQueueInfo? info) => m_barracks.Take(info);
    public void SetTrainQueueInfoAfterGetBuildingInfo() => m_barracks.OnBuildingsKnown();
    public void SetTrainQueueInfoFromBuildingInfo(long index, int type, BuildingStatus status) => m_barracks.OnBuilding(index, type, status);
    public Dictionary<int, ResearchInfo> GetResearchInfos() => m_research.Known;
    public ResearchQueueInfo? GetResearchQueueInfo() => m_research.Work;
    public bool IsTechnologyUnlock(long technologyId) => m_research.HasReached(technologyId);
    /// <summary>
    /// It is enough that the study type is a key in Known; the level stored under it is not looked
    /// at. IsTechnologyUnlock asks about one technology by its id instead.
    /// </summary>
    public bool IsTechnologyUnlockByType(int studyType) => m_research.Known.ContainsKey(studyType);
    public void SyncAllResearchInfo(MsgGS2CLAllTechNotice msg) => m_research.Take(msg);
    public void SyncResearchQueueInfo(ReserchWorkInfo? work) => m_research.Take(work);
    /// <summary>
    /// Missing info becomes id 0 and level 0, so Take(0, 0) is called even for null. Info with
    /// TechId 301 and Level 4 becomes Take(301, 4).
    /// </summary>
    public void SyncResearchInfo(TechInfoData? info) => m_research.Take((int)(info?.TechId ?? 0), (int)(info?.Level ?? 0));
    /// <summary>
    /// For callers who already have the two numbers; the overload above ends in the same call.
    /// </summary>
    public void SyncResearchInfo(int id, int level) => m_research.Take(id, level);

    // Events and monuments
    public OrderedDictionary<long, ActivityTime> GetActivityTimeInfo() => m_events.Times;
    /// <summary>
    /// The result can be null, so test it before reading the times.
    /// </summary>
    public ActivityTime? GetActivityTime(long actid) => m_events.Of(actid);
    public bool AddActivityTimeInfos(ActivityTime activityTimes) => m_events.Add(activityTimes);
    public void RefreshActivityTimeInfos(ActivityInfos infos) => m_events.Take(infos);
    public void RefreshActivityTimeInfo(MsgGS2CLActivityStatusNotice notice) => m_events.Take(notice);
    public void ReFixedActivityTime(ActivityTime activityTime) => m_events.Narrow(activityTime);
    public void DeleteActivityTimeInfo(MsgGS2CLActivityRemoveNotice notice) => m_events.Remove(notice);
    /// <summary>
    /// Hands out the proxy's own list, so a caller who adds or removes entries changes it for
    /// everybody.
    /// </summary>
    public List<MileStonePlayerRewardInfo> GetMonumentInfos() => m_monumentInfos;
    /// <summary>
    /// SaveRoleLoginRes also calls this, so each successful entry into the game asks for the
    /// monuments again.
    /// </summary>
    public void SendMonumentInfo() => Send(new MsgCL2GSMileStoneInfoRequest());
    public void SendMonumentGetReward(int id) => Send(new MsgCL2GSMileStoneGetRewardRequest { MileStoneId = (uint)id });
    public void SendMonumentRankList(int id) => Send(new MsgCL2GSMileStoneRankListRequest { MileStoneId = (uint)id });

    // Reminders
    public List<PushItemInfo> GetOpenPushInfos() => m_push.Items;
    /// <summary>
    /// The mediator calls this with the switch number already taken out of the server's notice.
    /// </summary>
    public void SetOpenPushInfo(long pushSetting) => m_push.Confirm(pushSetting);
    /// <summary>
    /// Takes no on or off, only the id of the setting; the new state is worked out in m_push.Flip.
    /// </summary>
    public void SendPushSetting(int id) => m_push.Flip(id);
    public void OnPushSettingReply(MsgGS2CLPushMessageNoticeSetReply reply) => m_push.OnReply(reply);

    // Other players
    public void SendQueryPlayerLordInfo(long rid) => Send(new MsgCL2GSQueryPlayerLordInfoRequest { PlayerId = (ulong)rid });
    public void SendQueryPlayerByName(string name) => Send(new MsgCL2GSQueryPlayerByNameRequest { Name = name });
    /// <summary>
    /// The answer is not stored: UpdateKillReplyInfo passes it on as ResponseKillCountInfo. Whoever
    /// asks must therefore be listening by the time it arrives.
    /// </summary>
    public void QueryKillCountInfo(long playerId) => Send(new MsgCL2GSKillRequest { PlayerId = (ulong)playerId });
    public void UpdateKillReplyInfo(MsgGS2CLKillReply reply) => Notify(CmdConstant.ResponseKillCountInfo, reply);
    public void QueryBattleStatisticsInfo(long playerId) => Send(new MsgCL2GSBattleStatisticsRequest { PlayerId = (ulong)playerId });
    /// <summary>
    /// Completes QueryBattleStatisticsInfo in the same way. The reply exists only for the listeners
    /// of this notice, and later readers have to ask again.
    /// </summary>
    public void UpdateBattleStatisticsInfo(MsgGS2CLBattleStatisticsReply reply) => Notify(CmdConstant.ResponseBattleStatisticsInfo, reply);
}
