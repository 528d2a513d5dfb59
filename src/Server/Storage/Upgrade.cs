using SQLite;

namespace Server;

/// <summary>Converts a world file of an older layout, where adding tables and columns is not enough.</summary>
internal sealed class Upgrade(SQLiteConnection db)
{
    private const int Layout = 1;

    private readonly int _found = db.GetTableInfo("kingdom").Count == 0 ? Layout : db.ExecuteScalar<int>("pragma user_version");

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

    public void Finish()
    {
        if (_found > Layout)
            throw new IOException("It was written by a newer version of the game.");

        if (_found < 1)
        {
            db.Execute(
                "insert into entities (Id, Type, Level, OwnerId, X, Y, MinX, MinY, MaxX, MaxY) " +
                "select CastleEntityId, ?, 1, Id, CastleX, CastleY, CastleX, CastleY, CastleX, CastleY from players",
                EntityType.KEntityTypeCastle);
            db.Execute("insert into due (Time, Kind, Subject, IsSetAside) select EndTime, ?, Id, 0 from statuses", Statuses.EndEvent);
        }

        db.Execute($"pragma user_version = {Layout}");
    }
}
