/*
 * Tells a player the state of the chest and hands it out on request, both through Ask. The state
 * is not stored but worked out from the run's times and the part's HasBox, and the content from
 * the tasks that are complete. It can be claimed once, from CountsUntil until the run's End.
 */
namespace Server;

/// <summary>The chest of the kingdom's first days. It opens when they are over, and holds more the more tasks were done.</summary>
internal static class OpeningBox
{
    [Handler]
    public static void Ask(Turn turn, MsgCL2GSActivityBoxStatusRequest request, MsgCL2GSActivityBoxStatusReply reply)
    {
        (reply.ActivityId, reply.Isaward) = (request.ActivityId, request.Isaward);
        var (row, run) = ActivityRun.Asked(turn, request.ActivityId);
        Refusal.Unless(row.activityType == (int)ActivityType.KActivityTypeServerOpen, ErrorCode.KEcgeneralInvalidParameter);
        var part = ActivityPart.Of(turn, turn.Player, row, run);
        reply.Status = (uint)StatusOf(turn, run, part);
        reply.Count = (uint)PointsOf(turn, row, part);
        if (!request.Isaward)
            return;

        // This refuses both a box that is not open yet and one already taken, as neither has the
        // status Award.
        Refusal.Unless(reply.Status == (uint)TaskBoxStatus.KTaskBoxStatusAward, ErrorCode.KEctaskInvalidTaskStatus);
        part.HasBox = true;
        part.Save(turn);
        reply.Awards.Add(turn.Grant(turn.Player, Content(turn, row, part)).ToSet().Res);
        // The status above was worked out before the box was taken, so it is set anew.
        reply.Status = (uint)TaskBoxStatus.KTaskBoxStatusComplete;
    }

    /// <summary>The box's goods once for each point, nothing without any.</summary>
    public static Goods Content(Turn turn, ActivityDefine row, ActivityPart part) => PointsOf(turn, row, part) is > 0 and var points
        ? turn.Draw(ActivityPlan.Of(turn.Tables).TasksOf(row).First().Row.specialReward) * points : Goods.None;

    private static TaskBoxStatus StatusOf(Turn turn, ActivityRun run, ActivityPart part) =>
        part.HasBox ? TaskBoxStatus.KTaskBoxStatusComplete
        : turn.Now < run.CountsUntil ? TaskBoxStatus.KTaskBoxStatusExecute : TaskBoxStatus.KTaskBoxStatusAward;

    /// <summary>
    /// A task whose goal is reached but which still stands at Award adds nothing; it must be
    /// Complete. Complete tasks with a specialNum of 1 and 2 give 3 points, and Content multiplies
    /// its single draw by 3.
    /// </summary>
    private static long PointsOf(Turn turn, ActivityDefine row, ActivityPart part) => ActivityPlan.Of(turn.Tables).TasksOf(row)
        .Where(task => part.TaskOf(task.Row).Status == (uint)TaskStatus.KTaskStatusComplete).Sum(task => task.Row.specialNum);
}
