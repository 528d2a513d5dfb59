using System.Reflection;
using SQLite;

namespace Server;

/// <summary>Opens the world's file. Every class with a <see cref="TableAttribute"/> is a table; new tables and columns are added.</summary>
internal static class Database
{
    /// <exception cref="IOException">The file is there but empty: it has lost a world, and a new one would hide that.</exception>
    public static SQLiteConnection Open(ServerOptions options)
    {
        var path = options.DatabasePath;
        if (path != ServerOptions.InMemory && new FileInfo(path) is { Exists: true, Length: 0 })
            throw new IOException("The file is empty.");
        if (path != ServerOptions.InMemory)
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

        var db = new SQLiteConnection(path);
        try
        {
            db.EnableWriteAheadLogging();
            db.RunInTransaction(() => Complete(db, options));
            return db;
        }
        catch
        {
            db.Dispose();
            throw;
        }
    }

    /// <summary>Inserts a new row, updates a known one, or deletes one that has become empty.</summary>
    public static void Store(this SQLiteConnection db, PlayerRow row, bool isEmpty = false) =>
        _ = isEmpty ? db.Delete(row) : row.Id == 0 ? db.Insert(row) : db.Update(row);

    private static void Complete(SQLiteConnection db, ServerOptions options)
    {
        var upgrade = new Upgrade(db);
        foreach (var type in typeof(Database).Assembly.GetTypes().Where(type => type.IsDefined(typeof(TableAttribute))))
            upgrade.CreateTable(type);
        upgrade.Finish();
        if (db.Find<Kingdom>(Kingdom.Only) == null)
            db.Insert(new Kingdom { StartTime = options.Clock.GetUtcNow().ToUnixTimeSeconds(), Seed = options.Seed
                ?? Random.Shared.Next() });
    }
}
