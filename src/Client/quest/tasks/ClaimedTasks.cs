using Google.Protobuf;

namespace Client;

/// <summary>The tasks whose claim is on its way: each leaves the lists at once, and comes back if the server refuses.</summary>
internal sealed class ClaimedTasks(TaskProxy proxy, KnownTasks tasks)
{
    private readonly Dictionary<long, TaskInfo> m_claims = [];

    /// <summary>The server has answered a claim.</summary>
    /// <param name="taskId">0 in the refusal of a request that the server could not read.</param>
    /// <param name="refused">The task comes back.</param>
    public void OnAnswer(long taskId, bool refused)
    {
        if (taskId == 0 && refused)
            taskId = m_claims.Keys.LastOrDefault();
        if (!m_claims.Remove(taskId, out var task))
            return;

        task.ResetSendRequest();
        if (refused)
            PutBack(task);
    }

    /// <summary>What a cut link has swallowed can be claimed again.</summary>
    public void Forget()
    {
        foreach (var claimed in m_claims.Values)
            claimed.ResetSendRequest();
        m_claims.Clear();
    }

    public void Claim(TaskInfo? task, Func<uint, IMessage> request)
    {
        if (task == null || task.sendRequest)
            return;

        task.SetSendRequest();
        m_claims[task.taskID] = task;
        if (task.taskPageType != EnumTaskPageType.TaskMain)
            tasks.ListsOf(task.taskPageType).Finished.Remove(task);
        Send(request((uint)task.taskID));
    }

    // A record that has come meanwhile knows better than the claimed task.
    private void PutBack(TaskInfo task)
    {
        var isMain = task.taskPageType == EnumTaskPageType.TaskMain;
        if (!isMain && tasks.With(task.taskID) == task)
            tasks.ListsOf(task.taskPageType).Place(task);
        else if (isMain && tasks.TryAdd(task) && (proxy.MainTask == null || task.taskID < proxy.MainTask.taskID))
            proxy.MainTask = task;
        Notify(CmdConstant.UpdateTaskStatistics);
    }
}
