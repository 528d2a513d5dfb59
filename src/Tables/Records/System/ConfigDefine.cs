namespace Tables;

/// <summary>The game's global constants, in one row.</summary>
public class ConfigDefine
{
    // Key and client settings
    public int ConfigDefault;
    public int chooseLoginServerID;
    public string clientOfficialConfig = "";

    // A new player: starting resources, troops, buff, opening dialog with its voice clips, random start area (ten
    // province centres and radii), items and the opening film
    public int initialFood;
    public int initialWood;
    public int initialStone;
    public int initialGold;
    public int initialDiamond;
    public List<int> initialArmsType = null!;
    public List<int> initialArmsNum = null!;
    public int initialBuff;
    public List<int> initialDialogueCivilization = null!;
    public List<string> initialDialogueAudio = null!;
    public List<int> initialRandomLocation = null!;
    public List<int> provinceCentreCoordinate1 = null!;
    public List<int> provinceCentreCoordinate2 = null!;
    public List<int> provinceCentreCoordinate3 = null!;
    public List<int> provinceCentreCoordinate4 = null!;
    public List<int> provinceCentreCoordinate5 = null!;
    public List<int> provinceCentreCoordinate6 = null!;
    public List<int> provinceCentreCoordinate7 = null!;
    public List<int> provinceCentreCoordinate8 = null!;
    public List<int> provinceCentreCoordinate9 = null!;
    public List<int> provinceCentreCoordinate10 = null!;
    public List<int> initialRandomRadius = null!;
    public int initialRandomTimes;
    public List<int> initialItemType = null!;
    public List<int> initialItemNum = null!;
    [BuiltFile("Video/{0}")]
    public string initialCG = "";
    public int initialCGSwitch;

    // Maintenance refresh and the kingdom map
    public int maintainRefreshTime;
    public int kingdomMapWidth;
    public int kingdomMapLength;
    public int kingdomClientDistance;
    public int kingdomMapTileSize;

    // Troop training
    public int trainingTerminate; // thousandths
    public int trainingFirstTime;

    // Flying resource effects: counts, phases, zoom, effect names and screen positions
    public int flyingNum_1;
    public int flyingNum_2;
    public int flyingNum_3;
    public int flyingNum_4;
    public int flyingNum_5;
    public int flyingNum_6;
    public int flyingNum_7;
    public int flyingTimePhase1;
    public int flyingTimePhase2;
    public int flyingInitialZoom;
    public int flyingFinishZoom;
    [Template]
    public string flyingFoodRes = "";
    [Template]
    public string flyingWoodRes = "";
    [Template]
    public string flyingStoneRes = "";
    [Template]
    public string flyingGlodRes = "";
    [Template]
    public string flyingDenarRes = "";
    [Template]
    public string flyingMedalRes = "";
    public int flyingFood_X;
    public int flyingFood_Y;
    public int flyingWood_X;
    public int flyingWood_Y;
    public int flyingStone_X;
    public int flyingStone_Y;
    public int flyingGlod_X;
    public int flyingGlod_Y;

    // Language rarity, star items and hero equipment types
    [Text]
    public int rareLanguage; // text id of quality 1
    public List<int> rareStarItem = null!;
    [Refers<ItemDefine>(nameof(ItemDefine.subType))]
    public List<int> heroEquipType = null!;

    // Resource statistics, gathering and resource ratios
    public int resStatisticsTime;
    public int allianceResourceGatherAdd;
    public int resourceGatherFindRadius;
    public int resourceGatherRefreshFreq;
    public int resourceGatherPointLevelMax;
    public int resourceGatherSearchCd;
    public int foodRaito;
    public int woodRaito;
    public int stoneRaito;
    public int goldRaito;
    public int diamonRaito;

    // Novice and function guide switches and guide camera moves
    [Refers<HeroDefine>]
    public int guideHero;
    public int guideHeroStage;
    public int guideSwich;
    public int guideExSwich;
    public int guideHideMapObject;
    public int guideHideCityName;
    public List<int> guideTroopsMove = null!;
    public List<int> guideMovingRadius = null!;
    public int guideScoutsLens;

