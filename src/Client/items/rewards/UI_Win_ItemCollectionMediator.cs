/*
 * Fills the window from the ItemCollectionData that it was opened with: first the reason, then one
 * cell for each reward that RewardGroupProxy makes of data.Reward.
 */
namespace Client;

/// <summary>Lists what an item has been traded for, and says why.</summary>
public sealed class UI_Win_ItemCollectionMediator(SceneObject go) : WindowMediator<UI_Win_ItemCollectionView>(go)
{
    protected override void BindUIData()
    {
        if (view.data is not ItemCollectionData data)
        {
            // Without its data the window has nothing to list. It closes a moment later, not in
            // the middle of being bound.
            After(0.01, Close);
            return;
        }

        view.m_lbl_tips_LanguageText.Set(data.LanguageID);
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(data.Reward);
        view.m_UI_Model_RewardGet.Repeat(rewards.Count, (cell, i) =>
            cell.RefreshByGroup(rewards[i], RewardSource.Counted, isShowName: true));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_UI_BtnSure.OnClick(Close);
    }
}
