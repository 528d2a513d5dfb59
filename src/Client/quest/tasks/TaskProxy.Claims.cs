using Google.Protobuf;
using Protomsg;

namespace Client;

// A claimed task leaves the lists at once, and comes back if the server refuses.
public sealed partial class TaskProxy
{
    private readonly Dictionary<long, TaskInfo> m_claims = [];

    public void QueryTaskInfo() => Send(new MsgCL2GSTaskInfoRequest());

    /// <summary>Callers go on with <see cref="GetNextMainTaskInfo"/>.</summary>
    public void GetMainTaskAward() => Claim(MainTask, id => new MsgCL2GSTaskMainTaskAwardRequest { TaskId = id });

    /// <summary>Claims it from the server, as do the two below.</summary>
    public void GetSideTaskAward(TaskInfo? task) => Claim(task, id => new MsgCL2GSTaskBranchTaskAwardRequest { TaskId = id });

    public void GetDailyTaskAward(TaskInfo? task) => Claim(task, id => new MsgCL2GSTaskDailyTaskAwardRequest { TaskId = id });

    public void GetDailyTaskBox(int stage) => Send(new MsgCL2GSTaskDailyTaskAwardBoxRequest { Stage = (uint)stage });

    /// <summary>The server has answered a claim.</summary>
    /// <param name="taskId">0 in the refusal of a request that the server could not read.</param>
    /// <param name="refused">The task comes back.</param>
    public void ResetTaskRewardStatus(long taskId, bool refused = false)
    {
        if (taskId == 0 && refused)
            taskId = m_claims.Keys.LastOrDefault();
        if (!m_claims.Remove(taskId, out var task))
            return;

        task.ResetSendRequest();
        if (refused)
            PutBack(task);
    }

    private void Claim(TaskInfo? task, Func<uint, IMessage> request)
    {
        if (task == null || task.sendRequest)
            return;

        task.SetSendRequest();
        m_claims[task.taskID] = task;
        if (task.taskPageType != EnumTaskPageType.TaskMain)
            ListsOf(task.taskPageType).Finished.Remove(task);
        Send(request((uint)task.taskID));
    }

    // A record that has come meanwhile knows better than the claimed task.
    private void PutBack(TaskInfo task)
    {
        var isMain = task.taskPageType == EnumTaskPageType.TaskMain;
        if (!isMain && GetTaskDataByid(task.taskID) == task)
            ListsOf(task.taskPageType).Place(task);
        else if (isMain && m_taskDataDic.TryAdd(task.taskID, task) && (MainTask == null || task.taskID < MainTask.taskID))
            MainTask = task;
        Notify(CmdConstant.UpdateTaskStatistics);
    }
}
