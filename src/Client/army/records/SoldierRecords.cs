// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The soldiers to choose from, as records.</summary>
public static class SoldierRecords
{
    extension(SoldiersData soldiers)
    {
        public SoldierInfo? ServerInfo => soldiers.ArmysCfg is { } troop ? SoldierInfos.Of(troop, soldiers.Number) : null;
    }
}
