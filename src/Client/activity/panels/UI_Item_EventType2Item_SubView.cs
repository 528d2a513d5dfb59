/*
 * Draws one task from its row and the player's schedule, and offers either the way to it or the
 * claim. Refresh2 works out progress, rewards and buttons; Claim sends the request and celebrates
 * the awards when the server agrees.
 */
using Protomsg;

namespace Client;

/// <summary>A task of an event: its goal, rewards and progress, and the way there or the claim.</summary>
public partial class UI_Item_EventType2Item_SubView
{
    private const int ReachedText = 762147, ProgressText = 762148;

    /// <param name="taskId">The task.</param>
    /// <param name="schedule">Holds the progress.</param>
    /// <param name="isExpire">The event is over, and nothing can be claimed any more.</param>
    public void Refresh2(int taskId, ActivityScheduleData schedule, bool isExpire)
    {
        var task = Data.Get<ActivityTaskDefine>(taskId);
        // The goal is the last of the task's parameters.
        var (progress, goal) = (schedule.GetBehaviorSchedule(taskId, task.condition), (long)task.param[^1]);
        var rewards = task.reward.Count > 0 ? Proxy<RewardGroupProxy>().GetRewardDataByGroup(int.Parse(task.reward[0])) ?? [] : [];
        m_UI_Model_RewardGet.Repeat(rewards.Count, (cell, index) => cell.RefreshByGroup(rewards[index], RewardSource.Counted));
        m_lbl_title_LanguageText.text = ActivityTaskText.Describe(task);
        // Progress is capped at the goal: 12 of 10 reads as 10 of 10.
        m_lbl_process_LanguageText.Set(progress < goal ? ProgressText : ReachedText,
            ClientUtils.FormatComma(Math.Min(progress, goal)), ClientUtils.FormatComma(goal));

        var isReceived = schedule.IsReceive(taskId);
        var (isOpen, isReached) = (!isReceived && !isExpire, progress >= goal);
        m_lbl_already_LanguageText.SetVisible(isReceived);
        // At most one of the two buttons shows, and neither once the task is received or the event
        // is over. An unreached task that leads nowhere shows the claim button, disabled.
        m_btn_go.SetVisible(isOpen && !isReached && task.jump_type != 0);
        m_btn_get.SetVisible(isOpen && (isReached || task.jump_type == 0));
        m_btn_get.SetEnabled(isReached);
        m_btn_go.m_btn_languageButton_GameButton.OnClick(() => Proxy<ActivityProxy>().GoJump(task.jump_type));
        m_btn_get.m_btn_languageButton_GameButton.OnClick(() => Claim(taskId, schedule));
    }

    /// <summary>
    /// The main event of this type uses the proxy's current stage; others use the day stored for
    /// the task, or 0 if there is none.
    /// </summary>
    private static int StageOf(int taskId, ActivityScheduleData schedule) => schedule.TableType == ActivityType.KActivityTypeMegMain
        ? Proxy<ActivityProxy>().curStageId_StrongPlayer : schedule.Info.taskDay.GetValueOrDefault(taskId);

    private void Claim(int taskId, ActivityScheduleData schedule)
    {
        var request = new MsgCL2GSActivityTaskAwardRequest
        {
            TaskId = (uint)taskId, ActivityId = (uint)schedule.ActivityId, SubId = (uint)StageOf(taskId, schedule),
        };
        Proxy<ActivityProxy>().Claims.Send<MsgCL2GSActivityTaskAwardReply>(request, reply =>
        {
            if (reply.ErrorCode == 0)
                RewardNews.Celebrate(m_btn_get.m_root_RectTransform, reply.Awards);
        });
    }
}
