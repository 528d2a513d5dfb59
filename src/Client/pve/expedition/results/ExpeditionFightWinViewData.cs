using SprotoType;

namespace Client;

/// <summary>Opens the window of a victory.</summary>
public sealed class ExpeditionFightWinViewData
{
    public required ExpeditionDefine ExpeditionCfg;
    public int Star;
    public bool IsFirstReward;
    public List<RewardInfo> Rewards = [];

    /// <summary>One for each condition of a star.</summary>
    public List<long> StarResult = [];
}
