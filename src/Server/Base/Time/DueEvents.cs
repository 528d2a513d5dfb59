namespace Server;

/// <summary>The queue of what is to happen. Draining it gives the same world whether the server ran meanwhile or not.</summary>
internal static class DueEvents
{
    private static (DueAttribute Mark, Action<Turn, long> Run)[] Kinds => Hook<DueAttribute, Action<Turn, long>>.All;

    /// <summary>Schedules the event, or moves it if it is scheduled already.</summary>
    public static void Schedule(this Turn turn, string kind, long subject, long time)
    {
        turn.Cancel(kind, subject);
        turn.Save(new DueEvent { Kind = kind, Subject = subject, Time = Math.Max(time, turn.Now) });
    }

    public static void Cancel(this Turn turn, string kind, long subject) =>
        turn.Db.Execute("delete from due where Kind = ? and Subject = ?", kind, subject);

    /// <summary>Starts the periodic jobs that this world has not had yet.</summary>
    public static void StartJobs(Turn turn)
    {
        foreach (var (job, _) in Kinds.Where(kind => kind.Mark.Period > 0))
        {
            if (turn.Db.ExecuteScalar<int>("select count(*) from due where Kind = ?", job.Kind) == 0)
                turn.Schedule(job.Kind, 0, LastMultiple(turn.Now, job.Period) + job.Period);
        }
    }

    /// <summary>Gives the events that have failed another chance: this version may have mended the fault.</summary>
    public static void TryAgain(Turn turn) => turn.Db.Execute("update due set IsSetAside = 0, Time = ? where IsSetAside", turn.Now);

    /// <summary>
    /// Runs all that has fallen due, each at its own time, in one transaction with a savepoint each. It waits while the file cannot be written.
    /// </summary>
    public static void Drain(World world)
    {
        var now = world.NowMilliseconds / 1000;
        if (Next(world, now) == null)
            return;

        var turns = new List<Turn>();
        var isSaved = world.Saving.TryCommit(() =>
        {
            while (Next(world, now) is { } due)
            {
                if (Run(world, due, now) is { } turn)
                    turns.Add(turn);
            }
        });
        if (isSaved)
            turns.ForEach(turn => turn.Deliver());
    }

    private static long LastMultiple(long time, long period) => time - (time % period);

    private static DueEvent? Next(World world, long now) => world.Rows.Find<DueEvent>(
        world.Db.ExecuteScalar<long>("select Sequence from due where Time <= ? and not IsSetAside order by Time, Sequence limit 1", now));

    private static Turn? Run(World world, DueEvent due, long now)
    {
        var (mark, run) = Kinds.FirstOrDefault(kind => kind.Mark.Kind == due.Kind);
        var period = mark?.Period ?? 0;
        if (period > 0 && now - due.Time >= period)
        {
            var latest = LastMultiple(now, period);
            (due.Subject, due.Time) = (due.Subject + ((latest - due.Time) / period), latest);
            world.Db.Update(due);
            return null;
        }

        var turn = new Turn(world, due);
        var savepoint = world.Db.SaveTransactionPoint();
        try
        {
            world.Db.Delete(due);
            (run ?? throw new InvalidOperationException("Nothing handles this kind."))(turn, due.Subject);
            if (period > 0)
                turn.Schedule(due.Kind, 0, due.Time + period);
            turn.Finish();
            world.Db.Release(savepoint);
            return turn;
        }
        catch (Exception error) when (!Saving.IsFailure(error))
        {
            world.Db.RollbackTo(savepoint);
            world.Log($"The event \"{due.Kind}\" of {due.Subject} has failed and is set aside: {error}");

            // A job that stopped for good would take every later day with it.
            (due.IsSetAside, due.Time) = (period == 0, due.Time + period);
            world.Db.Update(due);
            return null;
        }
    }
}
