/*
 * Collects the figures of one simulated player's game and turns them into Markdown: table rows for
 * chosen days and a list at the end. Pass moves the clock and measures idle time, Note takes in
 * mail, and NoteVisit reads the world and builds the row, which EndDay prints on listed days
 * before it resets the counters. So NoteVisit has to come before EndDay, and mail counts in a
 * visit only if noted before it. Sum draws on what has been gathered over the whole game and on
 * the world as it then is.
 */
using System.Globalization;
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>What a long game has brought, day by day.</summary>
/// <param name="world">That of the player.</param>
/// <param name="name">Whose diary it is.</param>
internal sealed class Diary(SwiftWorld world, string name)
{
    /// <summary>
    /// Days that get a printed row. Averages in a row cover the gap since the row before, so that
    /// of day 45 spans the 15 days after day 30.
    /// </summary>
    private static readonly int[] s_days = [1, 2, 3, 5, 7, 10, 14, 21, 30, 45, 60, 75, 90, 120, 150, 180];
    private static readonly string[] s_columns =
    [
        "player", "day", "hall", "research", "soldiers", "power", "barbarians", "contests", "food", "wood", "stone", "gold", "speed-ups h",
        "builder idle h/day", "academy idle h/day", "fights/day", "lost/day", "attacked", "worthy neighbours",
    ];

    /// <summary>What food, wood, stone and gold are worth beside each other: packs of the same price hold so much less of the last two.</summary>
    private static readonly int[] s_worth = [1, 1, 2, 4];

    private readonly List<(BRArmyData, double, bool)> _fights = [];
    /// <summary>
    /// Ranks since the last printed row wait in the second list, and EndDay moves them to the
    /// first. Sum joins both, so those after the last row count too.
    /// </summary>
    private readonly List<(uint Contest, uint Rank)> _places = [], _newPlaces = [];
    private readonly Dictionary<int, double> _hallDays = [];
    private readonly List<Visit> _visits = [];
    private string[] _row = [];
    /// <summary>
    /// The won fights and the raids run through the whole game, while the fought ones and the
    /// attacks start again at 0 after each printed row.
    /// </summary>
    private int _won, _wonAtVisit, _fought, _lastDay, _attacks, _raids;
    private long _lost;
    /// <summary>
    /// For the last two, 0 means not reached yet.
    /// </summary>
    private double _prizesAtVisit, _builderIdle, _academyIdle, _researchDay, _strongestDay;

    public static string Head => $"| {string.Join(" | ", s_columns)} |\n|{string.Concat(s_columns.Select(_ => "---|"))}";

    /// <summary>The fights of marches since the last time: the army as it began, the share of it that fell, and whether it won.</summary>
    public List<(BRArmyData Army, double Fallen, bool IsWon)> TakeFights()
    {
        // Copied before the clearing, which would otherwise empty the caller's list as well.
        List<(BRArmyData, double, bool)> fights = [.. _fights];
        _fights.Clear();
        return fights;
    }

    /// <summary>Lets time pass, and counts for how long of it the builder and the academy have nothing to do.</summary>
    public void Pass(long seconds)
    {
        // Read before the clock moves, since idleness is judged by the works that were running at
        // the start of the stretch.
        var (begin, works, canLearn) = world.Read((turn, player) => (turn.Now, turn.RowsOf<Work>(player),
            !Research.IsComplete(turn, player) && Building.LevelOf(turn, player, EnumCityBuildingType.Academy) > 0));
        world.Pass(seconds);
        _builderIdle += Idle(WorkKind.Building);
        _academyIdle += canLearn ? Idle(WorkKind.Research) : 0;

        // Idle is what remains of the stretch after the latest of the running works ends; without
        // any it is the whole stretch. If 3600 seconds pass and the work ends after 1200, 2400 are
        // idle. The clamp gives 0 for a work that outlasts the stretch. Queues above 1, such as
        // the second builder's, are left out.
        double Idle(WorkKind kind) => Math.Clamp(begin + seconds - works.Where(work => work.Kind == kind && work.Queue <= 1 && !work.IsDone)
            .Select(work => work.EndTime).DefaultIfEmpty(begin).Max(), 0, seconds) / 3600d;
    }

    /// <summary>
    /// Battle reports go to the fight counters and contest mails to the new places; other mail is
    /// ignored.
    /// </summary>
    public void Note(MailInfo mail)
    {
        switch ((MailType)mail.MailType)
        {
            case MailType.KMailBattleReport:
                NoteFight(mail.Content.Unpack<BattleMail>());
                break;
            case MailType.KMailActivityRankReward or MailType.KMailCityActivityCommandRank:
                var contest = mail.Content.Unpack<ActivityRankRewardMailContent>();
                _newPlaces.Add((contest.ActivityId, contest.Rank));
                break;
            case MailType.KMailCityActivityCommandSubRank:
                // A stage is filed under its own id in the same list as whole contests, so its
                // rank counts among the first places too.
                var stage = mail.Content.Unpack<ActivitySubRankRewardMailContent>();
                _newPlaces.Add((stage.ActivitySubId, stage.Rank));
                break;
        }
    }

