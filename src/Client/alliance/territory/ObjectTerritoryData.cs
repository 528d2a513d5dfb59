using Protomsg;

namespace Client;

/// <summary>The claim of one alliance building, holy land or pass, as it stood when the object was last looked at.</summary>
public sealed class ObjectTerritoryData : IDomainItemOwner
{
    /// <summary>A building's row of <see cref="LandInfoDefine"/> is its entity type times this.</summary>
    private const int LandRowsPerType = 100;

    /// <summary>A temple's row is this plus its level.</summary>
    private const int TempleLandRow = 10600;

    private const int PassLandRow = 10700;
    private const float AlignStep = 0.01f;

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

    /// <summary>Null for an object that claims no land.</summary>
    public static ObjectTerritoryData? Of(LandObjDataBase? data)
    {
        if (data is not TerritoryLandObjData land)
            return null;

        // The cells are copied: the next claim is compared with them, and the map may change its own list in place.
        var source = new ObjectTerritoryData
        {
            object_id = land.objectId,
            alliance_id = land.guildId,
            configId = land.configId,
            territory_pos_x = CellOf(land.Pos.Value.X),
            territory_pos_y = CellOf(land.Pos.Value.Z),
            posList = [.. land.territoryPositions.Select(cell => ((int)cell.X, (int)cell.Y))],
        };
        if (land is GuildBuildingLandObjData building)
            source.SetData(building);
        else if (land is HolyLandObjData place)
            source.SetData(place);

        source.territorySize = source.size + 1;
        if (source.posList.Count == 0 && (source.isStaticObject || source.State == TerritoryState.PreBuild))
            source.posList = TerritoryProxy.GenerateTerritoryTilePos(source.territory_pos_x, source.territory_pos_y, source.size);
        return source;
    }

    private static int CellOf(float coordinate) =>
        (int)MathF.Floor(MathF.Floor(coordinate / AlignStep) * AlignStep / TerritoryRules.CellSize);

    private static int SizeOf(int? landRow) => landRow == null ? 0 : Data.Find<LandInfoDefine>(landRow.Value)?.territory_area ?? 0;

    private void SetData(GuildBuildingLandObjData building)
    {
        (buildingStatus, active, createTime) = (building.buildingStatus, building.buildingActive, building.buildBeginTime);
        size = SizeOf(Data.Find<AllianceBuildingTypeDefine>(configId)?.kentity_type * LandRowsPerType);
        if (building is not GuildFlagLandObjData || active == MapBuildingActive.KMapBuildingActive)
            color = building.TerritoryColor;
    }

    private void SetData(HolyLandObjData place)
    {
        isStaticObject = true;
        alliance_id = place.guildId != 0 ? place.guildId : -object_id;
        lastAllianceId = place.lastGuildId > 0 ? place.lastGuildId : -object_id;
        active = place.isActive ? MapBuildingActive.KMapBuildingActive : MapBuildingActive.KMapBuildingActiveNot;
        size = SizeOf(place is PassLandObjData ? PassLandRow : TempleLandRow + Data.Find<TempleDefine>(configId)?.level);
        if (place.guildId != 0 && place.isActive)
            color = place.TerritoryColor;
    }
}
