using Protomsg;

namespace Client;

/// <summary>One building or road cell of a city.</summary>
public sealed class CityBuildingInfo(long index, EnumCityBuildingType type, bool isPlayer)
{
    /// <summary>The server's id; the client's own for roads and for the building that is being placed.</summary>
    public long buildingIndex = index;

    public EnumCityBuildingType type = type;

    /// <summary>Tells the model's latest load from earlier ones.</summary>
    public long LoadingIndex;

    /// <summary>0 until it has been built.</summary>
    public int level;

    /// <summary>The lowest cell that it covers, counted from the middle of the city.</summary>
    public (int x, int y) pos;

    public BuildingStatus buildingStatus;

    /// <summary>It stands in the player's own city.</summary>
    public bool isPlayer = isPlayer;

    public CityBuildingInfo(BuildingInfo info, bool isPlayer) : this(info.Id, (EnumCityBuildingType)info.Type, isPlayer) =>
        UpdateBuildingInfo(info);

    /// <summary>The building as it stands in the scene, which has its model.</summary>
    public BuildingObjData Shown => field ??= new BuildingObjData(this);

    /// <inheritdoc cref="BuildingObjData.sceneObject"/>
    public SceneObject? sceneObject => Shown.sceneObject;

    /// <summary>The template of the model that it has, or that is on its way.</summary>
    public string assetName => Shown.curmodelId;

    /// <summary>False while it is only placed, or asked for.</summary>
    public bool IsConfirmed => buildingStatus != BuildingStatus.KBuildingStatusNone;

    /// <param name="info">The server's news.</param>
    /// <param name="keepsPlace">The player has put it elsewhere meanwhile.</param>
    public void UpdateBuildingInfo(BuildingInfo info, bool keepsPlace = false)
    {
        (buildingIndex, type, level) = (info.Id, (EnumCityBuildingType)info.Type, int.CreateSaturating(info.Level));
        buildingStatus = info.Status;
        if (keepsPlace)
            return;

        var (x, y) = PosHelper.ServerBuildingPosToClientPos(info.Position);
        SetPos(x, y, checkChange: true);
    }

    /// <param name="checkChange">A move is announced while <see cref="pos"/> still names the old cell.</param>
    public void SetPos(int x, int y, bool checkChange = false)
    {
        if (isPlayer && BuildingRules.IsRoad(type))
        {
            var city = Proxy<CityBuildingProxy>();
            city.RoadCells.Free(pos.x, pos.y, buildingIndex);

            // A new road that is dragged across another must not take its cell.
            if (IsConfirmed || !city.RoadCells.IsTaken(x, y))
                city.RoadCells.Take(x, y, buildingIndex);
        }

        if (isPlayer && checkChange && pos != (0, 0) && pos != (x, y))
            Proxy<CityBuildingProxy>().BuildPosChange(buildingIndex);
        pos = (x, y);
    }
}
