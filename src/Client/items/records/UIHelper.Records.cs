// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using Engine.UI;
using SprotoType;

namespace Client;

// Flying the rewards of records.
public static partial class UIHelper
{
    /// <summary>Announces the rewards and flies them all from the object.</summary>
    public static void FlyRewardEffect(SceneObject rewards, RewardInfo rewardInfo) =>
        FlyRewardEffect(rewards.Rect(), RewardsOf(rewardInfo), sendTips: true);

    public static void FlyRewardEffect(RectTransform?[]? trs, RewardInfo rewardInfo) => FlyRewardEffect(trs, RewardsOf(rewardInfo));

    /// <summary>Names the contents of a chest in one tip, and flies them from it.</summary>
    public static void FlyBoxRewardEffect(SceneObject reward, RewardInfo rewardInfo)
    {
        var contents = RewardsOf(rewardInfo);
        if (contents.Count == 0)
        {
            Log.Warning("[FlyRewardEffect] rewardGroupDatas 等于空！");
            return;
        }

        var entries = contents.Select(entry =>
            Text(200030, LanguageUtils.getTextFormat(entry.name), ClientUtils.FormatComma(entry.number)));
        Tip.CreateTip(Text(300237, string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, entries))).Show();
        FlyRewardEffect(reward.Rect(), contents, sendTips: false);
    }

    private static List<RewardGroupData> RewardsOf(RewardInfo rewardInfo) =>
        Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(rewardInfo);
}
