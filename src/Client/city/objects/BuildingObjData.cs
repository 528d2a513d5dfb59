namespace Client;

/// <summary>One building as it stands in the scene. What it is, its record says.</summary>
public sealed class BuildingObjData(CityBuildingInfo building)
{
    /// <summary>The child of a model that says that an upgrade is possible.</summary>
    public const string UpgradeBoard = "UpgradeBoard";

    /// <summary>The level at which a fire starts.</summary>
    public const int FireNum = 5;

    private const int WallAnchors = 15;
    private const string Flame = "Fire";
    private const double EmberSeconds = 2;

    /// <summary>The template of the model that it has.</summary>
    public string modelObjId = "";

    /// <summary>The template of the model that it should have.</summary>
    public string curmodelId = "";

    public List<BoxCollider> boxCollider = [];

    /// <summary>Another model is on its way. Until it stands, the old one stays in its place.</summary>
    public bool isSceneObjectLoading;

    public CityObjData? cityObj;

    /// <summary>The outline of its cells, shown while another building is in hand.</summary>
    public ChangeColorHelper? bottomLineColorHelper;
    public bool bottomLineLoading;

    public FireState fireState;

    /// <summary>FIRED once every anchor has its flame.</summary>
    public FireState fireObjState;

    public bool isFireLoading;

    /// <summary>The level of the fire, from 1 to 7.</summary>
    public long fireFightingNum = FireNum;

    /// <summary>The level that its flames show.</summary>
    public long fireObjFightingNum = FireNum;

    /// <summary>The people on their way with buckets.</summary>
    public long workerNum;

    /// <summary>The buckets that have been emptied on this fire.</summary>
    public long endWorkNum;

    /// <summary>Where flames stand.</summary>
    public List<SceneObject> t_effects = [];

    /// <summary>By level: five sizes of fire, then the wall's fire and its smoke.</summary>
    private static readonly string[] s_fireEffects =
    [
        "operation_2006_4", "operation_2006_3", "operation_2006_2", "operation_2006_1", "operation_2006",
        "operation_2029", "operation_2028",
    ];

    /// <summary>Its model; null without one, and once it has been destroyed.</summary>
    public SceneObject? sceneObject { get => field.OrNull(); set; }

    /// <summary>The model that stays; null while another is on its way.</summary>
    public SceneObject? LastingObject => isSceneObjectLoading ? null : sceneObject;

    public CityBuildingInfo buildingInfoEntity => building;

    public long index => building.buildingIndex;

    public EnumCityBuildingType type => building.type;

    public int level => building.level;

    public CityBuildingDefine? buildingTypeConfigDefine => Data.Find<CityBuildingDefine>((int)type);

    public CityBuildingLevelDefine? buildingLevelDataDefine => BuildingRules.Level(Data, type, level);

    /// <summary>In the player's language.</summary>
    public string name => buildingTypeConfigDefine is { } row ? Text(row.l_nameId) : "";

    public CityBuildingLogic? cityBuildingHelper => sceneObject?.GetInChildren<CityBuildingLogic>(includeInactive: true);

    public void SetCityObj(CityObjData city) => cityObj = city;

    public void SetSceneObject(SceneObject? model)
    {
        sceneObject = model;
        if (model.IsMissing())
            return;

        (modelObjId, isSceneObjectLoading) = (curmodelId, false);
        model.Find(UpgradeBoard)?.SetActive(false);
        boxCollider = model.GetAllInChildren<BoxCollider>(includeInactive: true);
        FindFireAnchors(model);
        SetSortingOrder();
    }

    public void SetSortingOrder() => cityObj?.Paint(sceneObject, type);

    public bool IsDay() => true;

    /// <param name="level">-1 for that of a new fire.</param>
    public void SetfireState(FireState state, int level = -1)
    {
        fireState = state;
        if (state != FireState.FIRED)
            return;

        fireFightingNum = level == -1 ? FireNum : level;
        (workerNum, endWorkNum) = (0, 0);
    }

    /// <summary>Makes the flames show the state and the level.</summary>
    public void UpdateFireStateShow()
    {
        if (fireState == FireState.NONE)
            DestroyFireObj();
        if (fireState != FireState.FIRED || isFireLoading)
            return;

        if (fireObjState == FireState.FIRED && fireFightingNum == fireObjFightingNum)
        {
            Flames().ForEach(flame => flame.SetActive(true));
            return;
        }

        if (s_fireEffects.ElementAtOrDefault((int)fireFightingNum - 1) is { } effect)
            LoadFlames(effect, fireFightingNum);
        else
            Flames().ForEach(CoreUtils.assetService.Destroy);
    }

    public void DestroyFireObj()
    {
        fireState = fireObjState = FireState.NONE;
        Flames().ForEach(BurnOut);
    }

    public bool IsWorkerEnough(int total) => workerNum + endWorkNum >= FireNum * total;

    public void ClearCurrentWorker() => workerNum = 0;

    /// <summary>What burns and smokes already rises to its end.</summary>
    private static void BurnOut(SceneObject flame)
    {
        flame.Name = "Embers";
        flame.GetAllInChildren<ParticleEmitter>().ForEach(emitter => emitter.Stop());
        Timer.Start(EmberSeconds, () => CoreUtils.assetService.Destroy(flame), owner: flame);
    }

    private List<SceneObject> Flames() => [.. t_effects.Select(anchor => anchor.OrNull()?.Find(Flame)).OfType<SceneObject>()];

    private void LoadFlames(string effect, long level)
    {
        var anchors = t_effects;
        var awaited = anchors.Count;
        isFireLoading = awaited > 0;
        foreach (var anchor in anchors)
        {
            CoreUtils.assetService.Instantiate(effect, flame =>
            {
                Place(flame, anchor);
                if (--awaited > 0)
                    return;

                // The fire may have shrunk, gone out or got another model meanwhile.
                (isFireLoading, fireObjFightingNum) = (false, level);
                fireObjState = anchors == t_effects ? fireState : FireState.NONE;
                UpdateFireStateShow();
            });
        }
    }

    private void Place(SceneObject flame, SceneObject anchor)
    {
        if (fireState == FireState.NONE || anchor.IsMissing())
        {
            CoreUtils.assetService.Destroy(flame);
            return;
        }

        CoreUtils.assetService.Destroy(anchor.Find(Flame));
        flame.SetParent(anchor);
        (flame.Name, flame.LocalPosition) = (Flame, Vector3.Zero);
    }

    /// <summary>A model that names no places burns from its foot.</summary>
    private void FindFireAnchors(SceneObject model)
    {
        var marked = model.FindDescendants("fireeffect");
        var own = type == EnumCityBuildingType.CityWall
            ? Enumerable.Range(0, WallAnchors).Select(i => model.FindDescendant($"city_wall_fire_{i}")!).TakeWhile(anchor => anchor != null)
            : marked.Count == 0 ? [model] : [];
        (t_effects, fireObjState) = ([.. own, .. marked], FireState.NONE);
    }
}
