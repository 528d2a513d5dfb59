/*
 * Plays one long game for each chosen habit, up to three in parallel, and prints rows as they come
 * and a summary for each. A LongGame owns a world, and its helpers and diary all work on that one.
 * Play goes through days and visits and lets the clock run in between; Visit spends the minutes in
 * rounds of city work, fights and mail. The diary is told of each visit and then of the end of the
 * day, in that order.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>
/// A sensible player plays the real server for months, in some minutes: as one who looks in three times a day, as one who plays each evening,
/// and as one who has five minutes a day. Options: <c>--days N</c>, <c>--seed N</c>, <c>--habit visits|evening|glance</c>, and
/// <c>--scholar</c>, who spends all speed-ups on research.
/// </summary>
internal sealed class MonthsBenchmark : IBenchmark
{
    /// <summary>
    /// Hours have to ascend: Play takes the first as the start of the game and the last as the end
    /// of the day's visits.
    /// </summary>
    private static readonly Habit[] s_habits = [new("visits", [8, 14, 21], 10), new("evening", [19], 120), new("glance", [20], 5)];

    public string Name => "months";

    public void Run(string[] options)
    {
        var (days, seed) = (int.Parse(Option("--days") ?? "90"), int.Parse(Option("--seed") ?? "1"));
        // Without a habit all are played; a name that matches none leaves only the table's head.
        var (habit, isScholar) = (Option("--habit"), options.Contains("--scholar"));
        Console.WriteLine(Diary.Head);
        s_habits.Where(each => habit == null || each.Name == habit).AsParallel().WithDegreeOfParallelism(3).ForAll(each =>
        {
            var watch = Stopwatch.StartNew();
            using var game = new LongGame(each, seed, isScholar);
            // Sum still reads the world, so it has to be called before the game is disposed of.
            var sum = game.Play(days).Sum();
            Console.WriteLine($"\n{each.Name}, seed {seed}, played in {watch.Elapsed.TotalSeconds:0} s:\n\n{sum}");
        });

        // The value is the argument after the name, so a name must not come last.
        string? Option(string name) => Array.IndexOf(options, name) is >= 0 and var index ? options[index + 1] : null;
    }
}

/// <summary>When somebody plays, each day.</summary>
/// <param name="Name">On the command line.</param>
/// <param name="Hours">Of the day, in UTC.</param>
/// <param name="Minutes">For each visit.</param>
internal sealed record Habit(string Name, int[] Hours, int Minutes);

/// <summary>One person's months in a world of his own.</summary>
internal sealed class LongGame : IDisposable
{
    private const uint Camp = 101;
    /// <summary>
    /// All in seconds of game time but the last, which is in minutes.
    /// </summary>
    private const int Step = 20, LongStep = 60, RoundSeconds = 240, LastSeconds = 120, FirstMinutes = 45;

    private readonly DateTime _begin;
    private readonly Habit _habit;
    private readonly SwiftWorld _world;
    private readonly Diary _diary;
    private readonly Satchel _satchel;
    private readonly Steward _steward;
    private readonly Captain _captain;
    private readonly Clerk _clerk;

    public LongGame(Habit habit, int seed, bool isScholar)
    {
        _habit = habit;
        // Starts at the habit's first hour, so the first visit of day 1 needs no waiting; Play
        // recognises it by this equality.
        _begin = new DateTime(2026, 3, 2, habit.Hours[0], 0, 0);
        _world = new SwiftWorld(seed, Camp, _begin);
        _diary = new Diary(_world, habit.Name);
        _satchel = new Satchel(_world) { IsScholars = isScholar };
        _steward = new Steward(_world, _satchel);
        _captain = new Captain(_world, _diary);
        _clerk = new Clerk(_world, _satchel, _diary);
    }

    public Diary Play(int days)
    {
        _clerk.SkipGuide();
        for (var day = 1; day <= days; day++)
        {
            foreach (var hour in _habit.Hours)
            {
                var start = _begin.Date.AddDays(day - 1).AddHours(hour);
                var isFirst = start == _begin;
                if (!isFirst)
                {
                    // The player must be gone while the time between visits passes, and back
                    // before the next one.
                    _world.Leave();
                    _diary.Pass((long)(start - Now).TotalSeconds);
                    _world.Enter();
                }

                // The first visit lasts at least 45 minutes, so a habit of 5 gets 45 and one of
                // 120 keeps its own.
                var minutes = isFirst ? Math.Max(FirstMinutes, _habit.Minutes) : _habit.Minutes;
                // After the day's last visit comes tomorrow's first. From 21 to 8 o'clock that is
                // 32 - 21 = 11 hours, and less a visit of 10 minutes the absence is 39000 seconds.
                var next = hour == _habit.Hours[^1] ? 24 + _habit.Hours[0] : _habit.Hours.First(later => later > hour);
                Visit(day, minutes, ((next - hour) * 3600) - (minutes * 60));
            }

            _diary.EndDay(day);
        }

        return _diary;
    }

    public void Dispose() => _world.Dispose();

    private DateTime Now => _world.Read((turn, _) => DateTimeOffset.FromUnixTimeSeconds(turn.Now).UtcDateTime);

    private void Visit(int day, int minutes, long absence)
    {
        var begun = _steward.Begun;
        _captain.Recall();
        _clerk.Greet();
        // With 0 the first pass through the loop begins with a round of city work; the next
        // follows after 240 seconds of game time.
        var (left, toRound) = (minutes * 60, 0);
        while (left > 0)
        {
            if (toRound <= 0)
            {
                _clerk.Work();
                _steward.Manage(_steward.Begun > begun, left, absence);
                _captain.Explore();
                toRound = RoundSeconds;
            }

            _clerk.ReadMail();
            // No fight is begun in the last 120 seconds, when gathering takes its place.
            var isFighting = left > LastSeconds && _captain.Fight();
            if (left <= LastSeconds)
                _captain.Gather();

            // Short steps while there is fighting, so that mail is read and the next fight tried
            // soon. Otherwise a step never goes past the end of the visit.
            var step = isFighting ? Step : Math.Min(left, LongStep);
            _diary.Pass(step);
            left -= step;
            toRound -= step;
        }

        _clerk.Work();
        // With no presence left, the steward plans for the absence alone.
        _steward.Manage(_steward.Begun > begun, 0, absence);
        _captain.Gather();
        _diary.NoteVisit(day, (Now - _begin).TotalDays, _steward.Begun - begun);
    }
}
