namespace Client;

/// <summary>A troop manager of its own, for formations that are not the map's.</summary>
public sealed class MapTroopHandler : IMapTroopHandler
{
    private TroopMgr? m_troopMgr;

    public void Init() => GetITroopMgr();

    public void Clear() => m_troopMgr?.Clear();

    public ITroopMgr GetITroopMgr() => m_troopMgr ??= new TroopMgr();
}
