using Protomsg;

namespace Client;

/// <summary>One cell of an opening of many chests.</summary>
public sealed record TavernRewardItemData(RewardData rewardData, int Quality, int Priority)
{
    /// <summary>1 for the crest of a hero, else 0.</summary>
    public int ItemType => rewardData is { RewardType: EnumRewardType.Item, Id: >= 509_000_000 and <= 509_999_999 } ? 1 : 0;
}

/// <summary>The orders in which the tavern shows what its chests have given.</summary>
public static class TavernRewards
{
    /// <summary>Only heroes and items are shown.</summary>
    public static RecruitRewardsInfo Of(ResourceSet? set)
    {
        var all = (set?.Res ?? [])
            .Select(entry =>
                new RewardData { RewardType = (EnumRewardType)entry.ResType, Id = (int)entry.SubType, Number = (int)entry.Value })
            .ToLookup(reward => reward.RewardType);
        return new RecruitRewardsInfo { HeroInfo = [.. all[EnumRewardType.Hero]], ItemInfo = [.. all[EnumRewardType.Item]] };
    }

    public static int QualityOf(RewardData reward) =>
        (reward.RewardType == EnumRewardType.Hero ? Data.Find<HeroDefine>(reward.Id)?.hero_quality
            : Data.Find<ItemDefine>(reward.Id)?.level) ?? 1;

    /// <summary>Which of four effects or sounds goes with a quality: the two lowest share the first.</summary>
    public static int GradeOf(int quality) => Math.Clamp(quality - 2, 0, 3);

    /// <summary>Shuffled. A hero who has just joined is new in the first of his slots, and becomes crests in the others.</summary>
    public static RewardData[] InSlotOrder(RecruitRewardsInfo rewards, IEnumerable<int> newHeroes)
    {
        var slots = rewards.ItemInfo.Concat(rewards.HeroInfo).OrderBy(_ => Dice.Range(0f, 1f)).ToArray();
        var unseen = newHeroes.ToHashSet();
        foreach (var hero in slots.Where(reward => reward.RewardType == EnumRewardType.Hero))
            hero.isNew = unseen.Remove(hero.Id);
        return slots;
    }

    /// <summary>Equal rewards counted together: the heroes from the best, then crests, then other items.</summary>
    public static List<TavernRewardItemData> InGridOrder(RecruitRewardsInfo rewards) =>
    [
        .. Merged(rewards.HeroInfo).Select(hero => new TavernRewardItemData(hero, QualityOf(hero), 0))
            .OrderByDescending(cell => cell.Quality),
        .. Merged(rewards.ItemInfo)
            .Select(item => new TavernRewardItemData(item, QualityOf(item), Data.Find<ItemDefine>(item.Id)?.priority ?? 0))
            .OrderBy(cell => (-cell.ItemType, cell.Priority)),
    ];

    private static IEnumerable<RewardData> Merged(List<RewardData> rewards) => rewards.GroupBy(reward => reward.Id)
        .Select(same => new RewardData { RewardType = same.First().RewardType, Id = same.Key, Number = same.Sum(reward => reward.Number) });
}