    /// <summary>A visit is over.</summary>
    public void NoteVisit(int day, double time, int begun)
    {
        // Soldiers at home, on marches and in hospital are added up, so marching out or being
        // wounded doesn't lower the number. Speed-ups are summed in seconds and cut to full hours.
        var state = world.Read((turn, player) => (
            Hall: Building.TownHallLevel(turn.Db, player.Id), Research: turn.RowsOf<Technology>(player).Sum(row => row.Level),
            IsLearned: Research.IsComplete(turn, player),
            Soldiers: turn.RowsOf<Troops>(player).Sum(row => row.Count) + Marches.Of(turn, player).Sum(march => march.Everybody.Sum(kind => kind.Count))
                + turn.RowsOf<Wounded>(player).Sum(row => row.Waiting + row.Healing),
            player.Power, Best: Records.Of(turn, player).HighestMonster,
            Stock: new[] { player.Food, player.Wood, player.Stone, player.Gold },
            SpeedUps: Enum.GetValues<EnumSpeedUpType>().Sum(kind => Satchel.Held(turn, player, kind)) / 3600));
        // TryAdd keeps the first time a level was seen. Starting from 1 also fills levels passed
        // between two visits: from 14 to 16, both 15 and 16 get this visit's time.
        for (var level = 1; level <= state.Hall; level++)
            _hallDays.TryAdd(level, time);
        _researchDay = _researchDay == 0 && state.IsLearned ? time : _researchDay;
        _strongestDay = _strongestDay == 0 && state.Best >= 25 ? time : _strongestDay;
        var worthy = world.Read(Trials.StormNeighbours).Count(fallen => fallen is >= 0.1 and <= 0.7);
        // Fights won and prizes are running totals less their state at the last visit, so that
        // state may be updated only after this.
        _visits.Add(new Visit(day, begun, _won - _wonAtVisit, state.Stock, world.Prizes - _prizesAtVisit, worthy));
        (_wonAtVisit, _prizesAtVisit) = (_won, world.Prizes);
        // At least 1, as it is a divisor. On day 14, after a row for day 10, it is 4.
        var days = Math.Max(1, day - _lastDay);
        // Built anew at each visit, so the day's last one is printed. The cells must keep the
        // number and order of s_columns.
        _row =
        [
            name, $"{day}", $"{state.Hall}", $"{state.Research}", Short(state.Soldiers), Short(state.Power), $"{state.Best}",
            string.Join(' ', _newPlaces.Select(place => place.Rank)), .. state.Stock.Select(Short), $"{state.SpeedUps}",
            Average(_builderIdle), Average(_academyIdle), Average(_fought), Short(_lost / days), $"{_attacks}", $"{worthy}",
        ];

        string Average(double sum) => (sum / days).ToString("0.#", CultureInfo.InvariantCulture);
    }

    /// <summary>After the last visit of a day.</summary>
    public void EndDay(int day)
    {
        // Nothing is reset on other days, so their figures flow into the next listed day.
        if (!s_days.Contains(day))
            return;

        // One call for the whole row keeps it in one piece while other games print in parallel.
        Console.WriteLine($"| {string.Join(" | ", _row)} |");
        _places.AddRange(_newPlaces);
        _newPlaces.Clear();
        _lastDay = day;
        (_builderIdle, _academyIdle, _fought, _lost, _attacks) = (0, 0, 0, 0, 0);
    }

