namespace Client;

/// <summary>Owns a troop manager beside that of the map.</summary>
public interface IMapTroopHandler : IBaseHandler
{
    ITroopMgr GetITroopMgr();
}
