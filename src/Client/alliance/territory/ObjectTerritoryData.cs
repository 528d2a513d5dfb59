using Protomsg;

namespace Client;

/// <summary>The claim of one alliance building, holy land or pass, as it stood when the object was last looked at.</summary>
public sealed partial class ObjectTerritoryData : IDomainItemOwner
{
    public long object_id { get; set; }

    /// <summary>For a holy land or pass that nobody holds, the negative of its own id.</summary>
    public long alliance_id { get; set; }

    public Color color { get; set; } = Color.White;

    public long createTime { get; set; }

    public int territory_pos_x { get; set; }

    public int territory_pos_y { get; set; }

    public int territorySize { get; set; }

    public MapBuildingStatus buildingStatus { get; set; }

    public MapBuildingActive active { get; set; }

    public int configId { get; set; }

    /// <summary>The side of the square that the object claims unless the server lists its cells.</summary>
    public int size { get; set; }

    /// <summary>A holy land or pass, which takes its cells from any alliance.</summary>
    public bool isStaticObject { get; set; }

    /// <summary>Who held a holy land or pass before; 0 if that is of no interest.</summary>
    public long lastAllianceId { get; set; }

    public List<(int Column, int Row)> posList { get; set; } = [];

    public TerritoryState State => this switch
    {
        { buildingStatus: MapBuildingStatus.KMapBuildingStatusBuild } or { isStaticObject: true, alliance_id: < 1 } =>
            TerritoryState.PreBuild,
        { active: MapBuildingActive.KMapBuildingActiveNot } => TerritoryState.InValid,
        _ => TerritoryState.Active,
    };
}
