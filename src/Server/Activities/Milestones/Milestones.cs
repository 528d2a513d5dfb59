namespace Server;

/// <summary>The chain of milestones: one runs at a time, and the next begins as it ends.</summary>
internal static class Milestones
{
    private const string Ending = "milestone";
    private const int ClosesAtGoal = 1;

    /// <summary>An end lies a little back, so that it has passed for clients whose clock is behind.</summary>
    private const long ClockTolerance = 3;

    /// <summary>Alliances that compete have no goal together, so the others do what makes so many fair shares.</summary>
    private const int FairShares = 50;

    /// <summary>Begins the chain in a new world, and goes on with what has come to it in one that had reached its end.</summary>
    [OnDeed(order: -1)]
    public static void TakeUp(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.Entered && Milestone.Next(turn) != null)
            BeginNext(turn);
    }

    [OnDeed]
    public static void Count(Turn turn, Player player, Deed deed)
    {
        if (!turn.Tables.All<EvolutionMilestoneDefine>().Any(row => AmountOf(turn, row, deed) > 0) || Milestone.Current(turn) is not { } current)
            return;

        if (AmountOf(turn, current.RowIn(turn.Tables), deed) is > 0 and var amount)
            Contribute(turn, player, current, amount);
    }

    [Due("milestone-rivals", Period = TimeSpan.SecondsPerHour)]
    public static void ContributeOthers(Turn turn, long subject)
    {
        if (Milestone.Current(turn) is { } current)
            CatchUp(turn, current);
    }

    [Due(Ending)]
    public static void End(Turn turn, long order)
    {
        if (turn.Find<Milestone>(order) is not { IsOver: false } milestone)
            return;

        // That may reach the goal, which ends the chapter too.
        CatchUp(turn, milestone);
        if (milestone.IsOver)
            return;

        turn.Cancel(Ending, order);
        (milestone.IsOver, milestone.End) = (true, turn.Now - ClockTolerance);
        turn.Save(milestone);
        AwardRanks(turn, milestone);
        Marquee.Announce(turn, MagicLampType.KMagicLampTypeMileStone, new MagicLampCommonContent());
        BeginNext(turn);
    }

    /// <summary>The end of a chapter can have passed while that was set aside.</summary>
    public static void Resume(Turn turn)
    {
        if (Milestone.Current(turn) is { } current
            && turn.Db.ExecuteScalar<int>("select count(*) from due where Kind = ? and Subject = ?", Ending, current.Id) == 0)
            turn.Schedule(Ending, current.Id, current.End);
    }

    [Gm("milestone", "ends the running milestone with its goal reached")]
    public static void Reach(Turn turn, Player player, GmWords words)
    {
        TakeUp(turn, player, new Deed(DeedKind.Entered));
        var current = Milestone.Current(turn) ?? throw new Refusal(ErrorCode.KEcmileStoneNotExist);
        Contribute(turn, player, current, current.RowIn(turn.Tables).require);
        End(turn, current.Id);
    }

    private static long AmountOf(Turn turn, EvolutionMilestoneDefine row, Deed deed) =>
        TaskKinds.Count(turn.Tables, (TaskConditionType)row.type, deed, row.param1, row.param2);

    private static void BeginNext(Turn turn)
    {
        if (Milestone.Next(turn) is { } row)
        {
            turn.Save(new Milestone { Id = row.order, Begin = turn.Now, End = turn.Now + row.expireTime });
            turn.Schedule(Ending, row.order, turn.Now + row.expireTime);
        }

        foreach (var link in turn.World.Playing)
            turn.Push(turn.PlayerOf(link.PlayerId), new MsgGS2CLMileStoneChangeNotice());
    }

    /// <summary>
    /// The kingdom goes on without the players who are here, about as fast as it has to, also while the server does not run.
    /// </summary>
    private static void CatchUp(Turn turn, Milestone milestone)
    {
        const int Lords = 4;
        var hours = (turn.Now - Math.Max(milestone.OthersUntil, milestone.Begin)) / TimeSpan.SecondsPerHour;
        if (hours <= 0 || ComputerPlayers.Neighbours(turn) is not { Count: > 0 } neighbours)
            return;

        milestone.OthersUntil = turn.Now;
        turn.Save(milestone);
        var row = milestone.RowIn(turn.Tables);
        var goal = row.getRewardType == (int)MilestoneGoal.BestAlliances ? row.personRequire * FairShares : row.require;
        var share = (double)goal * TimeSpan.SecondsPerHour / row.expireTime / Lords;
        for (var i = 0; i < Lords && !milestone.IsOver; i++)
        {
            // Many hours at once vary as little as they would one by one. What is less than a whole is done now and then.
            var amount = (long)((share * (hours + (((2 * turn.Dice.NextDouble()) - 1) * Math.Sqrt(hours)))) + turn.Dice.NextDouble());
            if (amount > 0)
                Contribute(turn, neighbours[turn.Dice.Next(neighbours.Count)], milestone, amount);
        }
    }

    private static void Contribute(Turn turn, Player player, Milestone milestone, long amount)
    {
        Scores.Add(turn, milestone.PlayerBoard, player.Id, amount);
        AllianceShares.Add(turn, milestone.AllianceBoard, player, amount);
        milestone.Value = Goods.Add(milestone.Value, amount);
        turn.Save(milestone);
        if (milestone.RowIn(turn.Tables) is { closeType: ClosesAtGoal } row && milestone.Value >= row.require)
            End(turn, milestone.Id);
    }

    private static void AwardRanks(Turn turn, Milestone milestone)
    {
        var group = milestone.RowIn(turn.Tables).recordRankReward;
        foreach (var band in turn.Tables.All<EvolutionRankRewardDefine>().Where(band => group != 0 && band.id == group))
        {
            foreach (var place in Scores.Page(turn, milestone.AllianceBoard, band.rankMin, band.rankMax + 1 - band.rankMin))
            {
                foreach (var helper in AllianceShares.HoldersIn(turn, place.Board, place.Owner))
                    Post.Send(turn, helper, MailType.KMailActivityStageGuildReward, new CommonMailContent(), turn.Draw(band.reward));
            }
        }
    }
}
