using SQLite;

namespace Server;

/// <summary>What a barbarian, a fort or a mine has beside its entity.</summary>
[Table("wilds")]
internal sealed class Wild
{
    /// <summary>The entity's.</summary>
    [PrimaryKey]
    public long Id { get; set; }

    public long CreateTime { get; set; }

    /// <summary>When it goes by itself. It is put off while somebody is busy with it.</summary>
    [Indexed]
    public long EndTime { get; set; }

    /// <summary>Where it appeared; a barbarian patrols around it.</summary>
    public long HomeX { get; set; }

    public long HomeY { get; set; }

    public long NextPatrol { get; set; }

    /// <summary>What a mine still holds.</summary>
    public long Amount { get; set; }

    [Ignore]
    public MapPoint Home
    {
        get => new(HomeX, HomeY);
        set => (HomeX, HomeY) = value;
    }

    public static Wild Of(Turn turn, Entity entity) => turn.Db.Get<Wild>(entity.Id);
}
