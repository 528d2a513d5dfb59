/*
 * Ties the simulated entities to their models through m_dicObjects, keyed by entity id.
 * CreateWorld loads the field, and Begin then starts the simulation and places the castles and the
 * first enemies. Each Update shows new bullets, removes the dead, moves the models and releases
 * the waves that are due. A fallen castle ends that frame's work with ShowTDStageResult, and
 * DestroyWorld clears the state for the next battle.
 */
namespace Client;

/// <summary>Runs a battle of the tower defence: its field, its stage, and the models of all that is simulated.</summary>
public sealed class GlobalTDBattleMediator : GameMediator
{
    private const int Castle = 3;

    /// <summary>
    /// The enemy's castle stands here and the player's at the negated place, (-12.5, 0).
    /// </summary>
    private static readonly Vector2 s_castlePlace = new(12.5f, 0);

    /// <summary>
    /// Holds only models that have arrived. An entity whose model is still loading is missing here,
    /// so its death is noticed only after Show has added it.
    /// </summary>
    private readonly Dictionary<long, SceneObject> m_dicObjects = [];
    private readonly List<long> m_deathIndexs = [];
    private readonly Queue<TickCmd> m_qCmd = [];

    /// <summary>The field that is loading. One that arrives after its battle has ended is dropped.</summary>
    private AddressAssetInstance? m_loading;
    private SceneObject? m_go_World;

    private static EcsWorldManager Simulation => EcsWorldManager.Instance!;

    private static TDBattleProxy Battle => Proxy<TDBattleProxy>();

    public override void Update()
    {
        if (m_go_World == null)
            return;

        ShowBullets();
        // Once a castle has fallen, this frame moves no models and releases no wave.
        if (RemoveDead())
            return;

        foreach (var (id, model) in m_dicObjects)
            Place(model, id);
        ReadCmd();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        DestroyWorld();
    }

    protected override void Listen()
    {
        On(CmdConstant.CreateTDWorld, CreateWorld);
        On(CmdConstant.DestroyTDWorld, DestroyWorld);
        On(CmdConstant.CreateTDObject, data =>
        {
            // Without a field there may be no simulated world to add the entity to, so the request
            // is dropped.
            if (m_go_World != null)
                GenObjectByCfg(data);
        });
    }

    private void CreateWorld()
    {
        // Ends a battle that is still running or loading, so that two fields never share the
        // dictionary and the queue.
        DestroyWorld();
        if (TDStage.Find(Battle.CurStageLevel) is not { } stage)
        {
            Log.Error($"The stage {Battle.CurStageLevel} of the tower defence is incomplete");
            return;
        }

        var loading = m_loading = new AddressAssetInstance();
        CoreUtils.assetService.Instantiate("TDWorld", world => Begin(world, stage), loading);
    }

    private void Begin(SceneObject world, TDStage stage)
    {
        (m_loading, m_go_World) = (null, world);
        // Setting TdWorld also sets TdContent, which is used two lines below. The field must have
        // its camera as child 0 and the object for dragging as child 1.
        Battle.TdWorld = world;
        Battle.TdCamera = world.GetChild(0).Get<Camera>();
        Battle.TdContent!.TdDragObject = world.GetChild(1);
        // Must come before the first GenObjectByCfg, which adds its entity to this world.
        Simulation.CreateWorld();
        TickFrameManager.Instance!.BeginTick();

        GenObjectByCfg(new CreateTDObjectData(Castle, -s_castlePlace));
        GenObjectByCfg(new CreateTDObjectData(Castle, s_castlePlace, isAlly: false));
        foreach (var enemy in stage.CreateStageLevelLayout())
            GenObjectByCfg(enemy);
        foreach (var wave in stage.CreateStageLevelWave())
            m_qCmd.Enqueue(wave);
    }

    private void DestroyWorld()
    {
        m_loading?.IsDeprecated = true;
        m_loading = null;
        // Also called from OnRemove and before a first battle, when the managers may not exist,
        // hence the null checks here.
        TickFrameManager.Instance?.StopTick();
        EcsWorldManager.Instance?.DestroyWorld();
        foreach (var model in m_dicObjects.Values)
            CoreUtils.assetService?.Destroy(model);
        m_dicObjects.Clear();
        m_qCmd.Clear();
        if (m_go_World != null)
            CoreUtils.assetService?.Destroy(m_go_World);
        m_go_World = null;
        FindProxy<TDBattleProxy>()?.Clear();
    }