    // Combat constants
    public int attackConstant;
    public int ordinaryAttackConstant;
    public int counterAttackConstant;
    public int healAttackConstant;
    public int attackRange;
    public int outOfCombat;
    public int reinforceTips;
    public int healParameter1;
    public int healParameter2;
    public int shieldParameter1;
    public int shieldParameter2;
    public int troopsParameter1;
    public int troopsParameter2;
    public int troopsParameter3;
    public int troopsParameter4;
    public int troopsParameter5;
    public int troopsParameter6;
    public int attackParameter;
    public int hurtParameter1;
    public int hurtParameter2;
    public int hurtParameter3;
    public int hurtParameter4;
    public int hurtParameter5;

    // Research cancel
    public int studyTerminate;

    // Mail storage and length limits
    public int emailSave;
    public int emailResourceSave;
    public int mailExploreSave;
    public int emailResourceHelpSave;
    public int emailMessageSave;
    public int emailBeScoutSave;
    public int emailOperationTemplate;
    public int emailOperationExpirationDate;
    public int emailTimeInterval;
    public int emailRecentContactsNum;
    public int emailTitleLimit;
    public int emailContentLimit;

    // Reinforcement and regulations
    public int maxReinforce;
    public int UnionRegulationsNum;
    public int KingdomRegulationsNum;

    // Barbarians, monster search and chapters
    public int barbarianFreq;
    public int barbarianNum;
    public int monsterSearchCd;
    public int barbarianLevelLimit;
    public int preChapter;

    // The extra work queue
    [Refers<ItemDefine>]
    public int workQueueItem;
    public int workQueueDenar;
    public int workQueueTime;
    public int workQueueMax;

    // Marches and scouting
    public int ArmsDefeatedSpeed;
    public int marchDeviation;
    public int dragTipsTime;
    [Signed]
    public List<int> troopsInfoDeviation = null!;
    public List<int> denarChangeEnery1 = null!;
    public int denarChangeEnery2;
    public int worldMapCompensate;
    public int scoutSpeed;
    public int marchParameter1;
    public int marchParameter2;

    // Scout icons, models and costs
    [Sprite]
    public string toScoutsIcon1 = "";
    [Sprite]
    public string toScoutsIcon2 = "";
    [Sprite]
    public string toScoutsIcon3 = "";
    [Template]
    public string toScoutsModel1 = "";
    [Template]
    public string toScoutsModel2 = "";
    [Template]
    public string toScoutsModel3 = "";
    public int detectedLv;
    public int scoutCostBase;
    public int scoutCostMin;

    // Healing and alliance help
    public int cureMinTime;
    public List<int> cureTriggerProportion = null!;
    public int cureFullMailID;
    public int cureOverstepMailID;
    public int helpAddProportion;
    public int helpMinAddTime;

    // Points limits and awards
    public int individualPointsLimit;
    public int individualPointsAward;
    public int alliancePointsLimit;
    public int alliancePointsAward;

    // Chat channels
    public int channelWordLimit;
    public int timeStamp;
    public int channelPageLimit;

    // Tavern boxes
    public int silverBoxCD;
    public int boxOpenLimit;
    public int silverBoxOpenItem;
    public int silverBoxOpenItemNum;
    public int goldBoxOpenItem;
    public int goldBoxOpenItemNum;
    public int silverBoxItemPackage;
    public int goldBoxItemPackage;
    public int goldBoxFirstReward;
    [Refers<ItemDefine>(nameof(ItemDefine.subType))]
    public List<int> boxRewardType = null!;

    // Day and night cycle
    public int dayNightTime;
    public int dawnDuration;
    public int dawnSwitchDuration;
    public int dayDuration;
    public int daySwitchDuration;
    public int duskDuration;
    public int duskSwitchDuration;
    public int nightDuration;
    public int nightSwitch;
    public int daySwitchGuideA;
    public int nightSwitchGuideB;
    public int duskSwitchGuideC;
    public int normalSwitchGuideD;

    // Exploration mails
    public int caveMailFail;
    public int caveMailFind;
    public int villageMailFind;

    // Vitality, player names, the first main task and activity reminders
    public int vitalityRecoveryTime;
    public List<int> playerNameLimit = null!;
    [Refers<ItemDefine>]
    public int playerNameCostItem;
    public int playerNameCostDenar;
    public int initTaskMain;
    public int remindActivityTime;
    public int remindActivityLimit;

