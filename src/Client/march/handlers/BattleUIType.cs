/*
 * Selects which effect a battle event plays over an object, and decides how the two numbers sent
 * with it are read; FightHeads.Show acts on six of these values and ignores the rest.
 */
namespace Client;

/// <summary>What can be shown over a fighting object.</summary>
public enum BattleUIType
{
    None,
    BattleUI_GeneralAttack,
    BattleUI_Attack,
    BattleUI_Skills,
    BattleUI_Rout,
    BattleUI_Fail,
    BattleUI_HP,
    BattleUI_DOTHP,
    BattleUI_AddBlood,
    BattleUI_BuffSkill,
    BattleUI_BuffIconRed,
    BattleUI_BuffIconGreen,
    BattleUI_MainPlaySkill,
    BattleUI_ViceSkill,
    BattleUI_HeadChangeScale,
    BattleUI_ShowViceHead,
    BattleUI_ShowHeadEffect,
    BattleUI_ShowViceHeadEffect,
    BattleUI_ShowBeAttack,
    BattleUI_ShowBeAttackIcon,
    UpdateHeroLevel,
}
