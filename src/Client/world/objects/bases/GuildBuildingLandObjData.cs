using Protomsg;

namespace Client;

/// <summary>A building of an alliance. It keeps what the server last said; readers work out what time has changed since.</summary>
public abstract class GuildBuildingLandObjData : TerritoryLandObjData, IGuildBuildingData, IGuildManorData
{
    public MapBuildingStatus buildingStatus;
    public MapBuildingActive buildingActive;

    /// <summary>Of the present building, burning or repair, in server seconds.</summary>
    public long buildBeginTime, buildEndTime;
    public long constructTime, lastOutfireTime;

    /// <summary>As they were at <see cref="buildBeginTime"/>.</summary>
    public int constructionValue, durable;
    public int durableLimit;

    /// <summary>The durability that 100 seconds of fire take.</summary>
    public int burnSpeed;
    public bool isReinforce;

    /// <summary>The first known id gives the kind, for good.</summary>
    public override int configId
    {
        set
        {
            base.configId = value;
            if (objectType == RssType.None)
                objectType = LandObjUtil.Convert_RssTypeGuild(value);
        }
    }

    public MapBuildingStatus BuildingStatus => buildingStatus;

    public MapBuildingActive BuildingActive => buildingActive;

    public long BuildBeginTime => buildBeginTime;

    public long BuildEndTime => buildEndTime;

    public long ConstructTime => constructTime;

    public long LastOutfireTime => lastOutfireTime;

    public int ConstructionValue => constructionValue;

    public int Durable => durable;

    public int DurableLimit => durableLimit;

    public int BurnSpeed => burnSpeed;

    public bool IsReinforce => isReinforce;

    public override MapBuildingStatus GetMapBuildingStatus() => buildingStatus;

    public void Set(GuildBuildingData data)
    {
        TerritoryUpdate |= data.BuildingStatus != buildingStatus || data.Active != buildingActive;
        (buildingStatus, buildingActive) = (data.BuildingStatus, data.Active);
        (buildBeginTime, buildEndTime) = ((long)data.BuildBeginTime, (long)data.BuildEndTime);
        (constructTime, lastOutfireTime) = ((long)data.ConstructTime, (long)data.LastOutfireTime);
        (constructionValue, durable) = (data.ConstructionValue, data.Hp);
        (durableLimit, burnSpeed) = ((int)data.DurableLimit, (int)data.BurnSpeed);
        isReinforce = data.IsReinforce;
    }

    public void Set(GuildManorData data)
    {
        TerritoryUpdate = true;
        territoryPositions.Clear();
        foreach (var cell in data.Position)
            territoryPositions.Add(new Vector2(cell.X, cell.Y));
    }
}
