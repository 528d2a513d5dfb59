/*
 * Pays out the rewards of activities that a player claims by request. The three handlers share one
 * path: ActivityRun.Asked finds the activity's row and run, ActivityPart.Of the player's own part
 * in it, and the state kept there decides whether anything is due. The claim is marked and saved
 * before the goods are granted or mailed, and that mark is what turns a second claim away.
 * ClaimKillStage and ShareWithCommunity both use HasBox as their mark, which works because they
 * accept different activity types.
 */
namespace Server;

/// <summary>Claims of what the tasks of an event give.</summary>
internal static class TaskRewards
{
    /// <summary>Nothing if its row names no reward, so that the event pays all others.</summary>
    public static Goods Of(Turn turn, ActivityTaskDefine task) =>
        int.Parse(task.reward.FirstOrDefault("0")) is > 0 and var group ? turn.Draw(group) : Goods.None;

    /// <summary>
    /// Moves a task from KTaskStatusAward to KTaskStatusComplete and grants its goods. A repeated
    /// request finds the status already complete and is refused.
    /// </summary>
    [Handler]
    public static void Claim(Turn turn, MsgCL2GSActivityTaskAwardRequest request, MsgCL2GSActivityTaskAwardReply reply)
    {
        (reply.ActivityId, reply.SubId, reply.TaskId) = (request.ActivityId, request.SubId, request.TaskId);
        var (row, run) = ActivityRun.Asked(turn, request.ActivityId);
        // Looks among the tasks that the plan lists for this very activity, so the id of another
        // activity's task is refused as an invalid parameter.
        var task = ActivityPlan.Of(turn.Tables).TasksOf(row).FirstOrDefault(each => each.Row.id == request.TaskId)
            ?? throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);
        var part = ActivityPart.Of(turn, turn.Player, row, run);
        var data = part.TaskOf(task.Row);
        Refusal.Unless(data.Status == (uint)TaskStatus.KTaskStatusAward, ErrorCode.KEctaskInvalidTaskStatus);

        // The status must change before the part is saved, and the notice below then sends the
        // same data with its new status.
        data.Status = (uint)TaskStatus.KTaskStatusComplete;
        part.Save(turn);
        reply.Awards.Add(turn.Grant(turn.Player, Of(turn, task.Row)).ToSet().Res);
        turn.Push(turn.Player, new MsgGS2CLPlayerActivityTaskUpdateNotice
        {
            ActivityId = (uint)row.id, SubId = (uint)(task.Stage?.id ?? 0), MainTask = data,
        });
    }

    /// <summary>The gift of the stage of kills, once in a contest.</summary>
    [Handler]
    public static void ClaimKillStage(Turn turn, MsgCL2GSActivityCommand5RewardRequest request, MsgCL2GSActivityCommand5RewardReply reply)
    {
        const int KillStage = 5;
        reply.ActivityId = request.ActivityId;
        var (row, run) = ActivityRun.Asked(turn, request.ActivityId);
        var part = ActivityPart.Of(turn, turn.Player, row, run);
        // Another activity type, a gift already taken and too few stages all give the same
        // refusal. With 4 stages begun the claim fails; with 5 it passes.
        Refusal.Unless(row.activityType == (int)ActivityType.KActivityTypeMegMain && !part.HasBox
            && Stages.Begun(turn, row, run).Count >= KillStage, ErrorCode.KEctaskInvalidTaskStatus);

        part.HasBox = true;
        part.Save(turn);
        reply.Awards.Add(turn.Grant(turn.Player, turn.Draw(turn.Tables.Config.activityKillHintReward)).ToSet().Res);
    }

    /// <summary>Whether the player has that gift in the contest that is on.</summary>
    public static bool HasKillStageGift(Turn turn, Player player) => turn.Tables.All<ActivityDefine>()
        .Where(row => row.activityType == (int)ActivityType.KActivityTypeMegMain)
        .Any(row => turn.Find<ActivityRun>(row.id) is { } run && ActivityPart.Of(turn, player, row, run).HasBox);

    /// <summary>Thanks for the first visit to one of the community's pages.</summary>
    [Handler]
    public static void ShareWithCommunity(Turn turn, MsgCL2GSCommunityShareRequest request, MsgCL2GSCommunityShareReply reply)
    {
        var (row, run) = ActivityRun.Asked(turn, request.ActivityId);
        // The page must be a row of SnsEntranceDefine, but its id is not kept: one HasBox covers
        // all the pages.
        Refusal.Unless(row.activityType == (int)ActivityType.KActivityTypePlayerCommunity
            && turn.Tables.Find<SnsEntranceDefine>((int)request.CommunityId) != null, ErrorCode.KEcgeneralInvalidParameter);
        var part = ActivityPart.Of(turn, turn.Player, row, run);
        // A later visit is no error. It gets a plain reply and no second mail.
        if (part.HasBox)
            return;

        part.HasBox = true;
        part.Save(turn);
        Post.Send(turn, turn.Player, MailType.KMailActivityCommunityReward, new CommonMailContent(), turn.Draw(row.rewardPrview));
    }
}