    // Search icons
    [Sprite]
    public string searchFoodIcon = "";
    [Sprite]
    public string searchWoodIcon = "";
    [Sprite]
    public string searchStoneIcon = "";
    [Sprite]
    public string searchGoldIcon = "";
    [Sprite]
    public string searchMonsterIcon = "";

    // Alliance creation, names, officers, approvals, help, recommendations, invitations and treatment
    public int allianceAbbreviationMin;
    public int allianceAbbreviationMax;
    public int allianceFirstAward;
    public int allianceNameMin;
    public int allianceNameMax;
    public int allianceNoticeNum;
    public int allianceEstablishCost;
    public int allianceRecommendedTime;
    [Text]
    public List<string> allianceRandomManifesto = null!;
    public int allianceInitialNum;
    public int allianceOfficerCD;
    public int allianceAbbreviationAmend;
    public int allianceNameAmend;
    public int allianceSignAmend;
    public int allianceApproveNumLimit;
    public int allianceApproveTimeLimit;
    public int alliancePowerRefreshTime;
    public int alliancehelpedTimes;
    public int allianceRecommendedLimit;
    public int allianceInviteLimit;
    public int allianceInactivityDefine;
    public int allianceLeaderTransferTime;
    public int allianceTreatmentLimit;
    public int allianceTreatmentCD;

    // Map zones, builders, guards, village and cave flags, resource display levels
    public int mapZoneSFWidth;
    public int vitalityReturnEmail;
    [Template]
    public string builderMaleModel = "";
    [Template]
    public string builderFemaleModel = "";
    public int buildingTerminate;
    public int patrolGuardModel;
    public int recoursesSpaceTime;
    public string villageFlag = "";
    public string canveFlag = "";
    public int foodShowLev;
    public int woodShowLev;
    public int stoneShowLev;
    public int goldShowLev;
    public int denarShowStep;
    public int kingdonMapZoneRadius;

    // Burning city, wall and tower recovery
    public int buildBurnNum;
    public int cityWallBurnTime;
    public int cityWallBurnDurability;
    public int cityWallOutfire;
    public int cityWallMaintainDurability;
    public int cityWallMaintainCoolingTime;
    public int cityWallResumeScale;
    public int cityArrowtowerRecover;

    // Map target effect, warfare, attack and rally levels, scouting research, work-queue VIP
    public int mapTargetEffectScale;
    public int activationWarFare;
    public int attackCityLevel;
    public int rallyCityMinLevel;
    public int rallyJoinTips;
    public int scoutStudy1;
    public int scoutStudy2;
    public int workQueueReqVip;

    // Alliance coins, resource limits, consumption records, territory and alliance resource points
    public int allianceCoinRewardDailyLimit;
    public int allianceFoodLimit;
    public int allianceWoodLimit;
    public int allianceStoneLimit;
    public int allianceGoldLimit;
    public int allianceConsumeRecordCnt;
    public int territorySizeMin;
    public int territoryBlockMax;
    public int allianceResourcePersonScale;
    public int allianceResourcePersonTime;
    public int allianceResourcePersonRequestLv;
    public int allianceResourcePointReqLevel;
    public int allianceResourceScale;

    // System day time and the outer province ring
    public int systemDayTime;
    public List<int> provinceOuterRingIds = null!;

    // City removal
    [Refers<ItemDefine>]
    public int cityRemoveItem1;
    [Refers<ItemDefine>]
    public int cityRemoveItem2;
    [Refers<ItemDefine>]
    public int cityRemoveItem3;
    [Refers<ItemDefine>]
    public int cityRemoveItem4;
    public int buildingRemoveModelScale;

    // Mystery store, recharge and reviews
    public int mysteryStoreExist;
    public int mysteryStoreCooling;
    public int mysteryStoreRefresh;
    public List<int> mysteryStoreRefreshPrice = null!;
    [Refers<RewardGroupDefine>]
    public int rechargeDailyGift;
    public int rechargeFundVipLimit;
    [Refers<PriceDefine>]
    public int rechargeFundPrice;
    public int RechargeLimitBagNum;
    public int rechargeSaleLimitCD;
    public int reviewsCityAge;

