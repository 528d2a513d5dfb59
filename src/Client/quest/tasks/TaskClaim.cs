using Protocol;
using Protomsg;

namespace Client;

/// <summary>
/// Claims the rewards of tasks, one at a time. A task that is tapped meanwhile follows as soon as the row of the one before it has gone.
/// </summary>
public sealed class TaskClaim
{
    private readonly RequestLock m_request = new();
    private readonly List<(TaskInfo Task, WaitingMark? Mark)> m_next = [];
    private TaskInfo? m_task;
    private WaitingMark? m_mark;

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    public bool IsWaiting => m_request.IsHeld;

    /// <summary>Whether the task can be claimed now. One that cannot yet comes back from <see cref="End"/>.</summary>
    public bool Begin(TaskInfo task)
    {
        if (m_task == null)
        {
            m_task = task;
            return true;
        }

        if (task != m_task && !m_next.Exists(next => next.Task == task))
            m_next.Add((task, WaitingMark.ForTap()));
        return false;
    }

    /// <param name="task">Its goal is reached.</param>
    /// <param name="claimed">Runs when the server has granted the reward.</param>
    /// <param name="failed">Runs if it has not, after a lost link too.</param>
    public void Ask(TaskInfo task, Action claimed, Action failed)
    {
        var (isAnswered, isPaid, mark) = (false, false, m_mark);
        m_request.InTurn(() =>
        {
            // Nothing is sent for a task that is being claimed elsewhere.
            isAnswered = !Send(task, OnReply, EndWait);
            if (isAnswered)
                EndWait();
        });

        void OnReply(int errorCode)
        {
            (isAnswered, isPaid) = (true, errorCode == 0);
            if (isPaid)
                claimed();
        }

        void EndWait()
        {
            // The next one may be under way by now, with a mark of its own.
            mark?.End();
            if (m_mark == mark)
                m_mark = null;

            // After a lost link the tasks come anew.
            if (!isAnswered)
                DropNext();
            if (!isPaid)
                failed();
        }
    }

    /// <summary>The claimed task has left the screen. Returns the one that has waited for that.</summary>
    public TaskInfo? End()
    {
        m_task = null;
        while (m_next is [var (task, mark), ..])
        {
            m_next.RemoveAt(0);
            if (IsOpen(task))
            {
                m_mark = mark;
                return task;
            }

            mark?.End();
        }

        return null;
    }

    public void StopWaiting()
    {
        m_request.Release();
        DropNext();
        EndMark();
    }

    /// <summary>The list of tasks has gone. What has been tapped in it is claimed all the same, and the player is told.</summary>
    public void Leave()
    {
        m_request.Leave();
        foreach (var (task, mark) in m_next)
        {
            mark?.End();
            m_request.InTurn(() => Send(task), isWanted: () => IsOpen(task));
        }

        m_next.Clear();
        EndMark();
    }

    private static bool IsOpen(TaskInfo task) => task is { taskState: TaskState.finished, sendRequest: false };

    private static void ClaimMainTask(TaskInfo task)
    {
        // Claimed elsewhere, it has made room for another, which may not be done yet.
        if (Tasks.MainTask != task)
            return;

        Tasks.GetMainTaskAward();
        Tasks.GetNextMainTaskInfo();
    }

    /// <summary>False if nothing is sent.</summary>
    private bool Send(TaskInfo task, Action<int>? replied = null, Action? released = null)
    {
        return task.taskPageType switch
        {
            EnumTaskPageType.TaskDaily => Ask<MsgGS2CLTaskDailyTaskAwardReply>(() => Tasks.GetDailyTaskAward(task)),
            EnumTaskPageType.TaskMain => Ask<MsgGS2CLTaskMainTaskAwardReply>(() => ClaimMainTask(task)),
            _ => Ask<MsgGS2CLTaskBranchTaskAwardReply>(() => Tasks.GetSideTaskAward(task)),
        };

        bool Ask<TReply>(Action send) where TReply : IReply => m_request.Send<TReply>(
            send, reply => replied?.Invoke(reply.ErrorCode), released, missed: _ => RewardNews.Tell(task.rewardGroupDataList));
    }

    private void EndMark()
    {
        m_mark?.End();
        (m_task, m_mark) = (null, null);
    }

    private void DropNext()
    {
        if (m_next.Count > 0 && !CoreUtils.IsClearCore)
            RequestLock.TellOfDropped();
        m_next.ForEach(next => next.Mark?.End());
        m_next.Clear();
    }
}
