namespace Client;

/// <summary>Opens the window that is shown during the battle of a level.</summary>
public sealed class ExpeditionFightWarViewData
{
    public required ExpeditionDefine ExpeditionCfg;
    public required ExpeditionBattleDefine ExpeditionBattleCfg;
}
