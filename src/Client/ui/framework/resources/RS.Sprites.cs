/*
 * Gives sprite names to the code that draws icons, frames, bars and the lines of the research
 * trees. Most are single names or short lists in which the position carries the meaning, so
 * entries may be changed but not reordered without checking the callers. The lists at the end nest
 * the research line arrays declared above them, and hold those same arrays rather than copies.
 * Static fields are initialized in textual order within a file, so the nested lists must stay
 * below their parts.
 */
namespace Client;

// The names of sprites.
public static partial class RS
{
    /// <summary>
    /// Most names here have this form: a sheet, then the sprite within it in brackets.
    /// RoleCommonHead further down holds the same value, so a new empty head has to be entered
    /// twice.
    /// </summary>
    public const string PlayerDefaultHeadIcon = "player_head[img_player_head_empty]";
    public const string ButtonRed = "ui_common[btn_red]";
    public const string Tip_AskForHelp = "ui_common[icon_com_help3]";
    public const string Tip_HelpOther = "ui_common[icon_com_help2]";
    /// <summary>
    /// Five backgrounds in rising order: index 0 is img_item_bg1 and index 4 is img_item_bg5. A
    /// quality that counts from 1 has to be lowered by one first.
    /// </summary>
    public static readonly string[] ItemQualityBg =
        ["item0[img_item_bg1]", "item0[img_item_bg2]", "item0[img_item_bg3]", "item0[img_item_bg4]", "item0[img_item_bg5]"];
    /// <summary>
    /// The numbers do not follow the index as they do in ItemQualityBg: index 0 is bg11, 1 is bg7,
    /// 2 is bg6. The name can therefore not be computed from the quality and must be read from the
    /// list.
    /// </summary>
    public static readonly string[] ItemDescQualityBg =
        ["item0[img_item_bg11]", "item0[img_item_bg7]", "item0[img_item_bg6]", "item0[img_item_bg9]", "item0[img_item_bg10]"];
    public static readonly string[] HeroQualityBg =
    [
        "hero_head[img_com_heroframe1]", "hero_head[img_com_heroframe2]", "hero_head[img_com_heroframe3]",
        "hero_head[img_com_heroframe4]", "hero_head[img_com_heroframe5]",
    ];
    /// <summary>
    /// Two entries only, and their numbers start at 2: index 0 is up2 and index 1 is up3. An index
    /// meant for HeroQualityBg, which has five, can run past the end.
    /// </summary>
    public static readonly string[] HeroUpQualityBg = ["hero_head[img_com_heroframe_up2]", "hero_head[img_com_heroframe_up3]"];
    /// <summary>
    /// This name and the next have no sheet in brackets, unlike the sprites around them.
    /// </summary>
    public const string ChargeSuperGiftItemBg1 = "pl_rech_1001_1";
    public const string ChargeSuperGiftItemBg2 = "pl_rech_1001_2";
    /// <summary>
    /// The second and third sprites are out of numerical order: index 1 gives 1001_3 and index 2
    /// gives 1001_2. Sorting the list would swap the icons of two army types.
    /// </summary>
    public static readonly string[] ArmyTypeIcon =
        ["ui_troops[icon_tro_1001_1]", "ui_troops[icon_tro_1001_3]", "ui_troops[icon_tro_1001_2]", "ui_troops[icon_tro_1001_4]"];

