using SQLite;

namespace Server;

/// <summary>A row that several rules change in one turn, and therefore get from <see cref="Turn.Find{T}"/>.</summary>
internal abstract class KeyedRow
{
    [PrimaryKey]
    public long Id { get; set; }
}
