using static Client.TaskProxy;

namespace Client;

/// <summary>The tasks that the server has told of: all by id, and the side tasks and daily ones in lists.</summary>
internal sealed class KnownTasks
{
    private readonly Dictionary<long, TaskInfo> m_byId = [];

    public TaskLists Side { get; } = new();

    public TaskLists Daily { get; } = new();

    public IEnumerable<TaskInfo> All => m_byId.Values;

    public TaskInfo? With(long id) => m_byId.GetValueOrDefault(id);

    public TaskLists ListsOf(EnumTaskPageType page) => page == EnumTaskPageType.TaskSide ? Side : Daily;

    public TaskInfo? FindOrCreate(EnumTaskPageType page, uint id) =>
        With(id) ?? (Create(page, (int)id) is { } task ? m_byId[id] = task : null);

    public void Set(TaskInfo task) => m_byId[task.taskID] = task;

    public bool TryAdd(TaskInfo task) => m_byId.TryAdd(task.taskID, task);

    public void Remove(TaskInfo task) => m_byId.Remove(task.taskID);

    /// <summary>By page and not by list: a task whose claim is on its way is in neither list.</summary>
    public void Forget(EnumTaskPageType page)
    {
        ListsOf(page).Clear();
        foreach (var (id, task) in m_byId)
        {
            if (task.taskPageType == page)
                m_byId.Remove(id);
        }
    }

    private static TaskInfo? Create(EnumTaskPageType page, int id) => page switch
    {
        EnumTaskPageType.TaskMain => Data.Find<TaskMainDefine>(id) is { } row ? new(id, row) : Unknown($"找不到主线任务配置ID：{id}"),
        EnumTaskPageType.TaskSide => Data.Find<TaskSideDefine>(id / SideTaskGroupMultiple, id % SideTaskGroupMultiple) is { } row
            ? new(id, row)
            : Unknown($"找不到支线任务配置ID：{id}"),
        _ => Data.Find<TaskDailyDefine>(id / DailyTaskAgeMultiple, id % DailyTaskAgeMultiple) is { } row
            ? new(id, row)
            : Unknown($"找不到每日任务配置ID：{id}"),
    };

    private static TaskInfo? Unknown(string message)
    {
        Log.Error(message);
        return null;
    }
}
