/*
 * Fills the page from TaskProxy each time Refresh is called. The count of finished tasks decides
 * between button and progress text, then come the rows of tasks, and last the rewards of all
 * tasks, merged by Sum so that each kind takes one cell. Clicks on the button and in the rows lead
 * to the same notice.
 */
namespace Client;

/// <summary>The page of the current chapter: its tasks, and the reward for all of them.</summary>
internal sealed class QuestChapter(UI_Win_QuestView view)
{
    private const int ProgressText = 700022, ClaimText = 700005, NotOpenText = 100045;

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    public void Refresh()
    {
        var claimed = Tasks.GetTaskChapterFinishCount(Tasks.ChapterId, out var count);
        // Button and progress text exclude each other: 3 of 5 shows the text, 5 of 5 the button.
        view.m_UI_Model_btn.SetVisible(claimed == count);
        view.m_UI_Model_btn.SetText(Text(ClaimText));
        view.m_UI_Model_btn.m_btn_languageButton_GameButton.OnClick(TellClosed);
        view.m_lbl_progress_LanguageText.SetVisible(claimed != count);
        view.m_lbl_progress_LanguageText.Set(ProgressText, claimed, count);

        var tasks = Tasks.GetTaskChapterListByChapter(Tasks.ChapterId);
        view.m_sv_chapterQuest_ListView.Fill<UI_Item_ChapterQuest_SubView>(tasks.Count, (row, index) => row.Show(tasks[index], TellClosed));
        // Type and id together make a reward the same: 100 and 50 of one item become one cell with
        // 150. Groups keep the order in which they first appear, and the list is made here because
        // the cells need a count and an index.
        var rewards = tasks.SelectMany(task => task.rewardGroupDataList).GroupBy(reward => (reward.RewardType, reward.Id)).Select(Sum).ToList();
        view.m_sv_list_view_ListView.Fill<ItemBagView>(
            rewards.Count, (cell, index) => cell.m_UI_Model_Item.RefreshByGroup(rewards[index], RewardSource.Counted));
    }

    private static RewardGroupData Sum(IEnumerable<RewardGroupData> same)
    {
        // A group from GroupBy has at least one member, so First finds one.
        var first = same.First();
        // A new object, so that the tasks' own rewards keep their numbers and a second Refresh
        // does not add to an earlier sum.
        return new RewardGroupData
        {
            RewardType = first.RewardType, Id = first.Id, name = first.name, number = same.Sum(reward => reward.number),
            CurrencyData = first.CurrencyData, ItemData = first.ItemData, SoldierData = first.SoldierData,
        };
    }

    /// <summary>No server answers the requests of chapters.</summary>
    private static void TellClosed() => Tip.CreateTip(NotOpenText).Show();
}