    // Equipment materials, barbarian fortresses, civilisation change, collection and the alliance shop
    [Refers<EquipMaterialDefine>]
    public List<int> equipMaterialMake = null!;
    public int equipMaterialMakeTime;
    public int equipMaterialMakeNum;
    public int barbarenFestungenFreq;
    public int barbarenFestungenNum1;
    public int barbarenFestungenNum2;
    public int barbarenFestungenNum3;
    public int civilizationAlterGemsCost;
    [Refers<ItemDefine>]
    public int civilizationAlterItem;
    public int collectCircleTime;
    public int allianceShopRecordLimit;

    // Transport
    [Sprite]
    public string transportIcon = "";
    [Template]
    public string transportModel = "";
    public int transportSpeed;
    public int transportRadius;
    public int transportRadiusCollide;
    public int transportRadiusFind;
    public int transportSuccessEmail;
    public int transportFailEmail;

    // VIP store, infernal and harvest activities, sign-in, exploration mails, expedition ranking, refresh prices and
    // hero heads
    public int vipStoreRefresh;
    public List<int> activityInfernalTypeNumRate = null!;
    public List<int> activityInfernalDifficultRate = null!;
    public int activityInfernalLevelLimit;
    public int activityInfernalMail;
    public int activityHarvestLimit;
    [AtLeast(1)]
    [Refers<RewardGroupDefine>]
    public int activityKillHintReward;
    public int SignInTime;
    public int checkPointMailFind;
    public int holyLandMailFind;
    public int expeditionRankingInterval;
    public List<int> refreshPrice = null!;
    public int heroHead1RefreshDay;
    [Refers<ItemDefine>(Entry = 0)]
    [Refers<HeroDefine>(Entry = 2)]
    public List<int> heroHead2 = null!;
    [Refers<ItemDefine>(Entry = 0)]
    [Refers<HeroDefine>(Entry = 3)]
    public List<int> heroHead3 = null!;
    public int heroHeadTime;

    // Alliance gem gifts, funds and research gifts
    public int AllianceGemGiftCD;
    public int AllianceDailyUpperLimit;
    public int AllianceWeeklyUpperLimit;
    public int AllianceDailyRankNum;
    public int AllianceWeeklyRankNum;
    public int AllianceGemGiftNum;
    public int AllianceGemGiftIncrease;
    public int AllianceCostGemUpperLimit;
    public int AllianceAcquireSoloFund;
    public int AllianceAcquireStudyDot;
    public int AllianceAcquireFund;
    [Parts("factor*weight")]
    public List<string> AllianceStudyCrit = null!;
    public int AllianceStudyGiftTime;
    public int AllianceStudyGiftCD;

    // Collection effect and equipment talents
    [Template]
    public string collectFinishEffect = "";
    [Refers<HeroTalentTypeDefine>]
    public List<int> equipTalent = null!;
    public int equipTalentPromote;

    // Alliance message board
    public int allianceMessageNum;
    public int allianceMessageCharacterLimit;
    public int allianceMessageTierLimit;
    public int allianceMessageReplyLimit;
    public int allianceMessageSyncNum;
    public int allianceMessageShowReplyNum;

    // Guardians, destruction, chat emoji groups, fog, hero names, talent reset, alliance fortress and flags, private
    // chat
    public List<int> guardianBornTime = null!;
    public int destoryBuildingScale;
    public int chatEmojiGroupNum;
    [Sprite(Entry = 0)]
    public List<string> chatEmojiGroup1 = null!;
    [Sprite(Entry = 0)]
    public List<string> chatEmojiGroup2 = null!;
    [Sprite(Entry = 0)]
    public List<string> chatEmojiGroup3 = null!;
    public int destoryCityRemoveLevel;
    public int allDenseFogMileStone;
    public List<int> heroNameLimit = null!;
    [Refers<ItemDefine>]
    public int talentResetItemID;
    public int allianceFortressMemberNum;
    public int allianceMemberNumFlag;
    public int privateChatSaveTime;
    public int privateChatSaveNum;

    // Battle recommendations and formation rows
    public int battleRecommend1;
    public int battleRecommend2;
    public int battleRecommend3;
    public int battleRecommend4;
    public int squareMaxRow;
    public int rallySquareMaxRow;

    // Alliance gift clean-up, map effect delay, preview radius and marquee speed
    public int allianceGiftClean_Expired;
    public int allianceGiftClean;
    public int allianceGiftRecordLimit;
    public int kindomMapEffectDelay; // milliseconds
    public int previewDataRadius;
    public int scrollMessageSpeedMul;

