namespace Client;

/// <summary>The troop sources of all modes of the game, which begin and end together.</summary>
public sealed class SummonerTroopMgr : TSingleton<SummonerTroopMgr>
{
    private readonly List<IGameModeTroop> m_gameModeTroopList = [];
    private SummonerTroop m_summonerTroop = null!;

    public ExpeditionTroop ExpeditionTroop { get; private set; } = null!;

    public SummonerTroop GetISummonerTroop() => m_summonerTroop;

    public T AddGameModeTroop<T>() where T : IGameModeTroop, new()
    {
        var source = new T();
        m_gameModeTroopList.Add(source);
        return source;
    }

    public void Initialize() => m_gameModeTroopList.ForEach(source => source.Init());

    public void Clear() => m_gameModeTroopList.ForEach(source => source.Clear());

    protected override void Init() =>
        (m_summonerTroop, ExpeditionTroop) = (AddGameModeTroop<SummonerTroop>(), AddGameModeTroop<ExpeditionTroop>());
}
