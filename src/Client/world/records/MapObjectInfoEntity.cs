// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>A map object as the record schema describes it. The record's fields are generated; these are the client's own.</summary>
public partial class MapObjectInfoEntity
{
    public SceneObject? gameobject;
    public bool isInView, isLoading;
    public bool isFight = true;

    /// <summary>The grid cell; -1 until a record has brought a place.</summary>
    public int gridX = -1, gridY = -1;
    public float radius;

    /// <summary>When the store removed it, in server seconds.</summary>
    public long delTime;

    /// <summary>The kind, as of the last record with a place.</summary>
    public RssType rssType;
    public string? name;
    public bool isShowHud;
    public string? showHudIcon;

    public RssPointState rssPointStateType = RssPointState.Uncollected;
    public ResourceGatherTypeDefine? resourceGatherTypeDefine;
    public VillageRewardDataDefine? villageRewardDataDefine;
    public bool villageState, IsCollectRune;
    public int idTech;

    public WorldBarbarianDefine? monsterDefine;
    public WorldMonsterTroopsDefine? monsterTroopsDefine;
    public HeroDefine? heroDefine;
    public long monsterArmyStatus, atkId, HPMax;

    /// <summary>The path that its picture walks, in client units.</summary>
    public List<Vector2> path = [];
    public int autoMoveIndex;

    public Vector2 clientPos => GetV2Pos();

    /// <summary>The hit points of a monster or building are its army.</summary>
    public long HP { get => armyCount; set => armyCount = value; }

    /// <summary>In client units; zero until a record has brought a place.</summary>
    public Vector2 GetV2Pos() => objectPos == null ? Vector2.Zero : PosHelper.ServerPosToClientV2(objectPos);

    public List<Vector2> GetV2MovePath() => objectPath?.ConvertAll(PosHelper.ServerPosToClientV2) ?? [];

    public void CalcPosAndIndex(out Vector2 pos, out int index) =>
        TroopHelp.CalcPosAndIndex(out pos, out index, status, GetV2Pos(), GetV2MovePath(), startTime, arrivalTime);

    public Vector2 GetMovePos()
    {
        CalcPosAndIndex(out var pos, out _);
        return pos;
    }

    public int GetMoveIndex()
    {
        CalcPosAndIndex(out _, out var index);
        return index;
    }

    public void ClearMovePath()
    {
        path.Clear();
        autoMoveIndex = 0;
    }
}