    // Monster battle mails and activity drops
    public int monsterSingleBattleInterruptMail;
    public int monsterPluralBattleVectoryMail;
    public int monsterPluralBattleFailMail;
    public int monsterPluralBattleInterruptMail;
    public int activityDropLimitTimes;

    // Tip animation, camera moves and map connections
    public int upTipAnimTimeOn;
    public int upTipKeepLife;
    [Text]
    public List<int> expeditionVictoryBubble = null!;
    public int cameraMoveTime;
    public int mapConnectHight;
    public int mapConnectLength;

    // Random city move (ten centres and radii), hidden cities and troop radius
    public List<int> randomCityMoveCentre1 = null!;
    public List<int> randomCityMoveCentre2 = null!;
    public List<int> randomCityMoveCentre3 = null!;
    public List<int> randomCityMoveCentre4 = null!;
    public List<int> randomCityMoveCentre5 = null!;
    public List<int> randomCityMoveCentre6 = null!;
    public List<int> randomCityMoveCentre7 = null!;
    public List<int> randomCityMoveCentre8 = null!;
    public List<int> randomCityMoveCentre9 = null!;
    public List<int> randomCityMoveCentre10 = null!;
    public List<int> randomCityMoveRadius = null!;
    public int hideNewCityFlag;
    public int hideCityFreqTime;
    public int troopsRadiusMax;

    // Halo, VIP sign-in, checkpoint offset, vitality reduction, map markers, alignment colours, march notes, village
    // research, review reward, sharing, guide coordinate and the low-frame-rate sample mode
    public int operatingHaloTime;
    public int operatingHaloEffectTime;
    public int vipSignDay;
    public int checkPointMoveOffset;
    public int vitalityReduceUnit;
    public int vitalityReduceLevelLimit;
    public int personMarkerLimit;
    public int mapMarkerNameLimit;
    [Colour]
    public string troopAlignColors = "";
    [Colour]
    public string combatAlignColors = "";
    [Text]
    public List<int> marchnote1 = null!; // text ids: page titles
    [Text]
    public List<int> marchnote2 = null!; // text ids: page texts
    [Template]
    public List<string> marchnote3 = null!;
    public List<int> villageStudy = null!;
    [Refers<ItemDefine>(Entry = 0)]
    public List<int> appraisereward = null!;
    public int shareTime;
    public List<int> GuidePlayerCoordinate = null!;
    public int sampleModeLowFrameRate;
    public int sampleModeLowFrameTick;
    public int sampleModeUsingTime;
    public int sampleModeLowMassLimit;

    // Reward display times by quality, screen adaptation, tavern timings, music of other cities, refreshes, vitality
    // recovery, scouting view and camera, cave investigation, player search, rage, side tasks, camera, power flight,
    // fire positions of alliance buildings, hidden cities, activities, milestones and client log option
    public int reward_time_normal;
    public int reward_time_green;
    public int reward_time_blue;
    public int reward_time_purple;
    public int reward_time_golden;
    public int iphoneXR_adaptation;
    public int AllopenTime; // milliseconds
    public int cancel_play_otherPlayers_BGM; // camera height
    public int quantity_collected;
    public int DelayTime; // milliseconds
    public int TavernLightSpace;
    public int OtherCityRefreshTime;
    [Refers<ItemDefine>]
    public int vitalitytecoveryitem;
    public int vitalityrecoveryreceivetimes;
    public int scoutviewrange;
    public int caveInvestigateTime;
    public int scoutcameramovetime;
    public int searchPlayerLimit;
    public int searchPlayerCd;
    public int attackGainsRage;
    public int taskSideShowLimit;
    public List<int> initialCamera = null!;
    public int deviationX;
    public int deviationY;
    public int flyPowerUpTimePhase1;
    public int flyPowerUpTimePhase2;
    [Signed]
    public List<int> guildCenterFirePos = null!;
    [Signed]
    public List<int> guildFort1FirePos = null!;
    [Signed]
    public List<int> guildFort2FirePos = null!;
    [Signed]
    public List<int> guildFlagFirePos = null!;
    public int hideCityLimitNum;
    public int ActivitySocialPlatformReward;
    public List<int> ActivityUnformal = null!;
    public int milestone_getreward_lv;
    public int Android_adaptation;
    public int ClientLogInfoOpt;
}
