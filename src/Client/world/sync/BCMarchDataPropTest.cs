using Protomsg;

namespace Client;

/// <summary>The decoded components of one march, to be looked at in a debugger.</summary>
public sealed class BCMarchDataPropTest
{
    public long entityId;
    public MapData? mapData;
    public EntityOwnerData? entityOwnerData;
    public MoveData? moveData;
    public MarchArmyData? marchArmyData;
    public EntityTypeData? entityTypeData;
    public MarchCommand? marchCommand;
    public EntityMarchData? entityMarchData;
    public MoveSpeedData? moveSpeedData;
}
