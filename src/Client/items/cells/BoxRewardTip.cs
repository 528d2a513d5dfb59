using Engine.UI;

namespace Client;

/// <summary>A bubble beside a chest that lists what the chest holds.</summary>
public static class BoxRewardTip
{
    private const float Offset = 60;

    /// <param name="rewardGroup">Its contents.</param>
    /// <param name="description">Stands above them.</param>
    /// <param name="isOpened">An empty chest is grey.</param>
    /// <param name="box">Where the bubble points.</param>
    /// <param name="showAmounts">False where the amounts depend on what the player does.</param>
    /// <param name="closesAtTouch">A tap on the bubble closes it too.</param>
    public static void Show(
        int rewardGroup, string description, bool isOpened, SceneObject box, bool showAmounts = true, bool closesAtTouch = false) =>
        CoreUtils.assetService.Instantiate(UI_Pop_BoxRewardView.VIEW_NAME, made =>
        {
            if (!box.Exists())
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            var view = MonoHelper.AddHotFixViewComponent<UI_Pop_BoxRewardView>(made);
            var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(rewardGroup) ?? [];
            view.m_UI_Item_BoxTipsItem.Repeat(rewards.Count, (row, index) => row.Show(rewards[index], showAmounts));
            view.m_lbl_dec_LanguageText.text = description;
            ClientUtils.UIReLayout(view.m_pl_info_VerticalLayoutGroup);
            var height = view.m_lbl_dec_LanguageText.PreferredHeight + (rewards.Count * (int)view.m_pl_boxTips_GridLayoutGroup.CellSize.Y);
            if (isOpened)
                view.m_pl_info_MakeChildrenGray.Gray();
            var size = new Vector2(made.Rect()!.Width, height);
            (made.Rect()!.Size, view.m_pl_info_VerticalLayoutGroup.Object.Rect()!.AnchoredPosition) = (size, Vector2.Zero);
            var tip = HelpTip.CreateTip(made, size, box.Rect()!).SetAutoFilter(false).SetOffset(Offset);
            (closesAtTouch ? tip.TouchCloseOneselfClose() : tip).Show();
        });
}
