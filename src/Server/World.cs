using System.Net;
using SQLite;

namespace Server;

/// <summary>What every request works on: the database, the tables, the clock and who is connected. World thread only.</summary>
internal sealed class World(ServerOptions options, IPEndPoint address, IReadOnlyList<Link> links) : IDisposable
{
    public TableSet Tables { get; } = new(options.Content);

    public PlayerNames Names { get; } = new(options.Content);

    public SQLiteConnection Db { get; } = Database.Open(options.DatabasePath, options.Clock.GetUtcNow().ToUnixTimeSeconds());

    public TimeProvider Clock => options.Clock;

    /// <summary>Where the login sends a client for the game itself.</summary>
    public IPEndPoint Address => address;

    public IEnumerable<Link> LinksOf(long playerId) => links.Where(link => link.PlayerId == playerId);

    public void Dispose() => Db.Dispose();
}
