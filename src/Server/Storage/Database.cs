using System.Reflection;
using SQLite;

namespace Server;

/// <summary>Opens the world's file. Every class with a <see cref="TableAttribute"/> is a table; new tables and columns are added.</summary>
internal static class Database
{
    /// <exception cref="InvalidDataException">
    /// The file holds no world that can be played, and is left as it is. One that is empty, or missing while there is a copy, is refused
    /// too: a new world would hide that one is lost.
    /// </exception>
    public static SQLiteConnection Open(ServerOptions options, TableSet tables)
    {
        var path = options.DatabasePath;
        if (path != ServerOptions.InMemory && new FileInfo(path) is { Exists: true, Length: 0 })
            throw new InvalidDataException("The file is empty.");
        if (path != ServerOptions.InMemory && !File.Exists(path))
        {
            if (options.CopyFolder is { } folder && File.Exists(Path.Combine(folder, ServerOptions.DatabaseName)))
                throw new InvalidDataException("The file is missing.");
            Begin(Path.GetFullPath(path));
        }

        // Only the world's thread uses it, and SQLite's locks would be a tenth of its work.
        var db = new SQLiteConnection(path, SQLiteOpenFlags.ReadWrite | SQLiteOpenFlags.Create | SQLiteOpenFlags.NoMutex);
        try
        {
            var upgrade = new Upgrade(db);
            db.EnableWriteAheadLogging();
            db.RunInTransaction(() => Complete(db, upgrade, options, tables));
            return db;
        }
        catch
        {
            db.Dispose();
            throw;
        }
    }

    /// <summary>Writes the world into <see cref="ServerOptions.CopyFolder"/>. A copy that fails leaves the last one.</summary>
    public static void Copy(SQLiteConnection db, ServerOptions options)
    {
        if (options.CopyFolder is not { } folder)
            return;

        try
        {
            var copy = Path.Combine(Directory.CreateDirectory(folder).FullName, ServerOptions.DatabaseName);
            var draft = copy + ".new";
            File.Delete(draft);
            try
            {
                // The latest changes lie in a file beside the world's, whose room the copy may need.
                db.ExecuteScalar<int>("pragma wal_checkpoint(truncate)");
                db.Execute("vacuum into ?", draft);
                File.Move(draft, copy, overwrite: true);
            }
            finally
            {
                // On a full disk it would take the last room, and an empty folder looks like a copy.
                File.Delete(draft);
                File.Delete(draft + "-journal");
                if (!Directory.EnumerateFileSystemEntries(folder).Any())
                    Directory.Delete(folder);
            }
        }
        catch (Exception error) when (error is SQLiteException or IOException or UnauthorizedAccessException)
        {
            options.Log($"The world cannot be copied: {error.Message}");
        }
    }

    /// <summary>The file gets its name when it is no longer empty, so that a start that is cut short here can be repeated.</summary>
    private static void Begin(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var draft = path + ".new";
        File.Delete(draft);
        using (var db = new SQLiteConnection(draft))
            db.EnableWriteAheadLogging();

        // What a crash has left of a world that was then taken away would be taken for this one's latest changes.
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");

        for (var tries = 1; File.Exists(draft); tries++)
        {
            try
            {
                File.Move(draft, path);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && OperatingSystem.IsWindows() && tries < 20)
            {
                // A virus scanner holds what has just been written, for a moment.
                Thread.Sleep(50);
            }
        }
    }

    private static void Complete(SQLiteConnection db, Upgrade upgrade, ServerOptions options, TableSet tables)
    {
        foreach (var type in typeof(Database).Assembly.GetTypes().Where(type => type.IsDefined(typeof(TableAttribute))))
            upgrade.CreateTable(type);
        upgrade.Finish(tables);
        if (db.Find<Kingdom>(Kingdom.Only) == null)
            db.Insert(new Kingdom { StartTime = options.Clock.GetUtcNow().ToUnixTimeSeconds(), Seed = options.Seed
                ?? Random.Shared.Next() });
    }
}
