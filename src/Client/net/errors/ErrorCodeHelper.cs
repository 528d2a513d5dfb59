/*
 * Turns the error code of a refused request into a tip. BCErrorCodeTip first picks out the codes
 * that need silence, a tip in the middle style or a look at the last march, and hands the rest to
 * TextOf. TextOf builds the few texts that depend on configuration or on the last march, then
 * consults the table, and falls back to a text that carries the bare number. The state it leans on
 * is that of TroopProxy, which holds the type and the soldiers of the last march request;
 * explaining a refused reinforcement also resets that type.
 */
using Protomsg;
using static Protomsg.ErrorCode;

namespace Client;

/// <summary>Tells the player, as a tip, why the server has refused a request.</summary>
public static partial class ErrorCodeHelper
{
    /// <summary>
    /// Maps a code to the id of its text. TextOf looks here only after its own cases, so an entry
    /// for a code that it or BCErrorCodeTip handles earlier would not change that tip. Several
    /// codes may share one text: KEcgeneralFailedInAddItem and KEcgeneralFailedInAddResource both
    /// give 3352004, so TextIds can yield the same id more than once. A key entered twice raises no
    /// error, because the indexer lets the later entry replace the earlier. A text that needs an
    /// argument belongs in TextOf, since these are formatted without any.
    /// </summary>
    private static readonly Dictionary<ErrorCode, int> s_textIds = new()
    {
        [KEcgeneralServiceNotReady] = 3352002,
        [KEcgeneralDbStopService] = 3352007,
        [KEcgeneralInvalidText] = 300128,
        [KEcgeneralNotEnoughItem] = 145022,
        [KEcgeneralNotEnoughResource] = 192013,
        [KEcgeneralNotFoundPlayer] = 3352003,
        [KEcgeneralFailedInAddItem] = 3352004,
        [KEcgeneralFailedInAddResource] = 3352004,
        [KEcgeneralBattling] = 770008,
        [KEcGeneralConditionsNotMet] = 3352001,
        [KBaseAlreadyStarReward] = 1907054,
        [KEcnameError] = 100508,
        [KEcnameExisted] = 100511,
        [KEcnameLengthError] = 100507,
        [KEcguildAlreadyJoinGuild] = 730023,
        [KEcguildNoPermission] = 730136,
        [KEcguildGuildFull] = 730072,
        [KEcguildOverApplicationLimit] = 730222,
        [KEcguildApplicantNoExist] = 730412,
        [KEcguildRepeatName] = 730043,
        [KEcGuildNameInvalLen] = 730042,
        [KEcGuildShortNameInvalLen] = 730039,
        [KEcguildRepeatShortName] = 730040,
        [KEcGuildBulletinInvalLen] = 730056,
        [KEcGuildShortNameInval] = 730041,
        [KEcguildSameLvCanNotDoPermission] = 730149,
        [KEcGuildTargetAlreadyInPos] = 730326,
        [KEcGuildMemberAlreadyNotInGuild] = 730324,
        [KEcguildTechExpIsFull] = 733389,
        [KEcguildNotJoinGuildYet] = 570091,
        [KEcguildGuildNoExist] = 570101,
        [KEcguildInvalidName] = 100508,
        [KEcguildInvalidShortName] = 730041,
        [KEcguildInvalidContent] = 300128,
        [KEcguildMemberNoExist] = 730324,
        [KEcguildNotInSameGuild] = 3352078,
        [KEcguildRepeatApply] = 3352069,
        [KEcguildInviteeNoExist] = 3352070,
        [KEcguildMasterQuitForbidden] = 3352061,
        [KEcguildUnderOfficialCondition] = 3352062,
        [KEcguildPositionFull] = 3352063,
        [KEcguildRepeatedAskForAssist] = 3352067,
        [KEcguildAssistNoUpgrading] = 3352068,
        [KEcguildNeedArmyCamp] = 3352050,
        [KEcguildCreateMarchCountLimit] = 3352051,
        [KEcguildNotFoundGuildMarch] = 3352052,
        [KEcguildJoinMarchArmyCountLimit] = 730268,
        [KEcguildTechMaxLevel] = 3352023,
        [KEcguildTechPreTechNotMatch] = 3352025,
        [KEcguildTechUpgrading] = 3352064,
        [KEcguildTechExpNotEnough] = 3352065,
        [KEcguildTechDonateCountNotEnough] = 3352066,
        [KEctaskInvalidTaskStatus] = 3352009,
        [KEcguildGiftNoExist] = 3352071,
        [KEcguildGiftAlreadyExpired] = 3352071,
        [KEcguildGiftAlreadyRecv] = 1975013,
        [KEcguildTreasureNoExist] = 3352071,
        [KEcguildTreasureAlreadyRecv] = 1975013,
        [KEcmapNotFoundEmptyPos] = 500103,
        [KEcmapInvalidPos] = 1908902,
        [KEcmapPosAlreadyHold] = 1908903,
        [KEcmapNotFoundMarch] = 200105,
        [KEcmapNotFoundEntity] = 200001,
        [KEcmapMoveCastleMarchLimit] = 770100,
        [KEcmapReenforceRepeat] = 730278,
        [KEcmapStateNotConnected] = 730263,
        [KEcmapMoveCastleMarchMovingLimit] = 770000,
        [KEcmapMoveCastleMarchStationLimit] = 770001,
        [KEcmapMoveCastleMarchGuildLimit] = 770002,
        [KEcmapMoveCastleMarchCollectLimit] = 770003,
        [KEcmapMoveCastleScoutLimit] = 770004,
        [KEcmapMoveCastleFogAreaLimit] = 770005,
        [KEcmapMoveCastleTransportLimit] = 770100,
        [KEcmapInvalidReenforceTarget] = 200094,
        [KEcmapReenforceSelf] = 200094,
        [KEcreenforceNotJoinYet] = 3352047,
        [KEcreenforceCanNotQuit] = 3352048,
        [KEcinvalidCampId] = 3352008,
        [KEcmapDoneVisitVillage] = 3352041,
        [KEcmapReenforceGuildConstructRepeat] = 732021,
        [KEccityInvalidPosition] = 1952001,
        [KEccityNotMeetRequirement] = 1952002,
        [KEccityBuildingOverLimit] = 1952003,
        [KEccityWorkNotAvailable] = 1952004,
        [KEccityCanNotUpgrade] = 1952005,
        [KEccityUpgrading] = 1952006,
        [KEccityNoUpgrading] = 1952007,
        [KEccityBuildingInvalidStatus] = 1952008,
        [KEccitySameBuilding] = 1952009,
        [KEccityForbidBuild] = 1952010,
        [KEccityBuildingUnmovable] = 1952011,
        [KEccityWorkQueueBusy] = 1952012,
        [KEccityInvalidConstructionType] = 1952013,
        [KEccityBuildingNotExisit] = 1952014,
        [KEccityBuildingCannotRemove] = 1952015,
        [KEccityInvalidQueueStatus] = 1952016,
        [KEccityQueueIsFree] = 1952017,
        [KEccityQueueExtendFail] = 1952018,
        [KEccityPositionOccupied] = 1952019,
        [KEccityLowCastleLevel] = 1952020,
        [KEccityRoadOverLimit] = 1952021,
        [KEccityWallRequireIsInCd] = 3352032,
        [KEccityWallIsNotInBurn] = 3352033,
        [KEccityWallFireAlreadyPutOut] = 3352080,
        [KEccityWallDurableIsFull] = 3352034,
        [KEcmapHeroAlreadyMarch] = 1965050,
        [KEcmapApNotEnough] = 1965051,
        [KEcmapKillBarbariansLvNotEnough] = 770210,
        [KEcmapCastleInPeaceShield] = 1965052,
        [KEcmapMarchCountLimit] = 200107,
        [KEcmapUnknownStationNeedInMap] = 3352053,
        [KEcmapMarchArmyCountLimit] = 1965053,
        [KEcmapBattleToFriend] = 1965054,
        [KEcmapMarchForceMoveBack] = 200118,
        [KEcmapMustHaveHero] = 200072,
        [KEcmapTroopCountZero] = 200011,
        [KEcitemSummonNumberOverLimit] = 500104,
        [KEccollectResourceIsZero] = 3352036,
        [KEcitemUseOverLimit] = 3352005,
        [KEcitemWarBuffLimit] = 3352035,
        [KEcrecruitUnknown] = 1976015,
        [KEcrecruitItemNotEnough] = 1976016,
        [KEcacticityCompleteCount] = 3352112,
        [KEcacticityNoCreate] = 3352111,
        [KEcshopUnknown] = 787010,
        [KEcshopItemNotExist] = 1975010,
        [KEcshopItemCountNotEnough] = 1975011,
        [KEcshopRefreshCountNotEnough] = 1975012,
        [KEcvipAlreadyReceived] = 1975013,
        [KEcvipLvNotEnough] = 1975014,
        [KEcvipAccelerateTimeOverStep] = 3352031,
        [KEcrechargePointNotEnough] = 1975015,
        [KEcrechargeCompleted] = 800123,
        [KEcrechargeAlreadyReceived] = 1975013,
        [KEcrechargeCastleLevel] = 800141,
        [KEcrechargeNoFund] = 1975016,
        [KEcheroExist] = 1970170,
        [KEcheroNotOwned] = 1970171,
        [KEcheroMaxLv] = 1970172,
        [KEcheroState] = 3352029,
        [KEcheroSkillMaxLv] = 166052,
        [KEcheroStarLimit] = 145019,
        [KEcheroLvLimit] = 1970173,
        [KEcheroMaxStar] = 166055,
        [KEcheroSkillAwake] = 1970174,
        [KEcheroTalentIndexSame] = 1970175,
        [KEcheroTalentLevelIsFull] = 1970176,
        [KEcheroTalentIdNotExist] = 3352030,
        [KEcheroTalentPointLimit] = 166122,
        [KEcarmyNotEnough] = 3352011,
        [KEcarmyState] = 3352026,
        [KEcarmyLock] = 3352012,
        [KEcarmyCount] = 3352013,
        [KEcarmyWorking] = 3352014,
        [KEcarmyNoneDeal] = 3352015,
        [KEcarmyNotWorking] = 3352016,
        [KEcarmyNotNoneDeal] = 787016,
        [KEcarmyBadWorkStatus] = 3352068,
        [KEchospitalNotInIdle] = 3352017,
        [KEchospitalFinished] = 3352018,
        [KEchospitalNotFinished] = 3352019,
        [KEchospitalQueueEmpty] = 3352020,
        [KEctechnologyWorking] = 402023,
        [KEctechnologyNoneDeal] = 3352021,
        [KEctechnologyNotWorking] = 3352022,
        [KEctechnologyNotNoneDeal] = 1975013,
        [KEctechnologyMaxLevel] = 3352023,
        [KEctechnologyCollegeLevelLimit] = 3352024,
        [KEctechnologyRequestScienceLimit] = 3352025,
        [KEcloadNotHasDisplayphoto] = 781002,
        [KEcloadNotHasDisplayphotoFrame] = 781003,
        [KEcscoutCastleLevel] = 181161,
        [KEcscoutNotAllowed] = 3352042,
        [KEcscoutBadScoutIndex] = 3352056,
        [KEcscoutNotAllClear] = 3352054,
        [KEctransportRepeatIndex] = 3352044,
        [KEctransportCommandBusy] = 3352045,
        [KEctransportCapacityLimit] = 3352046,
        [KEctransportTargetNoBuild] = 3352055,
        [KEcguildBuildingFlagNumLimit] = 732006,
        [KEcguildBuildingResourceLimit] = 732015,
        [KEcguildBuildingMap] = 732011,
        [KEcguildBuildingNum] = 732010,
        [KEcguildBuildingNotNeighbor] = 732018,
        [KEcguildBuildingTooClose] = 732012,
        [KEcguildBuildingNotNeighborBeAttacked] = 732028,
        [KEcguildBuildingBadArea] = 3352072,
        [KEcguildBuildingOutfireCd] = 3352073,
        [KEcguildBuildingMemberNumLimit] = 3352074,
        [KEcguildBuildingPowerLimit] = 3352075,
        [KEcguildBuildingPreCondition] = 3352076,
        [KEcguildBuildingGuildId] = 3352077,
        [KEcguildBuildingStatus] = 3352079,
        [KEctempleReenforceOverLimit] = 200009,
        [KEctempleIsInTempleTerritory] = 732017,
        [KEctempleNotOpenLevel] = 730264,
        [KEctempleInProtect] = 3352057,
        [KEctempleAttackMyGuild] = 3352049,
        [KEcpassNotOpenLevel] = 730264,
        [KEcpassReenforceOverLimit] = 200009,
        [KEcpassIsInPassTerritory] = 732017,
        [KGuildCollectCastleLv] = 732023,
        [KEccastleReenforceWithoutUnionCenter] = 730352,
        [KEcguildCollectNeedTerritory] = 732024,
        [KEclabelLabelCountLimit] = 910001,
        [KEclabelNoExist] = 3352043,
        [KEcmailSendNumOverLimitEx] = 3352006,
        [KEcmailTypeError] = 3352100,
        [KEcchatWorldChatTimeIntervelLimit] = 570054,
        [KEcchatCastleLevelLimit] = 3352091,
        [KEcmailReadFlagError] = 3352101,
        [KEcmailContentOverLimit] = 3352095,
        [KEcmailTitleOverLimit] = 3352094,
        [KEcmailNoReceiveId] = 3352096,
        [KEcmailNotSendMyself] = 3352097,
        [KEcmailSendNumOverLimit] = 3352099,
        [KEcmailSendIntervalShort] = 3352098,
        [KEcchatChatMsgSizeLimit] = 750005,
        [KEcchatInvalidMsg] = 3352093,
        [KEcchatPlayerBanTalking] = 3352092,
        [KEcLordRecvApCountLimit] = 1975013,
        [KEccityWallHeroNotGarrison] = 3352027,
        [KEccityWallHeroAlreadyGarrison] = 3352028,
        [KEcmileStoneRewardIsGet] = 1975013,
        [KEcmileStoneCastleLevelLimit] = 732023,
        [KEcmileStoneNotComplete] = 3352113,
    };

