/*
 * Binds each class of data to a node class whose base constructor creates the data, so a node can
 * be made from its type alone. LandObjNodeFactory does so through Activator, which needs the
 * parameterless constructors kept.
 */
namespace Client;

// A node class for each class of data.

public sealed class ArmyLandObjNode : LandObjNodeBase<ArmyLandObjData>;
public sealed class BarbarianFortLandObjNode : LandObjNodeBase<BarbarianFortLandObjData>;
public sealed class CastleLandObjNode : LandObjNodeBase<CastleLandObjData>;
public sealed class CaveLandObjNode : LandObjNodeBase<CaveLandObjData>;
public sealed class GuildFlagLandObjNode : LandObjNodeBase<GuildFlagLandObjData>;
public sealed class GuildFortressLandObjNode : LandObjNodeBase<GuildFortLandObjData>;
public sealed class GuildResPointLandObjNode : LandObjNodeBase<GuildResPointLandObjData>;
public sealed class PassLandObjNode : LandObjNodeBase<PassLandObjData>;
public sealed class RssCollectLandObjNode : LandObjNodeBase<RssCollectLandObjData>;
public sealed class ScoutLandObjNode : LandObjNodeBase<ScoutLandObjData>;
public sealed class TempleLandObjNode : LandObjNodeBase<TempleLandObjData>;
public sealed class TransportLandObjNode : LandObjNodeBase<TransportLandObjData>;
public sealed class VillageLandObjNode : LandObjNodeBase<VillageLandObjData>;

/// <summary>
/// Tells the fight display when a barbarian goes. LandObjNodeProxy.Clear does not call Dispose, so
/// no such notice is sent then.
/// </summary>
public sealed class BarbarianLandObjNode : LandObjNodeBase<BarbarianLandObjData>
{
    public override void Dispose()
    {
        // Sent before the base disposes the functions and marks the data as removed.
        Notify(CmdConstant.MapRemoveMonsterFightHud, NodeData.objectId);
        base.Dispose();
    }
}
