namespace Client;

public enum TaskState
{
    none,
    unfinished,

    /// <summary>Its reward waits.</summary>
    finished,
    received,
}

public enum EnumTaskPageType
{
    TaskChapter = 1,
    TaskMain,
    TaskDaily,
    TaskSide,
}

/// <summary>The kinds of rows on the main page of the task book.</summary>
public enum TaskItemType
{
    MainTaskTitle = 1,
    MainTask,
    SideTaskTile,
    SideTask,
}
