/*
 * Gives the names of sound events to code that plays them, so that callers need not spell the
 * strings. The fields have no logic and do not depend on one another. A field's name often differs
 * from the event it holds, so search for the string as well as the field when tracing a sound.
 */
namespace Client;

// The names of sound events.
public static partial class RS
{
    public static readonly string SoundLogin = "Loading";
    public static readonly string Sound_Ui_TaskFinish_1 = "Sound_Ui_TaskFinish_1";
    public static readonly string SoundCreateChar = "Bgm_CreatingRole";
    /// <summary>
    /// This and the night event have bare names without the prefix that most of the interface
    /// sounds carry, so a search by prefix misses them.
    /// </summary>
    public static readonly string SoundCityDay = "day";
    public static readonly string SoundCityNight = "night";
    public static readonly string SoundWind = "sfx_env_wind";
    public static readonly string SoundCityBattle = "Bgm_Battle";
    public static readonly string SoundResStart = "Sound_Ui_StartStudy";
    /// <summary>
    /// The string is spelled differently from the field; the lookup goes by the string, so the two
    /// must not be aligned by a rename of the text alone.
    /// </summary>
    public static readonly string SoundUiStartHealing = "Sound_Ui_SrartHealing";
    public static readonly string SoundUiEndHealing = "Sound_Ui_EndHealing";
    public static readonly string SoundUiTrainingWarriors = "Sound_Ui_TrainingWarriors";
    public static readonly string SoundUiTrainingKnights = "Sound_Ui_TrainingKnights";
    public static readonly string SoundUiTrainingArcher = "Sound_Ui_TrainingArcher";
    public static readonly string SoundUiTrainingSieges = "Sound_Ui_TrainingSieges";
    public static readonly string SoundUiTrainingEnd = "Sound_Ui_TrainingEnd";
    public static readonly string SoundUiSummonEpic = "Sound_Ui_SummonEpic";
    public static readonly string SoundUiSummonRare = "Sound_Ui_SummonRare";
    public static readonly string SoundUiSummonNormal = "Sound_Ui_SummonNormal";
    public static readonly string SoundUICommonSidePage = "Sound_Ui_CommonSidePage";
    public static readonly string SoundUiCommonClickButton3 = "Sound_Ui_CommonClickButton3";
    public static readonly string SoundUiDestroyMist = "Sound_Ui_DestroyMist";
    public static readonly string SoundBuildSelected = "Sound_Ui_BuildingSelect";
    public static readonly string SoundTreeSelected = "Sound_Ui_TreeSelect";
    public static readonly string SoundRoadSelected = "Sound_Ui_RoadSelect";
    public static readonly string SoundBuildMove = "Sound_Ui_BuildingMove";
    public static readonly string SoundBuildSet = "Sound_Ui_BuildingLand";
    /// <summary>
    /// The same event as Sound_Ui_BuildingStartLevelup below. The two fields are separate, so a
    /// change of the event has to be made in both.
    /// </summary>
    public static readonly string SoundBuildingStartLevelup = "Sound_Ui_BuildingStartLevelup";
    public static readonly string SoundUiCommonClickButton = "Sound_Ui_CommonClickButton";
    public static readonly string Sound_Ui_BuildingStartLevelup = "Sound_Ui_BuildingStartLevelup";
    public static readonly string SoundVictory = "Sound_Ui_Victory";
    public static readonly string SoundUseExpBook = "Sound_Ui_UseExpBook";
    public static readonly string SoundUiTalentAddPoint = "Sound_Ui_TalentAddPoint";
    /// <summary>
    /// Holds the scroll event, although the field speaks of a slider.
    /// </summary>
    public static readonly string SoundUiCommonSlider = "Sound_Ui_CommonScroll";
    public static readonly string Sound_Ui_SelectSelf = "Sound_Ui_SelectSelf";
    public static readonly string SoundUiSkillLvUp = "Sound_Ui_SkillLvUp";
    public static readonly string SoundUiCaptainLvUp = "Sound_Ui_CaptainLvUp";
    /// <summary>
    /// Picked by position, so the order is part of the meaning: 0 is food, 1 wood, 2 stone, 3 Glod,
    /// 4 the SthButton sound, and 5 plays the same event as 3. Readonly protects the reference, not
    /// the elements; callers share this one array and must not write to it.
    /// </summary>
    public static readonly string[] HarvestRssSound =
        ["Sound_Ui_GetFood", "Sound_Ui_GetWood", "Sound_Ui_GetStone", "Sound_Ui_GetGlod", "Sound_Ui_GetSthButton", "Sound_Ui_GetGlod"];
    public static readonly string CreateScoutSound = "Sound_Ui_CreateScout";
    public static readonly string UnExploreSound = "sfx_cant";
    public static readonly string sfx_buildingUp = "sfx_buildingUp";
    public static readonly string Sound_Ui_WinGetReward = "Sound_Ui_WinGetReward";
    public static readonly string sfx_collect_reward = "sfx_collect_reward";
    /// <summary>
    /// From here to the end the event names follow another scheme, in lower case and without the
    /// Sound_Ui prefix.
    /// </summary>
    public static readonly string WinGetReward_RewardShow_SonvelEvent = "award_light";
    public static readonly string WinGetReward_FlyToBag_SonvelEvent = "fx_item_fly";
    public static readonly string SpendDenar_SonvelEvent = "ui_jades_use";
    public static readonly string GetDenar_SonvelEvent = "ui_receive_jades_large";
    public static readonly string TavernSilverSonvelEvent = "chouka_qiyuan";
    public static readonly string TavernGoldSonvelEvent = "chouka_qiyuanadv";
}