    /// <summary>Food, wood, stone, gold, gems.</summary>
    public static readonly string[] AllianceResIcon =
    [
        "ui_common[img_com_cur1]", "ui_common[img_com_cur2]", "ui_common[img_com_cur3]", "ui_common[img_com_cur4]",
        "ui_common[img_com_cur5]",
    ];
    public static readonly string[] ResearchBG = ["ui_research[img_research_btnBgDark]", "ui_research[img_research_btnBgLight]"];
    /// <summary>
    /// The first of four lists with four line pieces each, picked by the same last index. This one
    /// and ResearchLine3 have sprites of the 100 range and agree at 0 and 3; only the pieces at 1
    /// and 2 differ, 110 and 109 here against 102 and 103 there.
    /// </summary>
    public static readonly string[] ResearchLine1 =
    [
        "ui_research[line_research_101]", "ui_research[line_research_110]", "ui_research[line_research_109]",
        "ui_research[line_research_104]",
    ];
    /// <summary>
    /// Together with ResearchLine4 this is the counterpart in the 200 range. The two lists differ
    /// at index 2 alone, with 203 here and 214 there.
    /// </summary>
    public static readonly string[] ResearchLine2 =
    [
        "ui_research[line_research_201]", "ui_research[line_research_202]", "ui_research[line_research_203]",
        "ui_research[line_research_204]",
    ];
    public static readonly string[] ResearchLine3 =
    [
        "ui_research[line_research_101]", "ui_research[line_research_102]", "ui_research[line_research_103]",
        "ui_research[line_research_104]",
    ];
    public static readonly string[] ResearchLine4 =
    [
        "ui_research[line_research_201]", "ui_research[line_research_202]", "ui_research[line_research_214]",
        "ui_research[line_research_204]",
    ];
    /// <summary>
    /// A pair like those below: index 0 is a sprite of the 100 range, index 1 one of the 200 range.
    /// It is the same choice that the second index makes in ResearchLine.
    /// </summary>
    public static readonly string[] GuildResearch1_2 = ["ui_research[line_research_115]", "ui_research[line_research_213]"];
    public static readonly string[] ResearchLineSp1TO2 = ["ui_research[line_research_105]", "ui_research[line_research_203]"];
    /// <summary>
    /// Runs parallel to ResearchSubAndCrossLine2, so both need the same length and order. Index 1
    /// gives 108 here and 215 there, index 2 gives 115 and 213, the two sprites of
    /// GuildResearch1_2.
    /// </summary>
    public static readonly string[] ResearchSubAndCrossLine1 = ["", "ui_research[line_research_108]", "ui_research[line_research_115]"];
    public static readonly string[] ResearchSubAndCrossLine2 = ["", "ui_research[line_research_215]", "ui_research[line_research_213]"];
    public static readonly string[] RenameOrCopy = ["ui_setting[icon_set_rename]", "ui_setting[btn_set_copy]"];
    public static readonly string[] ResearchLineUpToDown3 = ["ui_research[line_research_112]", "ui_research[line_research_207]"];
    /// <summary>
    /// Shares its second sprite, 210, with ResearchLineUpToDown41; the two pairs differ only in the
    /// first, 111 against 114.
    /// </summary>
    public static readonly string[] ResearchLineUpToDown42 = ["ui_research[line_research_111]", "ui_research[line_research_210]"];
    public static readonly string[] ResearchLineUpToDown41l = ["ui_research[line_research_113]", "ui_research[line_research_209]"];
    public static readonly string[] ResearchLineUpToDown41 = ["ui_research[line_research_114]", "ui_research[line_research_210]"];
    public static readonly string[] ResearchLineUpToDown21 = ["ui_research[line_research_116]", "ui_research[line_research_216]"];
    public static readonly string[] HospitalMark = ["ui_mainmenu[icon_mmu_hospital_1]", "ui_mainmenu[icon_mmu_hospital_2]"];
    public static readonly string[] HospitalMarkFrame = ["ui_common[icon_com_hospital_1]", "ui_common[icon_com_hospital_2]"];
    public static readonly string[] cave_lod3_icon = ["map_icon[map_icon_cave]", "map_icon[map_icon_cave1]"];
    public static readonly string[] village_lod3_icon = ["map_icon[map_icon_village]", "map_icon[map_icon_village1]"];
    public static readonly string CountDownIcon = "ui_common[icon_com_1001]";
    public static readonly string RssLevel_Bg = "ui_map[pl_map_levelBg]";
    /// <summary>
    /// The digits in the field name are those of the sprite, but the fields are not in numerical
    /// order.
    /// </summary>
    public static readonly string Atrix_icon_1001 = "matrix_icon[matrix_icon_1001]";
    public static readonly string Atrix_icon_1003 = "matrix_icon[matrix_icon_1003]";
    public static readonly string Atrix_icon_1000 = "matrix_icon[matrix_icon_1000]";
    public static readonly string Atrix_icon_1005 = "matrix_icon[matrix_icon_1005]";
    public static readonly string Atrix_icon_1004 = "matrix_icon[matrix_icon_1004]";
    public static readonly string MMU_building = "ui_mainmenu[img_mmu_building]";
    public static readonly string MMU_levelup = "ui_mainmenu[img_mmu_levelup]";
    public static readonly string StateCollect1 = "ui_map[img_map_state_collect1]";
    public static readonly string StateCollect2 = "ui_map[img_map_state_collect2]";
    public static readonly string StateCollect3 = "ui_map[img_map_state_collect3]";
    public static readonly string StateTransport = "ui_map[img_map_state_move]";
    /// <summary>
    /// The bar colour cannot be read from the sprite's number: green is 3, yellow 2_1, red 6 and
    /// gray 7.
    /// </summary>
    public static readonly string GameSlider_green = "ui_common[pb_com_1000_3]";
    public static readonly string GameSlider_yellow = "ui_common[pb_com_1000_2_1]";
    public static readonly string GameSlider_red = "ui_common[pb_com_1000_6]";
    public static readonly string GameSlider_gray = "ui_common[pb_com_1000_7]";
    /// <summary>
    /// The field counts from 0 and the sprite from 1, so _0 is troops_head0_1. WoundedSoldierIcon
    /// shows the same sprite.
    /// </summary>
    public static readonly string minorSolderIcon_0 = "troops_head[troops_head0_1]";
    public static readonly string minorSolderIcon_1 = "troops_head[troops_head0_2]";
    public static readonly string HudInvestigationIcon = "ui_hud[btn_hud_1041]";
    public static readonly string HudAttackIcon = "ui_hud[btn_hud_1001]";
    public static readonly string HudHeroWhite = "hero_head[img_com_heroframe_white]";
    public static readonly string HudHeroGreen = "hero_head[img_com_heroframe_green]";
    public static readonly string HudHeroBlue = "hero_head[img_com_heroframe_blue]";
    public static readonly string HudHeroRed = "hero_head[img_com_heroframe_red]";
    /// <summary>
    /// The four line names hold the same sprite, so the choice among them does not change the
    /// picture; a difference in colour has to come from elsewhere.
    /// </summary>
    public static readonly string FightHudUILineGreen = "img_map_line[img_map_line]";
    public static readonly string FightHudUILineBlue = "img_map_line[img_map_line]";
    public static readonly string FightHudUILineRed = "img_map_line[img_map_line]";
    public static readonly string FightHudUILineWhite = "img_map_line[img_map_line]";
    public static readonly string FightHudUIHeadBorderRed = "hero_head[img_com_heroframe_red]";
    public static readonly string HudRally = "ui_hud[btn_hud_1000]";
    public static readonly string HudEmoji = "ui_hud[btn_hud_1045]";
    /// <summary>
    /// The four frames repeat the sprites of HudHeroGreen, HudHeroRed, HudHeroBlue and HudHeroWhite
    /// under the name of the side: player green, monster red, alliance blue, others white. They are
    /// separate fields, so a change there does not reach these.
    /// </summary>
    public static readonly string PlayerFightArmyFrame = "hero_head[img_com_heroframe_green]";
    public static readonly string MonsterFightArmyFrame = "hero_head[img_com_heroframe_red]";
    public static readonly string AllianceFightArmyFrame = "hero_head[img_com_heroframe_blue]";
    public static readonly string OtherMapFightFrame = "hero_head[img_com_heroframe_white]";
    public static readonly string NoticeBoardEventIcon = "ui_frame[ui_label_01]";
    public static readonly string NoticeBoardBulletinIcon = "ui_frame[ui_label_02]";
    public static readonly string NoticeBoardNewsIcon = "ui_frame[ui_label_03]";
    /// <summary>
    /// The first of four lists with three entries each, where index 0 is the sprite ending in _1.
    /// The Def lists differ from their partners in the number before it: 1007 against 1006, and
    /// 1004 against 1003 for the buttons.
    /// </summary>
    public static readonly string[] TroopsSaveIcon = ["ui_troops[pl_tro_1006_1]", "ui_troops[pl_tro_1006_2]", "ui_troops[pl_tro_1006_3]"];
    public static readonly string[] TroopsSaveDefIcon =
        ["ui_troops[pl_tro_1007_1]", "ui_troops[pl_tro_1007_2]", "ui_troops[pl_tro_1007_3]"];
    public static readonly string[] TroopsSaveBtnIcon =
        ["ui_troops[btn_tro_1003_1]", "ui_troops[btn_tro_1003_2]", "ui_troops[btn_tro_1003_3]"];
    public static readonly string[] TroopsSaveBtnDefIcon =
        ["ui_troops[btn_tro_1004_1]", "ui_troops[btn_tro_1004_2]", "ui_troops[btn_tro_1004_3]"];
    public static readonly string TavernSilverBoxIcon = "ui_res_build[img_tavern_box1]";
    public static readonly string TavernGoldBoxIcon = "ui_res_build[img_tavern_box2]";
    public static readonly string[] TavernSummonBoxKey = ["item5[item_5_1023]", "item5[item_5_1024]"];
    /// <summary>
    /// Six entries, as many as s_MapBuildingStatusText has. Index 3 is the sprite of
    /// GameSlider_red, index 4 is pb_com_1000_2, and the other four share pb_com_1000_4.
    /// </summary>
    public static readonly string[] AllianceBuildStateImg =
    [
        "ui_common[pb_com_1000_4]", "ui_common[pb_com_1000_4]", "ui_common[pb_com_1000_4]", "ui_common[pb_com_1000_6]",
        "ui_common[pb_com_1000_2]", "ui_common[pb_com_1000_4]",
    ];
    public static readonly string[] AllianceBuildTypeTag =
        ["ui_alliance[img_ali_ter1]", "ui_alliance[img_ali_ter2]", "ui_alliance[img_ali_ter3]", "ui_alliance[img_ali_ter4]"];
    /// <summary>
    /// Here the sprite number is 1000 plus the index, while most lists around it count from 1.
    /// </summary>
    public static readonly string[] ActivityDateProgressBar =
    [
        "ui_activity[pb_activity_1000]", "ui_activity[pb_activity_1001]", "ui_activity[pb_activity_1002]",
        "ui_activity[pb_activity_1003]",
    ];
    /// <summary>
    /// RankingTop3IconName and DonateRankingIcon hold the same three sprites in arrays of their
    /// own. Index 0 is the first rank, so a rank of 4 or more needs a check before the lookup.
    /// </summary>
    public static readonly string[] ActivityRankIconBg =
        ["ui_activity[img_activity_rank1]", "ui_activity[img_activity_rank2]", "ui_activity[img_activity_rank3]"];
    /// <summary>
    /// Has four titles against the three icons of ActivityRankIconBg, so index 3 is valid here but
    /// not there.
    /// </summary>
    public static readonly string[] ActivityRankRewardTitleBg =
    [
        "ui_activity[img_activity_title1]", "ui_activity[img_activity_title2]", "ui_activity[img_activity_title3]",
        "ui_activity[img_activity_title4]",
    ];
    public const string ActivityViewBgDefault = "activity_img[activity_img_1000]";
    public const string RoleCommonHeadFrame = "player_head[img_player_frame]";
    public const string RoleCommonHead = "player_head[img_player_head_empty]";
    public static readonly string[] TuneFrameImage =
    [
        "rune_icon[rune_icon_frame1]", "rune_icon[rune_icon_frame2]", "rune_icon[rune_icon_frame3]", "rune_icon[rune_icon_frame4]",
        "rune_icon[rune_icon_frame5]",
    ];
    public static readonly string[] GuildRssTypeIcons =
        ["ui_common[icon_com_alicur1]", "ui_common[icon_com_alicur2]", "ui_common[icon_com_alicur3]", "ui_common[icon_com_alicur4]"];
    public const string YellowPriceBg = "ui_build[img_build_1000]";
    public const string PurplePriceBg = "ui_build[img_build_1001]";
    public const string VipStoreYellowPriceBg = "ui_build[img_build_1005]";
    public const string VipStorePurplePriceBg = "ui_build[img_build_1006]";
    public static readonly string[] RankingTop3IconName =
        ["ui_activity[img_activity_rank1]", "ui_activity[img_activity_rank2]", "ui_activity[img_activity_rank3]"];
    public static readonly string[] DonateRankingIcon =
        ["ui_activity[img_activity_rank1]", "ui_activity[img_activity_rank2]", "ui_activity[img_activity_rank3]"];
    public static readonly string GuildBuildState_building = "ui_map[img_map_state_build]";
    public static readonly string GuildBuildState_battle = "ui_map[img_map_state_war]";
    public static readonly string GuildBuildState_fire = "ui_map[img_map_state_fire]";
    public static readonly string VipStoreBubbleIcon = "vip_icon[vip_icon_101]";
    public static readonly string HeroState_defendCity = "ui_map[img_map_state_def]";
    public static readonly string EventCalendarIcon = "activity_icon[activity_icon_1000]";
    public static readonly string WoundedSoldierIcon = "troops_head[troops_head0_1]";
    /// <summary>
    /// Hide is the sprite with the suffix _1 and Show the one without it.
    /// </summary>
    public static readonly string ChatShrink_Hide = "ui_chat[icon_chat_1005_1]";
    public static readonly string ChatShrink_Show = "ui_chat[icon_chat_1005]";
    public static readonly string LoginIconDevice = "ui_loginLoading[icon_loading_device]";
    public static readonly string LoginIconFacebook = "ui_loginLoading[icon_loading_fb]";
    public static readonly string LoginIconTessiv = "ui_loginLoading[icon_loading_Tessiv_01]";
    public static readonly string LoginIconGameCenter = "ui_loginLoading[icon_loading_Tessiv_02]";

