/*
 * Leaves a populated world alone for a long time and checks what it finds on opening: overdue
 * events are carried out quickly and in full, and the world has moved on by itself. The first test
 * lets two players leave unfinished business and then has Books examine the file; the second
 * measures progress and talk before and after two days.
 */
using System.Diagnostics;

namespace Server.Tests;

public sealed class AbsenceTests : WorldTest
{
    [Fact]
    public async Task After_a_month_without_the_server_a_busy_world_opens_at_once_and_nothing_is_left_undone()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        BusyPlayer[] players = [new(1, DatabasePath), new(2, DatabasePath)];
        foreach (var (number, player) in players.Index())
        {
            player.Others = [players[1 - number]];
            player.Begin(Server.Port);
        }

        Array.ForEach(players, player => player.Play(Server.Port, acts: 60));
        // Guards the test: without work or marches under way there would be nothing to catch up
        // on.
        Assert.NotEqual(0, Count("works where not IsDone") + Count("marches"));
        Server.Dispose();
        Clock.Advance(30 * TimeSpan.SecondsPerDay);

        // The time covers the start and all that Ready waits for.
        var time = Stopwatch.StartNew();
        Restart();
        await Server.Ready;

        Assert.InRange(time.Elapsed.TotalSeconds, 0, 5);
        Assert.Equal((0, 0, 0), (Count($"due where Time <= {Clock.Seconds}"), Count("works where not IsDone"), Count("rallies")));
        Assert.Empty(Logged);
        using var books = new Books(DatabasePath, Tables);
        Assert.Empty(books.Contradictions());

        int Count(string rows) => Server.Run(turn => turn.Db.ExecuteScalar<int>($"select count(*) from {rows}"));
    }

    [Fact]
    public async Task While_the_game_is_closed_the_kingdom_nears_its_goal_and_the_neighbours_talk()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        Enter();
        var said = Lines();

        Restart(downSeconds: 2 * TimeSpan.SecondsPerDay);
        await Server.Ready;

        var (done, goal) = Server.Run(turn => (turn.Find<Milestone>(1)!.Value, turn.Find<Milestone>(1)!.RowIn(turn.Tables).require));
        // Two days bring at least half of the goal but never complete it without the player.
        Assert.InRange(done, goal / 2, goal - 1);
        Assert.Equal(said + 3, Lines());

        int Lines() => Server.Run(turn => turn.Db.ExecuteScalar<int>("select count(*) from chat_lines where Channel = '1:0'"));
    }
}
