// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Takes the chapters of the record schema to the tasks' proxy.</summary>
public sealed class QuestRecordsCMD : GameCmd
{
    private const long Received = 1;

    public override void Execute(Notification notification)
    {
        if (notification.Body is Task_ChapterFinish.response finished)
            Notify(CmdConstant.ChapterIdChange, finished.chapterId);
        if (notification.Body is not Dictionary<long, ChapterTaskInfo> tasks)
            return;

        foreach (var task in tasks.Values.Where(task => task.status == Received))
            Proxy<TaskProxy>().SetTaskChapterReceived(task.taskId);
    }
}
