using Protomsg;

namespace Client;

/// <summary>Turns reward groups, the server's resources and reward bundles into lists that can be shown. It keeps nothing.</summary>
public sealed partial class RewardGroupProxy : GameProxy
{
    public const string ProxyNAME = nameof(RewardGroupProxy);

    public override void OnRegister() => CoreUtils.logService.Info(" RewardGroupProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" RewardGroupProxy remove");

    /// <summary>Null if there is no such group. Equal rewards are not merged.</summary>
    /// <param name="sort">By kind, and currencies by their id; otherwise in the order of the tables.</param>
    public List<RewardGroupData>? GetRewardDataByGroup(int groupId, bool sort = false) =>
        RewardRules.Shown(Data, groupId) is { } rows ? Convert(rows, sort) : null;

    public List<RewardGroupData> GetRewardDataByGroup(IEnumerable<int> rewardList, bool sort = false) =>
        Convert(rewardList.SelectMany(group => RewardRules.Shown(Data, group) ?? []), sort);

    public List<RewardGroupData> GetRewardDataByRewardInfo(ResourceSet? reward) => GetRewardDataByRewardInfo(reward?.Res ?? []);

    /// <summary>Resources of the same kind and id are added up, at the place of the first.</summary>
    public List<RewardGroupData> GetRewardDataByRewardInfo(IEnumerable<Resource> reward) =>
    [
        .. reward.GroupBy(resource => (Kind: (int)resource.ResType, Id: (int)resource.SubType))
            .Select(same => ConvertRewardGroupData(same.Key.Kind, same.Key.Id, same.Sum(resource => (long)resource.Value))),
    ];

    /// <summary>Null if there is no such group.</summary>
    public List<RewardData>? GetRewardByGroupId(int groupId) => RewardRules.Shown(Data, groupId)?.ConvertAll(Plain);

    /// <param name="rewardString">Entries "group*draws".</param>
    public List<RewardData> GetRewardByString(IEnumerable<string>? rewardString) => RewardRules.Shown(Data, rewardString).ConvertAll(Plain);

    private static RewardData Plain(RewardDropDefine row) =>
        new() { RewardType = (EnumRewardType)row.type, Id = row.itemid, Number = row.num };

    private List<RewardGroupData> Convert(IEnumerable<RewardDropDefine> rows, bool sort)
    {
        var rewards = rows.Select(row =>
        {
            var reward = ConvertRewardGroupData(row.type, row.itemid, row.num);
            reward.Id = row.itemid;
            return reward;
        });
        return [.. sort ? rewards.OrderBy(reward => (reward.RewardType, reward.CurrencyData?.ID ?? 0)) : rewards];
    }
}
