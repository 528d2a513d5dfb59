using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>Claims the rewards of tasks, one at a time.</summary>
public sealed class TaskClaim
{
    private readonly RequestLock m_request = new();

    private static TaskProxy Tasks => Proxy<TaskProxy>();

    public bool IsWaiting => m_request.IsHeld;

    /// <param name="task">Its goal is reached.</param>
    /// <param name="claimed">Runs when the server has granted the reward.</param>
    /// <param name="released">Runs in any case, after a refusal or a lost link too.</param>
    public void Ask(TaskInfo task, Action claimed, Action? released = null)
    {
        if (task.taskPageType == EnumTaskPageType.TaskDaily)
            Ask<MsgGS2CLTaskDailyTaskAwardReply>(() => Tasks.GetDailyTaskAward(task), reply => (long)reply.ErrorCode);
        else if (task.taskPageType == EnumTaskPageType.TaskMain)
            Ask<MsgGS2CLTaskMainTaskAwardReply>(ClaimMainTask, reply => (long)reply.ErrorCode);
        else
            Ask<MsgGS2CLTaskBranchTaskAwardReply>(() => Tasks.GetSideTaskAward(task), reply => (long)reply.ErrorCode);

        void Ask<TReply>(Action send, Func<TReply, long> errorOf) where TReply : IMessage => m_request.Send<TReply>(send, reply =>
        {
            if (errorOf(reply) == 0)
                claimed();
        }, released);

        static void ClaimMainTask()
        {
            Tasks.GetMainTaskAward();
            Tasks.GetNextMainTaskInfo();
        }
    }

    public void StopWaiting() => m_request.Release();
}
