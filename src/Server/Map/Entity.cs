using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>Anything on the map. What moves is stored as its path and start time. A feature keeps the rest in a table of its own.</summary>
[Table("entities")]
internal sealed class Entity : KeyedRow
{
    [Indexed]
    public EntityType Type { get; set; }

    public int ConfigId { get; set; }

    public int Level { get; set; }

    /// <summary>The player whose city, march, scout or transport it is.</summary>
    [Indexed]
    public long OwnerId { get; set; }

    /// <summary>Where it stands, or where its path begins.</summary>
    public long X { get; set; }

    public long Y { get; set; }

    /// <summary>A <see cref="PathData"/>; null while it stands.</summary>
    public byte[]? Path { get; set; }

    /// <summary>In milliseconds: a client times a path from the moment at which it hears of it.</summary>
    public long SetOutAt { get; set; }

    /// <summary>In thousandths of a client unit a second.</summary>
    public long Speed { get; set; }

    /// <summary>What it is under way for, which decides what happens on arrival.</summary>
    public MarchCommandTarget Errand { get; set; }

    [Indexed]
    public long TargetId { get; set; }

    /// <summary>The battle in which it stands; 0 for none.</summary>
    public long BattleId { get; set; }

    /// <summary>The box around its place or its whole path, by which views find it.</summary>
    [Indexed]
    public long MinX { get; set; }

    public long MinY { get; set; }

    public long MaxX { get; set; }

    public long MaxY { get; set; }

    [Ignore]
    public MapPoint Place
    {
        get => new(X, Y);
        set => (X, Y) = value;
    }

    /// <summary>Its path; only its place while it stands.</summary>
    [Ignore]
    public MapPoint[] Points
    {
        get => Path == null ? [Place] : [.. PathData.Parser.ParseFrom(Path).CurKingdomPath.Select(point => new MapPoint(point.X, point.Y))];
        set => (Place, Path) =
            (value[0], value.Length < 2 ? null : new PathData { CurKingdomPath = { value.Select(Entities.ToWire) } }.ToByteArray());
    }

    /// <summary>The first whole second at which it has reached the end of its path.</summary>
    public long ArrivalTime => (long)Math.Ceiling((SetOutAt / 1000d) + (Paths.Length(Points) / Speed));

    public MapPoint PlaceAt(Turn turn) => Path == null ? Place : RestOfPath(turn)[0];

    /// <summary>Where it is now, and the points that it has still to pass.</summary>
    public MapPoint[] RestOfPath(Turn turn) => Paths.Rest(Points, Speed * (turn.NowMilliseconds - SetOutAt) / 1000d);
}
