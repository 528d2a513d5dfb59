namespace Server.Tests;

/// <summary>
/// Kills the server of a busy world at random moments, and goes through its books each time. <c>KILLS=200 ./test Server Kill</c> does
/// it 200 times.
/// </summary>
public sealed class KillTests : IDisposable
{
    private const int Players = 6, MostReplies = 400;

    private static readonly int s_kills = int.Parse(Environment.GetEnvironmentVariable("KILLS") ?? "2");

    private readonly string _folder = Directory.CreateTempSubdirectory("kill-test-").FullName;
    private readonly TableSet _tables = new(ContentFolder.Find());

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whenever_the_server_is_killed_nothing_is_lost_and_nothing_happens_twice()
    {
        var (random, replies) = (new Random(), 0);
        var players = Enumerable.Range(1, Players).Select(account => new BusyPlayer((ulong)account)).ToList();
        players.ForEach(player => player.Others = [.. players.Except([player])]);
        using (var server = new ServerProcess(_folder))
            players.ForEach(player => player.Begin(server.Port));

        var before = "";
        using (var books = OpenBooks())
        {
            books.Begin();
            before = Balance(books);
        }

        for (var kill = 1; kill <= s_kills; kill++)
        {
            Task[] lives;
            using (var server = new ServerProcess(_folder))
            {
                lives = [.. players.Select(player => Task.Factory.StartNew(() => player.Play(server.Port), TaskCreationOptions.LongRunning))];
                var end = replies + random.Next(MostReplies);
                while ((replies = players.Sum(player => player.Replies)) < end && !lives.Any(life => life.IsCompleted))
                    await Task.Delay(1);
                server.Kill();
                Assert.DoesNotContain(server.Complaints, line => line.Length > 0);
            }

            await Task.WhenAll(lives);
            using var books = OpenBooks();
            var faults = string.Join('\n', books.Contradictions().Concat(players.SelectMany(books.Forgotten)));
            Assert.True(faults.Length == 0, $"After {kill} kills:\n{faults}");
            Assert.Equal(before, Balance(books));
        }

        Assert.All(players, player => Assert.NotEqual(0, player.Replies));

        Books OpenBooks() => new(Path.Combine(_folder, ServerOptions.DatabaseName), _tables);

        string Balance(Books books) => string.Join('\n', players.Select(player =>
            $"{player.Id}: {books.Soldiers(player.Id)} soldiers, {books.Gems(player.Id)} gems")
            .Append($"{books.Resources(players.Select(player => player.Id))} of stone and gold"));
    }
}
