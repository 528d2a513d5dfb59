// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Turns the changes of map objects into calls of the other handlers.</summary>
public interface IUpdateMapDataHandler : IBaseHandler
{
    void UpdateMapData(MapObjectInfo info);

    void UpdateLastTroopId(long troopId);

    void InitMapData(MapObjectInfo info);

    void UpdateTarget(ArmyLandObjData army);
}
