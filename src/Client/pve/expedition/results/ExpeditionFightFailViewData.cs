namespace Client;

/// <summary>Opens the window of a defeat.</summary>
public sealed class ExpeditionFightFailViewData
{
    public required ExpeditionDefine ExpeditionCfg;
    public ExpeditionFightResult Result;
}
