namespace Client;

/// <summary>The style of a border line.</summary>
public enum TerritoryType
{
    None,
    Active,
    Disable,
    Inactive,
}

/// <summary>An object that holds territory, with the middle and the side of its square in cells.</summary>
public readonly record struct ObjectData(long objectId, int size, int x, int y);

/// <summary>The cells that are drawn in one style of border line.</summary>
public sealed class TerritoryData
{
    /// <summary>By alliance. An object is listed once for each block of the grid in which it holds cells.</summary>
    public readonly Dictionary<long, List<ObjectData>> guild_to_build_dic = [];

    /// <summary>By object.</summary>
    public readonly Dictionary<long, List<DomainItem>> build_to_item_dic = [];

    public TerritoryType type;

    /// <summary>The length of a dash; 0 for a solid line.</summary>
    public float uvStep;

    public float width;
    public Material? mat;
}