    /// <summary>The texts that the table of codes names, which are shown without arguments.</summary>
    internal static IEnumerable<int> TextIds => s_textIds.Values;

    /// <summary>
    /// Looked up anew at each use and null while no TroopProxy is found, so every reader needs an
    /// answer for that case. It describes the latest march request, not necessarily the one that
    /// was refused: a reply's code carries no link to its request.
    /// </summary>
    private static TroopProxy? LastMarch => FindProxy<TroopProxy>();

    /// <summary>For the error code of a reply that is not 0. A code without a text of its own is shown as its number.</summary>
    public static void BCErrorCodeTip(int errorCode)
    {
        // The cast accepts any number, even one that the enum does not define. Such a code matches
        // no case below and reaches the player as its number through TextOf. Refusals.Tell drops 0
        // before it calls.
        var code = (ErrorCode)errorCode;
        switch (code)
        {
            // These two codes end without a tip. They need a case of their own, because the
            // default would show them as a bare number.
            case KEcmapMapSearchNone or KEcscoutAlreadyClear:
                break;
            case KEcguildMarchTargetCountLimit:
                // This code and the next have their text here and not in the table, because they
                // use the middle style, while the default case shows a tip without naming a style.
                ShowMiddle(730261);
                break;
            case KEcguildGuildMarchAlreadyStart:
                ShowMiddle(730300);
                break;
            case KEcmapNotEnougthTroopCount:
                // The code does not say which soldiers are lacking, so the check is run on those
                // of the last request and is left to respond. Without a TroopProxy there is
                // nothing to check, and the refusal passes without a tip.
                if (LastMarch is { } march)
                    OrderChecks.RequireSoldiers(march.LastSoldiersDataSend);
                break;
            case KEcmapMarchInvalidTarget:
                // One code covers reinforcements and other marches alike, so the text depends on
                // what was last requested.
                ExplainRefusedTarget();
                break;
            default:
                // Takes in every code without a case above, including those that TextOf words
                // itself and those with no text at all.
                Show(TextOf(code));
                break;
        }
    }

