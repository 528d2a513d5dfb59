namespace Client;

/// <summary>What the border lines need to know of the object that holds a cell. Place and size are in cells.</summary>
public interface IDomainItemOwner
{
    long object_id { get; }

    long alliance_id { get; }

    Color color { get; }

    long createTime { get; }

    int territory_pos_x { get; }

    int territory_pos_y { get; }

    int territorySize { get; }
}
