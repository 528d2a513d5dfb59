namespace Client;

/// <summary>Makes, clears and hands out the handlers that show marches and fights. There are none before the map is set up.</summary>
public sealed partial class WorldMapLogicMgr : TSingleton<WorldMapLogicMgr>
{
    private readonly List<IBaseHandler> m_handlers = [];

    public IBattleUIHandler? BattleUIHandler { get; internal set; }

    public IBattleBuffHandler? BattleBuffHandler { get; internal set; }

    public ITroopLinesHandler? TroopLinesHandler { get; internal set; }

    public IBehaviorHandler? BehaviorHandler { get; internal set; }

    public ITroopMgr? TroopMgr { get; internal set; }

    public IMapSelectEffectHandler? MapSelectEffectHandler { get; internal set; }

    public IMapTouchHandler? MapTouchHandler { get; internal set; }

    /// <summary>Replaces all handlers. They are initialised and cleared in this order.</summary>
    public void Initialize()
    {
        m_handlers.Clear();

        BattleUIHandler = AddHandler<BattleUIHandler>();
        BattleBuffHandler = AddHandler<BattleBuffHandler>();
        TroopLinesHandler = AddHandler<TroopLinesMgr>();
        BehaviorHandler = AddHandler<BehaviorMgr>();
        TroopMgr = AddHandler<TroopMgr>();
        MapSelectEffectHandler = AddHandler<MapSelectEffectHandler>();
        MapTouchHandler = AddHandler<MapTouchHandler>();
        AddRecordHandlers();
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

    partial void AddRecordHandlers();
}
