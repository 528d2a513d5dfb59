namespace Client;

/// <summary>Opens the window in which the player prepares a level.</summary>
public sealed class ExpeditionFightTaskViewData
{
    public required ExpeditionDefine ExpeditionCfg;
    public required ExpeditionBattleDefine ExpeditionBattleCfg;
}
