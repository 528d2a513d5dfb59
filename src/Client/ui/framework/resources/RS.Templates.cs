/*
 * Supplies the strings by which other code asks for templates, effects and animation states.
 * Nothing here loads or checks them, so a misspelt name comes to light only where it is used.
 * CityTipChannel and MiddleTipChannel, for instance, return theirs from TemplateOf and receive the
 * template in Show. Constants are compiled into their users, so another assembly sees a changed
 * one only after it is rebuilt, while readonly fields are read at run time. Readonly fixes an
 * array but not its elements: callers share one instance and must not write to it.
 */
namespace Client;

// The names of windows, their parts and animation states, and of effects.
public static partial class RS
{
    public const string LoginBG = "";
    public const string Tip_Up = "UI_Common_UpTips";
    /// <summary>
    /// MiddleTipChannel destroys the shown object and makes a new one from this template for each
    /// tip, so nothing carries over between two tips.
    /// </summary>
    public const string Tip_Mid = "UI_Common_MidTips";
    /// <summary>
    /// CityTipChannel refills the object that is still showing instead of making another, so the
    /// template must bear a change of text in the middle of its life.
    /// </summary>
    public const string Tip_City = "UI_Common_CityTips";
    public const string Tip_AllianceHelp = "UI_Common_HelpTips";
    public const string Tip_MysteryStore = "UI_Tip_MysteryStoreTip";
    public const string Alert = "UI_Common_Alert";
    public const string AlertMin = "UI_Common_AlertMin";
    public const string AlertRemind = "UI_Common_AlertSure";
    public const string AlertRemindNoCurrency = "UI_Common_AlertSure2";
    public static readonly string PageGuildInfo = "UI_Page_GuildInfo";
    public static readonly string PageGuildMember = "UI_Page_GuildMember";
    public static readonly string PageGuildSetting = "UI_Page_GuildSetting";
    public static readonly string[] PreLoadRes = ["CityBuildingContainer", "UI_IF_MainInterface"];
    public static readonly string UI_Activity_RewardGet = "UI_Model_RewardGet";
    public static readonly string UI_Activity_Date = "UI_Activity_Date";
    public static readonly string UI_Activity_RankPart = "UI_Activity_RankPart";
    public static readonly string UI_Activity_RestPart = "UI_Activity_RestPart";
    public static readonly string UI_Activity_ExchangePart = "UI_Activity_ExchangePart";
    public static readonly string UI_Activity_Bling = "UI_Activity_bling";
    public static readonly string SummonFlowerPrefab = "Lottery";
    /// <summary>
    /// Starts with a normal entry that SummonArise lacks, so the two need different indices for one
    /// colour: blue is 2 here and 1 there.
    /// </summary>
    public static readonly string[] SummonFlower =
        ["Timeline_normal_final", "Timeline_green_final", "Timeline_blue_final", "Timeline_purple_final", "Timeline_golden_final"];
    /// <summary>
    /// Four colours from green to golden, without a normal one; an index into SummonFlower must be
    /// lowered by one to fit here.
    /// </summary>
    public static readonly string[] SummonArise =
        ["UI_IF_Heroarise_green", "UI_IF_Heroarise_blue", "UI_IF_Heroarise_purple", "UI_IF_Heroarise_golden"];
    public static readonly string[] SummonBtnClickAni = ["clickWood", "clickGold", "clickForging"];

