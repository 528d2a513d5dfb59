/*
 * Ties each component message of the server to a Set overload, so that a cast to the closed
 * interface tells whether an entity takes that component. A class may declare several of them, as
 * the component type tells the overloads apart. The method itself may be inherited:
 * TerritoryLandObjData declares IAttackTargetData, and ArmedLandObjData supplies the Set.
 */
using Protomsg;

namespace Client;

/// <summary>Data of a map entity that takes one kind of component. These are the kinds that offer nothing to read.</summary>
public interface IComponentTarget<TComponent>
{
    void Set(TComponent data);
}

/// <summary>
/// LandObjDataBase has the Set for this, yet an entity counts as a target only if its class names
/// the interface, as VisitedLandObjData does.
/// </summary>
public interface IAllMarchDot : IComponentTarget<AllMarchDot>;
public interface IAttackTargetData : IComponentTarget<AttackTargetData>;
public interface IBarbarianFortData : IComponentTarget<BarbarianFortData>;
public interface IBarbariansData : IComponentTarget<BarbariansData>;
public interface ICastleExtendData : IComponentTarget<CastleExtendData>;
public interface ICaveData : IComponentTarget<CaveData>;
public interface ICityWallData : IComponentTarget<CityWallData>;
public interface IEntityMarchData : IComponentTarget<EntityMarchData>;
public interface IEntityScoutData : IComponentTarget<EntityScoutData>;
public interface IGuildManorData : IComponentTarget<GuildManorData>;
public interface IGuildResourceDotData : IComponentTarget<GuildResourceDotData>;
public interface IMapData : IComponentTarget<MapData>;
public interface IMarchCommand : IComponentTarget<MarchCommand>;
public interface IMoveSpeedData : IComponentTarget<MoveSpeedData>;
public interface IPassData : IComponentTarget<PassData>;
public interface IResourceData : IComponentTarget<ResourceData>;
public interface IScoutCommand : IComponentTarget<ScoutCommand>;
public interface ISkillStatusData : IComponentTarget<SkillStatusData>;
public interface ISummonData : IComponentTarget<SummonData>;
public interface ITempleData : IComponentTarget<TempleData>;
public interface ITransportCommand : IComponentTarget<TransportCommand>;
public interface ITransportData : IComponentTarget<TransportData>;
/// <summary>
/// VillageLandObjData implements this with an empty Set.
/// </summary>
public interface IVillageData : IComponentTarget<VillageData>;
