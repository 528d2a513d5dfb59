/*
 * Fills reward cells from a reward group and starts the effects that carry rewards away from a
 * widget. Both list overloads of FlyRewardEffect end in the one for a single reward, which picks
 * the effect by reward type and hands it to GlobalEffectMediator. The announcement is separate: a
 * TipRewardGroup notification, sent once per list before the first flight. FlyTemplate goes
 * another way, through ItemFlyAniGroup with an object loaded for the purpose.
 */
using Engine.UI;

namespace Client;

// Showing rewards, and flying them to their counters.
public static partial class UIHelper
{
    /// <summary>Shows the rewards of a group, copying the template cell as needed. Cells beyond the rewards are left as they are.</summary>
    public static void RefreshItemPackage<TCell>(int itemPackage, List<TCell> m_itemViewList, TCell originItemSubView, int sourceType = 0)
        where TCell : UI_SubView, IRewardCell
    {
        // A group without data counts as empty, so no cell is touched.
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(itemPackage) ?? [];
        for (var i = 0; i < rewards.Count; i++)
        {
            // Caught per reward, so that one that cannot be shown is logged and the loop goes on
            // to the next.
            try
            {
                // With 3 cells and 5 rewards, the passes for i = 3 and i = 4 each add one copy.
                if (i >= m_itemViewList.Count)
                    m_itemViewList.Add(CopyOf(originItemSubView));
                m_itemViewList[i].gameObject.SetActive(true);
                m_itemViewList[i].RefreshByGroup(rewards[i], sourceType);
            }
            catch (Exception error)
            {
                Log.Warning($"刷新 奖励组错误  {error}");
            }
        }
    }

    public static void FlyRewardEffect(RectTransform? reward, RewardGroupData? rewardGroupData)
    {
        // Checked apart from the data, so that the log names both when both are missing. A missing
        // mediator ends the call without a warning.
        if (reward.IsMissing())
            Log.Warning("[FlyRewardEffect]  reward为空！  请检查！   ");
        if (rewardGroupData == null)
            Log.Warning("[FlyRewardEffect]  rewardGroupData为空！  请检查！   ");
        if (reward.IsMissing() || rewardGroupData == null || FindMediator<GlobalEffectMediator>() is not { } flights)
            return;

        var count = rewardGroupData.number;
        switch ((EnumRewardType)rewardGroupData.RewardType)
        {
            // A currency or item whose record is missing matches no case, and nothing flies.
            case EnumRewardType.Currency when rewardGroupData.CurrencyData is { } currency:
                flights.FlyUICurrency(currency.ID, count, reward.Object.Position);
                break;
            case EnumRewardType.Item when rewardGroupData.ItemData is { } item:
                flights.FlyItemEffect(item.ID, count, reward);
                break;
            case EnumRewardType.Soldier:
                flights.FlyPowerUpEffect(reward.Object, reward, Vector3.One);
                break;
        }
    }

    /// <summary>Flies an object of its own from a widget to the position of another; without a template nothing flies.</summary>
    public static void FlyTemplate(string? template, RectTransform start, Vector3 end, Action? landed = null)
    {
        // Leaves before a flight is registered, so landed is not called either.
        if (string.IsNullOrEmpty(template))
            return;

        var flight = ItemFlyAniGroup.Register().SetStartPos(start).SetEndPos(end).SetAniDoneCallBack(landed);
        CoreUtils.assetService.Instantiate(template, flyer =>
        {
            flyer.SetParent(CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object);
            flight.SetAniTime(0.1f, 1).FlyItem(flyer, Vector3.One, randomRotation: true);
        });
    }

    /// <summary>Announces the rewards and flies each from the rectangle of its index.</summary>
    public static void FlyRewardEffect(RectTransform?[]? rewards, List<RewardGroupData> rewardGroupDataList)
    {
        if (rewards == null)
        {
            Log.Warning("[FlyRewardEffect] rewards 等于空！");
            return;
        }

        // Zip would silently drop the surplus rewards, so too few rectangles stop everything, the
        // announcement included. Surplus rectangles are allowed: of 5 with 3 rewards, the first 3
        // are used.
        if (rewards.Length < rewardGroupDataList.Count)
        {
            Log.Warning($"[FlyRewardEffect]  rewards长度:[{rewards.Length}]与rewardGroupDataList长度:[{rewardGroupDataList.Count}]不符！  请检查！   ");
            return;
        }

        Notify(CmdConstant.TipRewardGroup, rewardGroupDataList);
        foreach (var (start, reward) in rewards.Zip(rewardGroupDataList))
            FlyRewardEffect(start, reward);
    }

    /// <summary>Flies every reward from one rectangle.</summary>
    public static void FlyRewardEffect(RectTransform? reward, List<RewardGroupData> rewardGroupDataList, bool sendTips)
    {
        if (sendTips && rewardGroupDataList.Count > 0)
            Notify(CmdConstant.TipRewardGroup, rewardGroupDataList);
        foreach (var data in rewardGroupDataList)
            FlyRewardEffect(reward, data);
    }

    private static TCell CopyOf<TCell>(TCell origin) where TCell : UI_SubView
    {
        var copy = CoreUtils.assetService.Instantiate(origin.gameObject);
        copy.SetParent(origin.gameObject.Parent);
        copy.LocalPosition = Vector3.One;
        copy.LocalScale = Vector3.One;
        // TCell needs a public constructor that takes the copy's rectangle; the compiler does not
        // check this, and a missing one only throws here.
        return (TCell)Activator.CreateInstance(typeof(TCell), copy.Rect())!;
    }
}
