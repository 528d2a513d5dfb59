using Protomsg;

namespace Client;

/// <summary>What every entity of the world map has. A class takes the components whose interfaces it declares.</summary>
public abstract class LandObjDataBase : IMapData, IEntityTypeData
{
    public long objectId;

    /// <summary>Where the scene object stands.</summary>
    public readonly V3Value Pos = new();
    public readonly StrValue PrefabName = new();
    public readonly IntValue Level = new();

    /// <summary><see cref="marchDic"/> has changed since its lines were drawn.</summary>
    public bool isNeedUpdataAoi;

    public virtual RssType objectType { get; set; }

    public MapFamily Family => MapKind.Of(objectType).Family;

    /// <summary>An alliance can hold it, with a garrison in it and land around it.</summary>
    public bool ClaimsLand => Family is MapFamily.AllianceBuilding or MapFamily.Pass or MapFamily.HolySite;

    /// <summary>A row of the kind's own table.</summary>
    public virtual int configId { get; set; }

    public int ConfigId => configId;

    /// <summary>On the map's plane, in client units.</summary>
    public Vector2 objectPos { get; set; }

    public (int x, int y) ClientGridPos => PosHelper.ClientUnitToClientGrid(objectPos);

    public SceneObject? gameobject
    {
        get;
        set
        {
            MapIdentity.Move(this, field, value);
            field = value;
        }
    }

    public LandObjLoadStatus LoadStatus { get; set; }

    /// <summary>Of the ground that it blocks, in client units.</summary>
    public float Radius { get; set; }

    /// <summary>Its music has been dealt with since it came into view.</summary>
    public bool PlayBgm { get; set; }

    /// <summary>The marches that head for it, by their entity ids.</summary>
    public Dictionary<long, MarchDot> marchDic => field ??= [];

    /// <summary>The ids of the lines that are drawn for those marches.</summary>
    public List<long> aoiIDList => field ??= [];

    public virtual MapBuildingStatus GetMapBuildingStatus() => MapBuildingStatus.KMapBuildingStatusNone;

    public void Set(MapData data)
    {
        if (data.Position == null)
            return;

        objectPos = PosHelper.ServerPosToClientV2(data.Position);
        Pos.Value = PosHelper.UnitV2ToClientUnitV3(objectPos);
    }

    public void Set(EntityTypeData data)
    {
        Level.Value = (int)data.Level;
        configId = (int)data.ConfigId;
        PrefabName.Value = LandObjUtil.GetPrefabResName(objectType, configId);
    }

    public void Set(AllMarchDot data)
    {
        ClearMarchDic();
        foreach (var dot in data.RptDot)
            UpdateMarchDic((long)dot.EntityMarchId, dot);
    }

    /// <summary>A march that is listed keeps its first dot.</summary>
    public void UpdateMarchDic(long marchId, MarchDot dot) => marchDic.TryAdd(marchId, dot);

    public void RemoveMarchDicById(long marchId) => marchDic.Remove(marchId);

    public void ClearMarchDic()
    {
        isNeedUpdataAoi = true;
        marchDic.Clear();
    }

    public void UpdateAoiIDList(long id)
    {
        if (!aoiIDList.Contains(id))
            aoiIDList.Add(id);
    }

    public void RemoveAoiIDList(long id) => aoiIDList.Remove(id);

    public void ClearAoiIDList() => aoiIDList.Clear();

    /// <summary>The row of a configuration id; a missing one is a fault of the tables, which is logged.</summary>
    protected T? RowOf<T>(int id) where T : class
    {
        var row = Data.Find<T>(id);
        if (row == null)
            Log.Error($"The map object {objectId} names the row {id} of {typeof(T).Name}, which does not exist.");
        return row;
    }
}
