namespace Client;

/// <summary>The troop sources of all modes of the game, which begin and end together.</summary>
public sealed partial class SummonerTroopMgr : TSingleton<SummonerTroopMgr>
{
    private readonly List<IGameModeTroop> m_gameModeTroopList = [];

    public ExpeditionTroop ExpeditionTroop { get; private set; } = null!;

    public T AddGameModeTroop<T>() where T : IGameModeTroop, new()
    {
        var source = new T();
        m_gameModeTroopList.Add(source);
        return source;
    }

    public void Initialize() => m_gameModeTroopList.ForEach(source => source.Init());

    public void Clear() => m_gameModeTroopList.ForEach(source => source.Clear());

    protected override void Init() => ExpeditionTroop = AddGameModeTroop<ExpeditionTroop>();
}
