namespace Client;

/// <summary>The side tasks or the daily ones: those whose reward waits and those under way, each sorted by order.</summary>
internal sealed class TaskLists
{
    public List<TaskInfo> Finished { get; } = [];

    public List<TaskInfo> Unfinished { get; } = [];

    /// <summary>Puts a task into the list of its state. Of equal orders the newest comes first.</summary>
    public void Place(TaskInfo task)
    {
        Finished.Remove(task);
        Unfinished.Remove(task);
        if (task.taskState is not (TaskState.finished or TaskState.unfinished))
            return;

        var list = task.taskState == TaskState.finished ? Finished : Unfinished;
        var index = list.FindIndex(other => other.order >= task.order);
        list.Insert(index < 0 ? list.Count : index, task);
    }

    public void Clear()
    {
        Finished.Clear();
        Unfinished.Clear();
    }
}