    /// <summary>
    /// The suffix is not the number in the field's name: 5 goes with _2 and 4 with _1, and the M
    /// names follow the same pairing.
    /// </summary>
    public static readonly string HeroUpEffect_5 = "UI_10063_2";
    public static readonly string HeroUpEffect_4 = "UI_10063_1";
    public static readonly string HeroUpEffect_5M = "UI_10063_2M";
    public static readonly string HeroUpEffect_4M = "UI_10063_1M";
    public const string HeroPutItemEffectName = "UI_10048";
    public const string HeroStarLevelUpEffectName = "UI_10049";
    public const string HeroStarLevelUpStarEffectName = "UI_10054_1";
    public const string HeroRemoveItemEffectName = "UI_10048_1";
    public const string LongPressTerrianEffectName = "operation_2004";
    public const string TroopSelectEffectName = "operation_2004_1";
    /// <summary>
    /// No underscore before the last digit, unlike TroopSelectEffectName: these are two different
    /// names.
    /// </summary>
    public const string TroopLOD2SelectEffectName = "operation_20041";
    public const string EnemySelectEffectName = "operation_2003";
    /// <summary>
    /// The suffixes stand for no fixed colour: green has none here but _1 among the MoveOnSelect
    /// names below.
    /// </summary>
    public const string greenGoName = "operation_2008";
    public const string blueGoName = "operation_2008_3";
    public const string redGoName = "operation_2008_4";
    public const string LongPressEffect = "operation_2005";
    /// <summary>
    /// Same effect as EnemySelectEffectName, so a change to that asset shows in both uses.
    /// </summary>
    public const string RedMoveOnSelectEffectName = "operation_2003";
    public const string GreenMoveOnSelectEffectName = "operation_2003_1";
    public const string BlueMoveOnSelectEffectName = "operation_2003_2";
    public const string TerrainEffectName = "operation_2021";
    public const string ExpeditionSummonEffByPlayer = "operation_2022_2";
    public const string ExpeditionSummonEffByMonster = "operation_2022";
    public const string SummonMonsterReplyEff = "operation_2023";
    public const string HeroMaxSpEffectName = "combat_1007";
    public const string TroopLineTipEffectName = "troopLineTipEffect";
    public const string TroopLineStopEffectName = "troop_line_stop";
    /// <summary>
    /// The order is part of the data: the suffixes fall from _4 to none, then two other effects
    /// follow, so sorting the list would change what an index yields.
    /// </summary>
    public static readonly string[] FireName =
    [
        "operation_2006_4", "operation_2006_3", "operation_2006_2", "operation_2006_1", "operation_2006", "operation_2029",
        "operation_2028",
    ];
    public static readonly string[] AllianceBuildingScaffolding = ["build_staging_ali01", "build_staging_ali02"];
    public static readonly string AllianceBuildEndEffect = "build_3013";
    public static readonly string Type2Buff = "operation_2001";
    public static readonly string CityBuff = "UI_10037";
    public static readonly string ArmyTrainFreeEffect = "build_3007";
    public static readonly string HospitalTreatmentEffect = "build_3002";
    public static readonly string AgeTips = "UE_AgeChange";
    /// <summary>
    /// The spelling inside the string is part of the name that is looked up; correcting it here
    /// alone would break the match.
    /// </summary>
    public static readonly string TaskFinshCollectReward = "UE_TaskFinsh_collectReward";
    public static readonly string TitleEffect = "UI_10062";
    public static readonly string TaskBoxBgEffect = "UI_10035";
    public static readonly string TaskBoxBgOpenEffect = "UI_10036";
    /// <summary>
    /// The suffixes do not run on from field to field: this pair has _1 and _3, the other's none
    /// and _2, the normal one _4 and _5.
    /// </summary>
    public static readonly string MyHolylandEffect1 = "operation_2016_1";
    public static readonly string MyHolylandEffect2 = "operation_2016_3";
    public static readonly string OtherHolylandEffect1 = "operation_2016";
    public static readonly string OtherHolylandEffect2 = "operation_2016_2";
    public static readonly string normalHolylandEffect1 = "operation_2016_4";
    public static readonly string normalHolylandEffect2 = "operation_2016_5";
    public static readonly string Cityfly = "operation_2018";
    public static readonly string CityDown = "operation_2019";
    /// <summary>
    /// Shares its effect with OtherHolylandEffect1.
    /// </summary>
    public static readonly string HolyLandCircle = "operation_2016";
    public static readonly string MyCity = "operation_2009";
    public static readonly string GuildBuildingFire = "operation_2024";
    /// <summary>
    /// As long as TavernBoxBottomEffect and in the same suffix order, so one index can serve both;
    /// index 0 is _1.
    /// </summary>
    public static readonly string[] TavernBoxShowEffect = ["UI_10060_1", "UI_10060_2", "UI_10060_3", "UI_10060_4"];
    public static readonly string[] TavernBoxBottomEffect = ["UI_10061_1", "UI_10061_2", "UI_10061_3", "UI_10061_4"];
    public static readonly string[] ItemEffectName = ["UI_10039_1", "UI_10039_2", "UI_10039_3", "UI_10039_4", "UI_10039_5"];
    public const string BattleHudHeadEffect = "UI_10026";
    public static readonly string ScoutMoveSmokeParticleName = "combat_1006";
}
