/*
 * Runs the server as a separate process over one data folder, lets six players play against it,
 * ends it, and then reads the world's file directly. Each life lies between two openings of the
 * books: the balance taken before the server starts must equal the one taken after it has ended.
 * Players and their reply counts outlive every server, so what a player was told in one life can
 * be held against the file later.
 */
namespace Server.Tests;

/// <summary>
/// Plays a busy world of war and goes through its books each time that the server has been killed or has stopped. Between and during its
/// lives it is left alone for days, and its file cannot be written. <c>KILLS=200 SEED=3 ./test Server Kill</c> does it 200 times.
/// </summary>
public sealed class KillTests : IDisposable
{
    private const int Players = 6, MostReplies = 1000;
    private const long LongestRest = 2 * TimeSpan.SecondsPerDay;

    private static readonly int s_kills = int.Parse(Environment.GetEnvironmentVariable("KILLS") ?? "3");
    private static readonly int s_seed = int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1");

    private readonly string _folder = Directory.CreateTempSubdirectory("kill-test-").FullName;
    private readonly TableSet _tables = new(ContentFolder.Find());
    private readonly Random _random = new(s_seed);
    private readonly List<BusyPlayer> _players;

    public KillTests() =>
        _players = [.. Enumerable.Range(1, Players).Select(account => new BusyPlayer((ulong)account, WorldPath, s_seed))];

    private string Data => Path.Combine(_folder, "data");

    private string WorldPath => Path.Combine(Data, ServerOptions.DatabaseName);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whatever_happens_to_the_server_nothing_is_lost_and_nothing_happens_twice()
    {
        // The players are built together, so each can learn of the others only now, before it
        // begins.
        _players.ForEach(player => player.Others = [.. _players.Except([player])]);
        using (var server = new ServerProcess(Data))
            _players.ForEach(player => player.Begin(server.Port));

        using (var books = OpenBooks())
            books.Begin();

        for (var life = 1; life <= s_kills; life++)
        {
            var before = "";
            using (var books = OpenBooks())
            {
                // Supplies come before the balance, since what they add must already be part of
                // it.
                books.Supply();
                before = books.Balance(_players);
                if (_random.Next(3) == 0)
                    books.Rest(_random.NextInt64(LongestRest));
            }

            await Live();
            using (var books = OpenBooks())
            {
                var faults = string.Join('\n', books.Contradictions().Concat(_players.SelectMany(books.Forgotten)));
                Assert.True(faults.Length == 0, $"In life {life}:\n{faults}");
                Assert.Equal(before, books.Balance(_players));
            }
        }

        // Without this, a player who never got an answer would pass unnoticed.
        Assert.All(_players, player => Assert.NotEqual(0, player.Replies));
    }

    private async Task Live()
    {
        using var server = new ServerProcess(Data);
        Task[] lives =
            [.. _players.Select(player => Task.Factory.StartNew(() => player.Play(server.Port), TaskCreationOptions.LongRunning))];
        await PlayOn();
        // The lock needs everybody inside. It is held for 0 to 499 ms at a time while play goes
        // on.
        if (_random.Next(3) == 0 && _players.TrueForAll(player => player.HasEntered))
        {
            using var books = OpenBooks();
            books.Lock(TimeSpan.FromMilliseconds(_random.Next(500)));
            await PlayOn();
        }

        if (_random.Next(3) == 0)
            server.Stop();
        else
            server.Kill();

        // The end of the error stream is queued as an empty string, so empty lines pass.
        Assert.DoesNotContain(server.Complaints, line => line.Length > 0 && !line.Contains(" The world ", StringComparison.Ordinal));
        await Task.WhenAll(lives);

        async Task PlayOn()
        {
            // With 2,400 replies so far and a draw of 350, play goes on to 2,750. A player whose
            // task has ended cuts the wait short.
            var end = _players.Sum(player => player.Replies) + _random.Next(MostReplies);
            while (_players.Sum(player => player.Replies) < end && !lives.Any(life => life.IsCompleted))
                await Task.Delay(1);
        }
    }

    private Books OpenBooks() => new(WorldPath, _tables);
}
