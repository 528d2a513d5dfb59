/*
 * Builds the messages that tell clients which events there are and how far a player has come in
 * them. The calendar comes from Activities.Listed and needs no saved run, while progress covers
 * the scheduled events that have an ActivityRun. A client gets both by asking through All;
 * Activities.Advance calls TellTurning as its last step, when the run is already begun, decided or
 * dropped, so that those who are playing hear of the new state.
 */
namespace Server;

/// <summary>Events as the wire describes them.</summary>
internal static class ActivityNotices
{
    /// <summary>The client drops the player's progress if it comes before the list of events.</summary>
    [Handler]
    public static void All(Turn turn, MsgCL2GSAllActivityInfosRequest request, MsgCL2GSAllActivityInfosReply reply)
    {
        reply.Infos = List(turn);
        turn.Then(ProgressOf(turn, turn.Player));
    }

    /// <summary>
    /// A client keeps the times and claims of an event that it knows, so one that begins <paramref name="isAfresh"/> is taken away
    /// and listed again.
    /// </summary>
    public static void TellTurning(Turn turn, ActivityDefine row, bool isAfresh)
    {
        // The players are gathered into a list first, so that nothing is pushed while
        // World.Playing is still being walked.
        foreach (var player in turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId)).ToList())
        {
            // Advance passes true for an event that resets, or when its begin or decision has
            // changed. At a mere change of stage it is false, and the progress below is enough.
            if (isAfresh)
            {
                turn.Push(player, new MsgGS2CLActivityRemoveNotice { ActivityId = row.id });
                turn.Push(player, new MsgGS2CLAllActivityNotice { Infos = List(turn) });
            }

            // This covers the events that are on, not just this row, and follows the list because
            // a client drops progress that comes before it.
            turn.Push(player, ProgressOf(turn, player));
            if (row.activityType == (int)ActivityType.KActivityTypeMegMain)
                turn.Push(player, KillStageGift(TaskRewards.HasKillStageGift(turn, player)));
        }
    }

    private static MsgGS2CLPlayerAttributeNotice KillStageGift(bool isTaken) => new()
    {
        Attributes = { new PlayerAttribute { Type = (uint)PlayerAttributeType.KPlayerAttrActivityCommand5Reward, Value = isTaken ? 1u : 0 } },
    };

    private static ActivityInfos List(Turn turn) => new()
    {
        Activity =
        {
            Activities.Listed(turn).Select(listed => new ActivityInfo
            {
                Master = new ActivityBaseInfo
                {
                    ActivityId = (uint)listed.Row.id,
                    TimeBegin = (ulong)listed.Period.Begin,
                    TimeEnd = (ulong)listed.Period.EndFor(listed.Row),
                    Status = StatusOf(turn, listed.Period),
                },
            }),
        },
    };

    /// <summary>
    /// The tests run in order of time, and each bound belongs to the later state. With a run of
    /// 100, 200 and 250, time 199 is Execute, 200 is ShowTime and 250 is End.
    /// </summary>
    private static ActivityStatus StatusOf(Turn turn, ActivityPeriod period) =>
        turn.Now < period.Begin ? ActivityStatus.KActivityStatuPreLoad
        : turn.Now < period.CountsUntil ? ActivityStatus.KActivityStatuExecute
        : turn.Now < period.End ? ActivityStatus.KActivityStatuShowTime : ActivityStatus.KActivityStatuEnd;

    private static MsgGS2CLPlayerAllActivityNotice ProgressOf(Turn turn, Player player) => new()
    {
        Infos =
        {
            from row in Activities.Scheduled(turn)
            let run = turn.Find<ActivityRun>(row.id)
            where run != null
            select ProgressIn(turn, player, row, run),
        },
    };

    private static PlayerActivityInfo ProgressIn(Turn turn, Player player, ActivityDefine row, ActivityRun run)
    {
        // Without a saved part for this run, or for today if the event resets, this is an empty
        // one, so the player is shown zeros. Nothing is saved here.
        var part = ActivityPart.Of(turn, player, row, run);
        var tasks = ActivityPlan.Of(turn.Tables).TasksOf(row);
        // Tasks without a stage go under Master, the others under their stage in Sub, and only for
        // stages that have begun. A stage's score is read from the board that has the stage's id.
        return new PlayerActivityInfo
        {
            StartTime = (ulong)run.Begin,
            EndTime = (ulong)new ActivityPeriod(run.Begin, run.CountsUntil, run.End).EndFor(row),
            Master = new PlayerActivityBaseInfo
            {
                ActivityId = (uint)row.id,
                Score = (ulong)part.Score,
                Tasks = { tasks.Where(task => task.Stage == null).Select(task => part.TaskOf(task.Row)) },
            },
            Sub =
            {
                Stages.Begun(turn, row, run).Select(stage => new PlayerActivityBaseInfo
                {
                    ActivityId = (uint)row.id,
                    SubId = (uint)stage.id,
                    Score = (ulong)Scores.Of(turn, stage.id, player.Id),
                    Tasks = { tasks.Where(task => task.Stage?.id == stage.id).Select(task => part.TaskOf(task.Row)) },
                }),
            },
        };
    }
}
