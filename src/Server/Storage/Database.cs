using System.Reflection;
using SQLite;

namespace Server;

/// <summary>Opens the world's file. Every class with a <see cref="TableAttribute"/> is a table; new tables and columns are added.</summary>
internal static class Database
{
    public static SQLiteConnection Open(string path, long now)
    {
        if (path != ServerOptions.InMemory)
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

        var db = new SQLiteConnection(path);
        try
        {
            db.EnableWriteAheadLogging();
            db.RunInTransaction(() => Complete(db, now));
            return db;
        }
        catch
        {
            db.Dispose();
            throw;
        }
    }

    private static void Complete(SQLiteConnection db, long now)
    {
        foreach (var type in typeof(Database).Assembly.GetTypes().Where(type => type.IsDefined(typeof(TableAttribute))))
            db.CreateTable(type);
        if (db.Find<Kingdom>(Kingdom.Only) == null)
            db.Insert(new Kingdom { StartTime = now });
    }
}
