using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Tells in tips what the player has received, wherever he has gone since he asked for it.</summary>
internal static class RewardNews
{
    private const int MostInATip = 5;

    public static void Tell(IEnumerable<RewardGroupData> rewards)
    {
        foreach (var some in rewards.Chunk(MostInATip))
            Notify(CmdConstant.TipRewardGroup, [.. some]);
    }

    public static void Tell(IEnumerable<Resource>? granted) => Tell(ListOf(granted));

    /// <summary>An amount of a currency, as a reward.</summary>
    public static RewardGroupData Of(EnumCurrencyType currency, long amount) =>
        Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)EnumRewardType.Currency, (int)currency, amount);

    /// <summary>Flies them from the widget, too, unless it has gone with its window.</summary>
    public static void Celebrate(RectTransform from, IEnumerable<Resource>? granted)
    {
        var rewards = ListOf(granted);
        Tell(rewards);
        if (from.Exists())
            UIHelper.FlyRewardEffect(from, rewards, sendTips: false);
    }

    private static List<RewardGroupData> ListOf(IEnumerable<Resource>? granted) =>
        Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(granted ?? []);
}
