/*
 * GetMonsterDataUIData picks a reward group by the kind of map object, and Preview resolves its
 * rewards into item and currency rows. The result is kept by entity until the proxy is removed, so
 * a later call returns the same object without looking at the map.
 */
namespace Client;

/// <summary>Works out the rewards that the pop-up of a monster or barbarian fort shows.</summary>
public sealed class MonsterProxy : GameProxy
{
    private readonly Dictionary<long, MonsterDataUIData> m_previews = [];

    public override void OnRemove() => m_previews.Clear();

    /// <summary>Null for what is no monster on the map, or drops nothing.</summary>
    public MonsterDataUIData? GetMonsterDataUIData(long entityId)
    {
        if (m_previews.TryGetValue(entityId, out var preview))
            return preview;

        // The summoned monster has to be tested before the general case, which would match it too
        // and take the plain reward.
        var group = TroopHelp.GetLandObjData(entityId) switch
        {
            BarbarianLandObjData { objectType: RssType.SummonAttackMonster } summoned => ShownDamageReward(summoned.monsterDefine),
            BarbarianLandObjData monster => monster.monsterDefine?.reward ?? 0,
            BarbarianFortLandObjData fort => ShownDamageReward(fort.monsterDefine),
            _ => 0,
        };
        // Nothing is stored for group 0, so the next call looks again. A group whose rewards all
        // fall away still gives a preview, with empty lists.
        return group == 0 ? null : m_previews[entityId] = Preview(entityId, group);
    }

    /// <summary>The speed that arrives at that time, in server seconds; 0 once it is past.</summary>
    public float GetMoveSpeed(Vector3 start, Vector3 end, long arrivalTime) =>
        arrivalTime - ServerNow is > 0 and var seconds ? Vector3.Distance(start, end) / seconds : 0;

    /// <summary>
    /// If several shown rows share the group, the last one decides; without a match the result is
    /// 0.
    /// </summary>
    private static int ShownDamageReward(WorldBarbarianDefine? monster) =>
        Data.All<WorldMonsterDamageRewardDefine>()
            .LastOrDefault(row => row.group == monster?.damageReward && row.isShow == 1)?.rewardId ?? 0;

    private static MonsterDataUIData Preview(long entityId, int group)
    {
        var preview = new MonsterDataUIData { id = entityId };
        foreach (var reward in Proxy<RewardGroupProxy>().GetRewardByGroupId(group) ?? [])
        {
            var item = reward.RewardType == EnumRewardType.Item ? Data.Find<ItemDefine>(reward.Id) : null;
            var currency = reward.RewardType == EnumRewardType.Currency ? Data.Find<CurrencyDefine>(reward.Id) : null;
            // Skipped before anything is added, so that the four lists keep the same length.
            if (item == null && currency == null)
                continue;

            preview.type.Add(item != null ? MonsterDataUIData.ItemType.Item : MonsterDataUIData.ItemType.Currency);
            preview.itemDefine.Add(item);
            preview.currencyDefine.Add(currency);
            preview.num.Add(reward.Number);
        }

        return preview;
    }
}