    /// <summary>
    /// Index 0 is the list of the 100 range and index 1 that of the 200 range; ResearchLineJX keeps
    /// the same order, so that one index serves both.
    /// </summary>
    public static readonly string[][] ResearchLineJJ = [ResearchLine1, ResearchLine2];
    public static readonly string[][] ResearchLineJX = [ResearchLine3, ResearchLine4];
    /// <summary>
    /// Read as [JJ or JX][range][piece]. ResearchLine[0][1][2] goes through ResearchLineJJ to
    /// ResearchLine2 and gives line_research_203; ResearchLine[1][1][2] goes through ResearchLineJX
    /// to ResearchLine4 and gives line_research_214.
    /// </summary>
    public static readonly string[][][] ResearchLine = [ResearchLineJJ, ResearchLineJX];
    /// <summary>
    /// Three slots that point to one and the same array, so the first index may be 0 to 2 without
    /// changing the result, and a write through one slot would show in the others and in
    /// ResearchLine[1].
    /// </summary>
    public static readonly string[][][] GuildResearchLine = [ResearchLineJX, ResearchLineJX, ResearchLineJX];
    /// <summary>
    /// The first index picks the range and the second the piece: [0][1] is line_research_108 and
    /// [1][1] is line_research_215.
    /// </summary>
    public static readonly string[][] ResearchSubAndCrossLine = [ResearchSubAndCrossLine1, ResearchSubAndCrossLine2];
    /// <summary>
    /// Here the range comes last: [3][1] is line_research_207 and [4][0] is line_research_113.
    /// Indexes 0 to 2 give the same pair, and are repeated so that the first index needs no
    /// mapping.
    /// </summary>
    public static readonly string[][] ResearchLineUpToDown =
        [ResearchLineUpToDown41, ResearchLineUpToDown41, ResearchLineUpToDown41, ResearchLineUpToDown3, ResearchLineUpToDown41l];
}
