using SQLite;

namespace Server;

/// <summary>The one row that describes the world as a whole.</summary>
[Table("kingdom")]
internal sealed class Kingdom
{
    public const int Only = 1;

    [PrimaryKey]
    public int Id { get; set; } = Only;

    public long StartTime { get; set; }

    /// <summary>The ids below the first belong to the fixed places of the map.</summary>
    public long NextEntityId { get; set; } = 100000;

    public static long TakeEntityId(SQLiteConnection db)
    {
        var kingdom = db.Get<Kingdom>(Only);
        var id = kingdom.NextEntityId++;
        db.Update(kingdom);
        return id;
    }
}
