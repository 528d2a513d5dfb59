using SQLite;
using SQLitePCL;
using static SQLite.SQLite3.Result;

namespace Server;

/// <summary>
/// Writes to the world's file, each turn wholly or not at all. While the file cannot be written every change is refused, and the players
/// are told when that begins and when it is over.
/// </summary>
internal sealed class Saving(World world)
{
    private const int FailedText = 3400051, WorksText = 3400052;

    /// <summary>A full disk takes a small change now and then, so the trouble is over only with some room.</summary>
    private const long RoomToGoOn = 4 << 20;

    private static readonly TimeSpan s_trial = TimeSpan.FromSeconds(5);

    private long? _failedAt;

    private SQLiteConnection Db => world.Db;

    /// <summary>Whether it is the file that has failed, and not a rule.</summary>
    public static bool IsFailure(Exception error) =>
        error is SQLiteException { Result: Full or IOError or Busy or Locked or ReadOnly or CannotOpen or AccessDenied or Perm };

    /// <exception cref="Refusal">The file cannot be written, so nothing has happened.</exception>
    public void Commit(Action write)
    {
        if (FailureOf(write) is { } failure)
            throw new Refusal(ErrorCode.KEcgeneralDbStopService, failure);
    }

    /// <returns>False if the file cannot be written; then nothing has happened.</returns>
    public bool TryCommit(Action write) => FailureOf(write) == null;

    /// <summary>Finds out that the trouble is over while nobody does anything.</summary>
    public void TryAgain()
    {
        if (_failedAt != null)
            TryCommit(world.Time.Store);
    }

    private Exception? FailureOf(Action write)
    {
        try
        {
            Db.BeginTransaction();
            var before = raw.sqlite3_total_changes(Db.Handle);
            write();
            var hasChanged = raw.sqlite3_total_changes(Db.Handle) != before;
            if (hasChanged)
                world.Time.Store();

            // Unlike a savepoint's release, this rolls back if it fails. Otherwise all later turns would join the one that is still open.
            Db.Commit();
            if (hasChanged)
                NoteSuccess();
            return null;
        }
        catch (Exception error)
        {
            Undo();
            if (!IsFailure(error))
                throw;

            NoteFailure(error);
            return error;
        }
    }

    private void Undo()
    {
        try
        {
            Db.Rollback();
        }
        catch (SQLiteException)
        {
            // A full disk can have undone it already.
        }
    }

    private bool HasRoom()
    {
        try
        {
            return world.Options.DatabasePath == ServerOptions.InMemory
                || new DriveInfo(Path.GetFullPath(world.Options.DatabasePath)).AvailableFreeSpace > RoomToGoOn;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // A folder of the network need not tell.
            return true;
        }
    }

    private void NoteFailure(Exception error)
    {
        if (_failedAt == null)
        {
            world.Log($"The world cannot be saved: {error.Message}");
            world.Announce(FailedText);
        }

        _failedAt = world.Options.Clock.GetTimestamp();
    }

    private void NoteSuccess()
    {
        if (_failedAt is not { } time || world.Options.Clock.GetElapsedTime(time) < s_trial || !HasRoom())
            return;

        _failedAt = null;
        world.Log("The world is saved again.");
        world.Announce(WorksText);
    }
}