    private void GenObjectByCfg(CreateTDObjectData data)
    {
        var id = Simulation.AddEntity(out var entity);
        TDUtils.InitComponent(entity, data);
        // The castles' ids are kept because RemoveDead recognises a lost or won battle by them.
        if (data.configId == Castle && data.isAlly)
            Battle.AllyCastleID = (int)id;
        else if (data.configId == Castle)
            Battle.EnemyCastleID = (int)id;
        AddToDic(id, data.configId, data.pos, data.go);
    }

    private void AddToDic(long id, int configId, Vector2 pos, SceneObject? go = null)
    {
        // A deployed object already has its model, so it is shown at once. For others the model is
        // loaded, and the entity is simulated meanwhile without one.
        if (go != null)
        {
            Show(id, go);
            return;
        }

        if (Data.Find<TdArmyInfoDefine>(configId) is not { } row)
            return;

        // Kept in a local for the callback. If the next battle has begun by then, m_go_World is
        // another field, but this one no longer exists and the late model is destroyed.
        var world = m_go_World!;
        CoreUtils.assetService.Instantiate(row.armsModel, model =>
        {
            if (!world.Exists())
            {
                CoreUtils.assetService.Destroy(model);
                return;
            }

            model.SetParent(world);
            model.LocalPosition = new Vector3(pos.X, 0, pos.Y);
            Show(id, model);
        });
    }

    private void Show(long id, SceneObject model)
    {
        m_dicObjects[id] = model;
        model.Get<TDModel>()?.Follow(Simulation.GetEntity(id));
        Place(model, id);
    }

    private static void Place(SceneObject model, long id)
    {
        // Has is asked first because Get would add a zeroed position to an entity without one;
        // such a model stays where it is. The Y of the flat position becomes the Z of the scene.
        if (Simulation.GetEntity(id) is var entity && entity.Has<PosValueComponent>())
            model.LocalPosition = entity.Get<PosValueComponent>().Pos is var pos ? new Vector3(pos.X, 0, pos.Y) : default;
    }

    private void ShowBullets()
    {
        // The bullet's entity exists already, so only a model is added here, under the entity's
        // id.
        foreach (var bullet in Battle.LstBulletID_ReadyToCreate)
            AddToDic(bullet.e.Id, bullet.configId, bullet.pos);
        Battle.LstBulletID_ReadyToCreate.Clear();
    }

    /// <returns>Whether a castle has fallen in this frame.</returns>
    private bool RemoveDead()
    {
        m_deathIndexs.Clear();
        foreach (var id in m_dicObjects.Keys)
        {
            if (!Simulation.GetEntity(id).Has<DeathComponent>())
                continue;

            Log.Info($"++++ DeathComponent element.Key{id} ,DeathComponent {Simulation.GetEntity(id).Get<DeathComponent>().DisposeTick}");
            m_deathIndexs.Add(id);
        }

        // Until a castle stands its id is -1, which matches no entity, since ids count from 0.
        var (allyFell, enemyFell) = (m_deathIndexs.Contains(Battle.AllyCastleID), m_deathIndexs.Contains(Battle.EnemyCastleID));
        foreach (var id in m_deathIndexs)
        {
            m_dicObjects.Remove(id, out var model);
            model!.Get<TDModel>()?.Fall();
            CoreUtils.assetService.Destroy(model);
        }

        // Sent after the loop, when the dead models are gone from the dictionary. The value is
        // true for a win, also when both castles fall in the same frame.
        if (allyFell || enemyFell)
            Notify(CmdConstant.ShowTDStageResult, enemyFell);
        return allyFell || enemyFell;
    }

    /// <summary>One that is not due yet holds back those behind it.</summary>
    private void ReadCmd()
    {
        // With waves at ticks 100, 300 and 200, the third waits behind the second and comes at
        // 300. If a frame finds several waves due, they are all released in it.
        while (m_qCmd.TryPeek(out var next) && TickFrameManager.Instance!.TickValue >= next.Tick)
            GenObjectByCfg(m_qCmd.Dequeue().Param);
    }
}
