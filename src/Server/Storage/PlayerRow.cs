using SQLite;

namespace Server;

/// <summary>A row of which a player has any number. <see cref="Turn.RowsOf{T}"/> reads them in the order in which they were made.</summary>
internal abstract class PlayerRow
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed]
    public long PlayerId { get; set; }
}
