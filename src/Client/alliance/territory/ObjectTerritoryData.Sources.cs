using Protomsg;

namespace Client;

// Reading a claim from an object of the map.
public sealed partial class ObjectTerritoryData
{
    /// <summary>A building's row of <see cref="LandInfoDefine"/> is its entity type times this.</summary>
    private const int LandRowsPerType = 100;

    /// <summary>A temple's row is this plus its level.</summary>
    private const int TempleLandRow = 10600;

    private const int PassLandRow = 10700;
    private const float AlignStep = 0.01f;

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
