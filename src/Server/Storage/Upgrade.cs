using SQLite;

namespace Server;

/// <summary>Converts a world file of an older layout, where adding tables and columns is not enough.</summary>
internal sealed class Upgrade(SQLiteConnection db)
{
    private const int Layout = 3;

    private readonly int _found = Recognise(db);

    /// <summary>A key cannot be added to a table, so one that lacks its key is made anew and its rows are copied.</summary>
    public void CreateTable(Type type)
    {
        var map = db.GetMapping(type);
        var columns = db.GetTableInfo(map.TableName).ConvertAll(column => column.Name);
        if (columns.Count == 0 || columns.Contains(map.PK.Name))
        {
            db.CreateTable(type);
            return;
        }

        var names = string.Join(", ", columns);
        db.Execute($"create temp table former as select * from {map.TableName}");
        db.DropTable(map);
        db.CreateTable(type);
        db.Execute($"insert into {map.TableName} ({names}) select {names} from former");
        db.Execute("drop table former");
    }

    public void Finish(TableSet tables)
    {
        if (_found < 1)
        {
            db.Execute(
                "insert into entities (Id, Type, Level, OwnerId, X, Y, MinX, MinY, MaxX, MaxY) " +
                "select CastleEntityId, ?, 1, Id, CastleX, CastleY, CastleX, CastleY, CastleX, CastleY from players",
                EntityType.KEntityTypeCastle);
            db.Execute("insert into due (Time, Kind, Subject, IsSetAside) select EndTime, ?, Id, 0 from statuses", Statuses.EndEvent);
        }

        if (_found < 2)
        {
            db.Execute(
                "insert into alliance_shares (Board, PlayerId, AllianceId, Points) "
                + "select Board + 2, Owner, AllianceId, Score from scores join players on players.Id = Owner "
                + "where Board >= ? and Board % 10 = 0 and AllianceId <> 0 "
                + "union all select ActivityId * 10 + 2, PlayerId, AllianceId, Score from activity_parts join players on players.Id = PlayerId "
                + "where Score > 0 and AllianceId <> 0",
                Milestone.FirstBoard);
            db.Execute("delete from chat_lines where Channel like '2:%' and cast(substr(Channel, 3) as integer) not in (select Id from alliances)");
            db.Execute("delete from chat_seats where Type = 2 and TargetId not in (select Id from alliances)");
            db.Execute("update activity_runs set RivalsUntil = coalesce((select max(Time) from scores), Begin)");
        }

        // These come by the player's own time.
        if (_found < 3)
        {
            db.Execute("delete from due where Kind in ('raiders', 'allies rally', 'rival alliance')");

            // A promotion counts when it is collected; those that are under way have counted already.
            foreach (var work in db.Table<Work>().Where(work => work.Kind == WorkKind.Training))
            {
                db.Execute("update players set PowerToRegain = ifnull(PowerToRegain, 0) + ? where Id = ?",
                    Training.RiseOf(tables, work), work.PlayerId);
            }
        }

        db.Execute($"pragma user_version = {Layout}");
    }

    /// <summary>Refuses what it cannot convert before anything is written.</summary>
    private static int Recognise(SQLiteConnection db)
    {
        if (DamageOf(db) is { } damage)
            throw new InvalidDataException($"It is damaged ({damage}).");
        if (db.ExecuteScalar<int>("select count(*) from sqlite_master") == 0)
            return Layout;
        if (db.GetTableInfo("kingdom").Count == 0)
            throw new InvalidDataException("It holds something else.");

        var found = db.ExecuteScalar<int>("pragma user_version");
        return found <= Layout ? found : throw new NotSupportedException("It was written by a newer version of the game.");
    }

    /// <summary>Null for a sound file. One whose list of tables is hit cannot even be checked.</summary>
    private static string? DamageOf(SQLiteConnection db)
    {
        try
        {
            return db.ExecuteScalar<string>("pragma quick_check(1)") is not "ok" and var damage ? damage.Split('\n')[^1] : null;
        }
        catch (SQLiteException error) when (error.Result == SQLite3.Result.Corrupt)
        {
            return error.Message;
        }
    }
}
