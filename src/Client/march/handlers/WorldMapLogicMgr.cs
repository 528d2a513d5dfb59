namespace Client;

/// <summary>Makes, clears and hands out the handlers that show marches and fights. There are none before the map is set up.</summary>
public sealed class WorldMapLogicMgr : TSingleton<WorldMapLogicMgr>
{
    private readonly List<IBaseHandler> m_handlers = [];

    public IBattleUIHandler? BattleUIHandler { get; internal set; }

    public IBattleBuffHandler? BattleBuffHandler { get; internal set; }

    public IMapBuildingFightHandler? MapBuildingFightHandler { get; internal set; }

    public IUpdateDataMgr? UpdateDataMgr { get; internal set; }

    public ITroopLinesHandler? TroopLinesHandler { get; internal set; }

    public IBehaviorHandler? BehaviorHandler { get; internal set; }

    public ITroopMgr? TroopMgr { get; internal set; }

    public IUpdateMapDataHandler? UpdateMapDataHandler { get; internal set; }

    public IGuardianHandler? GuardianHandler { get; internal set; }

    public IMapSelectEffectHandler? MapSelectEffectHandler { get; internal set; }

    public IBattleRemainSoldiersHandler? BattleRemainSoldiersHandler { get; internal set; }

    public IMapTouchHandler? MapTouchHandler { get; internal set; }

    /// <summary>Replaces all handlers. They are initialised and cleared in this order.</summary>
    public void Initialize()
    {
        m_handlers.Clear();

        BattleUIHandler = AddHandler<BattleUIHandler>();
        BattleBuffHandler = AddHandler<BattleBuffHandler>();
        MapBuildingFightHandler = AddHandler<MapBuildingFightHandler>();
        UpdateDataMgr = AddHandler<UpdateDataMgr>();

        TroopLinesHandler = AddHandler<TroopLinesMgr>();
        BehaviorHandler = AddHandler<BehaviorMgr>();
        TroopMgr = AddHandler<TroopMgr>();
        UpdateMapDataHandler = AddHandler<UpdateMapDataHandler>();
        GuardianHandler = AddHandler<GuardianHandler>();

        MapSelectEffectHandler = AddHandler<MapSelectEffectHandler>();
        BattleRemainSoldiersHandler = AddHandler<BattleRemainSoldiersHandler>();
        MapTouchHandler = AddHandler<MapTouchHandler>();
        InitData();
    }

    public T AddHandler<T>() where T : IBaseHandler, new()
    {
        var handler = new T();
        m_handlers.Add(handler);
        return handler;
    }

    public void InitData() => m_handlers.ForEach(handler => handler.Init());

    public void Clear() => m_handlers.ForEach(handler => handler.Clear());
}
