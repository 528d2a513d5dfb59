/*
 * Lets one randomly chosen player at a time send an order to a server that the test itself starts
 * and stops. Every 50 orders the books are searched for contradictions and their balance is
 * compared with the previous one. Every 500 orders the server rests and the players get supplies,
 * which changes the balance, so the comparison starts afresh from an empty string.
 */
namespace Server.Tests;

/// <summary>
/// Six players make war on each other, one order after another, so that a seed repeats a fault. The books are gone through all the time.
/// <c>ORDERS=20000 SEED=3 ./test Server WorldWar</c> does it for weeks of the world's time.
/// </summary>
public sealed class WorldWarTests : WorldTest
{
    private const int OrdersBetweenChecks = 50, OrdersBetweenRests = 500;

    private static readonly int s_orders = int.Parse(Environment.GetEnvironmentVariable("ORDERS") ?? "400");
    private static readonly int s_seed = int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1");

    private readonly Random _random = new(s_seed);
    private readonly List<BusyPlayer> _players;
    /// <summary>
    /// Those who are connected now. Adding a player succeeds only if he was not, and that decides
    /// whether he has to enter first.
    /// </summary>
    private readonly HashSet<BusyPlayer> _playing = [];

    public WorldWarTests() =>
        _players = [.. Enumerable.Range(1, 6).Select(account => new BusyPlayer((ulong)account, DatabasePath, s_seed))];

    [Fact]
    public void However_they_attack_join_leave_and_move_no_soldier_is_lost_and_nobody_gets_stuck()
    {
        Options = Options with { IsPopulated = true, Seed = s_seed };
        Restart();
        _players.ForEach(player => player.Others = [.. _players.Except([player])]);
        _players.ForEach(player => player.Begin(Server.Port));
        // The books begin while no server is running on the file.
        Server.Dispose();
        using (var books = new Books(DatabasePath, Tables))
            books.Begin();
        Restart();

        var before = "";
        for (var order = 0; order < s_orders; order++)
        {
            var player = _players[_random.Next(_players.Count)];
            if (_playing.Add(player))
                player.Enter(Server.Port);

            if (order % OrdersBetweenChecks == 0)
                before = Check(order, before);
            // True at orders 499, 999 and so on. The last stretch is checked before the supplies
            // blur it.
            if (order % OrdersBetweenRests == OrdersBetweenRests - 1)
            {
                Check(order, before);
                Rest();
                before = "";
                continue;
            }

            if (_random.Next(100) == 0)
                player.Gather();
            // Read before the order, so that the place can be compared. The check fails only if
            // the order was a move, the city was already in battle, and it now stands elsewhere.
            var city = CityOf(player);
            var isMove = player.MakeWar() is MsgCL2GSMoveCastleRequest;
            Assert.True(!isMove || city.BattleId == 0 || CityOf(player).Place == city.Place,
                $"At order {order} the city of player {player.Id} left a fight.");
            Server.SkipTime(_random.Next(200) == 0 ? _random.Next(3600) : _random.Next(3));
            if (_random.Next(300) == 0 && _playing.Remove(player))
                player.Leave();
        }
    }

    private Entity CityOf(BusyPlayer player) => Server.Run(turn => Castles.Of(turn, turn.PlayerOf(player.Id)));

    /// <summary>The server stands still for up to a day, and the players get new soldiers.</summary>
    private void Rest()
    {
        // Everybody leaves before the server goes, and the emptied set makes each enter again when
        // next drawn.
        _playing.ToList().ForEach(player => player.Leave());
        _playing.Clear();
        Server.Dispose();
        using (var books = new Books(DatabasePath, Tables))
            books.Supply();
        Restart(_random.NextInt64(TimeSpan.SecondsPerDay));
    }

    private string Check(int order, string before)
    {
        Server.Run(turn => 0);
        using var books = new Books(DatabasePath, Tables);
        Assert.True(Logged.IsEmpty, $"At order {order}: {string.Join('\n', Logged)}");
        var faults = string.Join('\n', books.Contradictions());
        Assert.True(faults.Length == 0, $"At order {order}:\n{faults}");
        var now = books.Balance(_players);
        // An empty string stands for no earlier balance.
        Assert.True(before == now || before == "", $"At order {order}:\n{before}\n{now}");
        return now;
    }
}