    /// <summary>What the whole game comes to.</summary>
    public string Sum()
    {
        // The first three days are left out of the shares, the neighbours and the gluts. A shorter
        // game leaves this empty, which the defaults and the divisor of at least 1 below allow
        // for.
        var later = _visits.FindAll(visit => visit.Day > 3);
        List<(uint Contest, uint Rank)> places = [.. _places, .. _newPlaces];
        return string.Join('\n',
            $"- town hall 15, 20, 25 on day {Day(15)}, {Day(20)}, {Day(25)}",
            $"- all research on day {Show(_researchDay)}, strongest barbarians beaten on day {Show(_strongestDay)}",
            $"- visits in which a builder begins something {Share(visit => visit.Begun > 0)}, with a fight won {Share(visit => visit.Won > 0)}, "
                + $"with prizes worth three hours {Share(visit => visit.Prizes >= 3)}",
            $"- first places {places.Count(place => place.Rank == 1)} of {places.Count}, attacks suffered {_raids}",
            $"- places by contest: {string.Join(", ", places.GroupBy(place => place.Contest).OrderBy(same => same.Key)
                .Select(same => $"{same.Key}: {string.Join(' ', same.Select(place => place.Rank))}"))}",
            $"- holy places held by the alliances: {world.Read((turn, _) => string.Join(", ", Alliances.All(turn)
                .Select(alliance => $"{alliance.Tag} {HolyPlaces.Of(turn, alliance.Id).Count}")))}",
            $"- neighbours whose city costs a march 10 to 70 %: {later.Select(visit => visit.Worthy).DefaultIfEmpty().Average():0}, at least "
                + $"{later.Select(visit => visit.Worthy).DefaultIfEmpty().Min()}",
            $"- days in a row with ten times as much of one resource as of another: {LongestGlut(later, [1, 1, 1, 1])}; by what they "
                + $"are worth: {LongestGlut(later, s_worth)}",
            $"- resources that are left, in days of income: {world.Ledger.DaysHeld}",
            $"- soldiers by rank: {world.Read(SoldiersByRank)}",
            "",
            $"{world.Ledger}",
            "");

        string Day(int hall) => Show(_hallDays.GetValueOrDefault(hall));
        // Time passed since the start, rounded, and not the diary's day number: 2.6 gives 3.
        string Show(double day) => day == 0 ? "later" : day.ToString("0", CultureInfo.InvariantCulture);
        // Cut to a whole number: 2 of 3 visits give 66 %.
        string Share(Func<Visit, bool> test) => $"{100 * later.Count(test) / Math.Max(1, later.Count)} %";
    }

    /// <summary>
    /// Counts soldiers at home and on marches, but not the wounded, whom NoteVisit includes.
    /// </summary>
    private static string SoldiersByRank(Turn turn, Player player) => string.Join(", ", turn.RowsOf<Troops>(player)
        .Select(row => new Amount(row.TroopId, row.Count)).Concat(Marches.Of(turn, player).SelectMany(march => march.Everybody))
        .GroupBy(kind => turn.Tables.Get<TroopDefine>(kind.Id).rank).OrderBy(same => same.Key)
        .Select(same => $"{same.Key}: {Short(same.Sum(kind => kind.Count))}"));

    /// <summary>For how long he has had ten times as much of one resource as of another, always of the same two.</summary>
    private static string LongestGlut(List<Visit> visits, int[] worth)
    {
        const int Much = 10;
        var (longest, last, days) = (0, 0, visits.GroupBy(visit => visit.Day).ToList());
        // Goes through all ordered pairs. A resource paired with itself never passes the test
        // below, so it needs no exception.
        foreach (var (more, less) in worth.Index().SelectMany(_ => worth.Index(), (more, less) => (more, less)))
        {
            var run = 0;
            foreach (var day in days)
            {
                // A day counts only if all its visits pass; one that doesn't ends the run. With
                // 3000 food and 100 gold the plain amounts pass, 3000 against 1000, but by worth
                // gold is 400 and the limit 4000. An empty stock is taken as 1.
                run = day.All(visit => Worth(visit, more) > Much * Math.Max(1, Worth(visit, less))) ? run + 1 : 0;
                (longest, last) = run > longest ? (run, day.Key) : (longest, last);
            }
        }

        return $"{longest}, until day {last}";

        static long Worth(Visit visit, (int Index, int Each) resource) => visit.Stock[resource.Index] * resource.Each;
    }

    /// <summary>
    /// Cuts and doesn't round: 9999 stays, 12345 becomes 12k and 12345678 becomes 12M.
    /// </summary>
    private static string Short(long number) => number switch
    {
        < 10_000 => $"{number}",
        < 10_000_000 => $"{number / 1000}k",
        _ => $"{number / 1_000_000}M",
    };

    private void NoteFight(BattleMail mail)
    {
        var own = world.Read((_, player) => (ulong)player.Id);
        // An army with this entity id is the city's own defence; the player's other armies are
        // marches.
        var city = world.Read((_, player) => (ulong)player.CastleEntityId);
        foreach (var report in mail.BattleReport)
        {
            foreach (var army in report.Entity1.Army.Where(army => army.PlayerId == own))
            {
                var (before, after) = (army.InitTroops.Sum(kind => kind.TroopUints), army.CurrentTroops.Sum(kind => kind.TroopUints));
                // Stands before the split below, so losses in the city and on marches both count.
                _lost += army.SeriousWoundTroops.Concat(army.DeadTroops).Sum(kind => kind.TroopUints);
                if (army.EntityId == city)
                {
                    // Counted twice because EndDay resets the first, while Sum reports the second
                    // for the whole game.
                    _attacks++;
                    _raids++;
                    continue;
                }

                _fought++;
                _won += report.Victor == BattleVictoryType.KBvtWin ? 1 : 0;
                // The share that fell: 1000 soldiers before and 800 after give 0.2.
                _fights.Add((army, 1 - (after / (double)Math.Max(1, before)), report.Victor == BattleVictoryType.KBvtWin));
            }
        }
    }

    /// <param name="Day">From 1 on.</param>
    /// <param name="Begun">Works of builders.</param>
    /// <param name="Won">Fights.</param>
    /// <param name="Stock">Food, wood, stone and gold at its end.</param>
    /// <param name="Prizes">Since the visit before, in hours of speed-ups.</param>
    /// <param name="Worthy">Neighbours whose city costs a march neither too little nor too much.</param>
    private sealed record Visit(int Day, int Begun, int Won, long[] Stock, double Prizes, int Worthy);
}