    /// <summary>
    /// The arms are tried in order, so the special cases win over the table. The rally limit needs
    /// row 0 of the configuration for its minimum city level; without that row the arm is skipped,
    /// and as the table has no entry for the code, its number is shown. A full reinforcement reads
    /// 730276 if the last request was to join one, else 730268, also when there is no TroopProxy.
    /// The camp arm spans all values between its two codes, so a new code numbered between them
    /// gets 130403 too. An unlisted code 4711 gives text 1908901 with 4711 as its argument.
    /// </summary>
    internal static string TextOf(ErrorCode code) => code switch
    {
        KEcguildMarchTargetCityLvLimit when Data.Find<ConfigDefine>(0) is { } config => Text(730262, config.rallyCityMinLevel),
        KEcmapReenforceOverLimit =>
            Text(LastMarch?.LastMarchrequestType == MarchCommandTarget.KMarchCommandTargetJoinReenforce ? 730276 : 730268),
        >= KEcchangeCampArmyOutside and <= KEcchangeCampCure => Text(130403),
        _ => s_textIds.TryGetValue(code, out var textId) ? Text(textId) : Text(1908901, (int)code),
    };

    /// <summary>
    /// Has a side effect besides the tip: a reinforcement is forgotten once it is explained. A
    /// second refusal with no new request in between therefore reads 200128 instead of 200094.
    /// </summary>
    private static void ExplainRefusedTarget()
    {
        // Comparing through the null-conditional makes this false without a TroopProxy, so the
        // general text is shown then.
        var isReinforcement = LastMarch?.LastMarchrequestType == MarchCommandTarget.KMarchCommandTargetJoinReenforce;
        Show(Text(isReinforcement ? 200094 : 200128));
        // The type must be read before this reset, or the tip above would pick the wrong text. The
        // reset also reaches TextOf, where a full reinforcement reads 730268 until another request
        // sets the type. The flag is true only if the proxy was found, which is why the null check
        // can be waived.
        if (isReinforcement)
            LastMarch!.LastMarchrequestType = MarchCommandTarget.KMarchCommandTargetNone;
    }

    /// <summary>
    /// Takes finished text, because TextOf may already have put arguments into it.
    /// </summary>
    private static void Show(string text) => Tip.CreateTip(text).Show();

    /// <summary>
    /// Takes a text id and passes no arguments, so it suits only texts without placeholders.
    /// </summary>
    private static void ShowMiddle(int textId) => Tip.CreateTip(textId, Tip.TipStyle.Middle).Show();
}
