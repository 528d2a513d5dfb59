using Protomsg;

namespace Client;

/// <summary>Which resource is gathered where, and what it weighs.</summary>
public sealed class ArmyInfoHelp : TSingleton<ArmyInfoHelp>
{
    private const int Food = 1, Wood = 2, Stone = 3, Gold = 4, Gems = 5;

    /// <summary>The resource that is gathered at such an object: 1 food, 2 wood, 3 stone, 4 gold, 5 gems. 0 where there is none.</summary>
    public int GetResType(RssType type) => type switch
    {
        RssType.Farmland => Food,
        RssType.Wood => Wood,
        RssType.Stone => Stone,
        RssType.Gold => Gold,
        RssType.Gem => Gems,
        _ => TroopHelp.IsCollectGuildType(type) ? ResourceOfBuilding(AllianceBuildingType.Of(type)) : 0,
    };

    /// <summary>The weight of one unit of what is gathered there.</summary>
    public int GetRssWeight(RssType type) => MarchRules.Weight(Data, GetResType(type));

    public int GetAllianceBuildingResWeight(RssType type) => TroopHelp.IsCollectGuildType(type) ? GetRssWeight(type) : 0;

    public int GetResType(TroopResourceData load) =>
        load.entityType == EntityType.KEntityTypeGuildCollect ? ResourceOfBuilding(load.collectId) : ResourceOfPoint(load.collectId);

    public int GetResType(int configId, RssType type) => MapKind.Of(type).Family switch
    {
        MapFamily.Mine => ResourceOfPoint(configId),
        MapFamily.AllianceMine => ResourceOfBuilding(configId),
        _ => 0,
    };

    /// <summary>What so much of a resource weighs; nothing if the resource is unknown.</summary>
    public long WeightOf(int resource, long amount) => resource > 0 ? amount * MarchRules.Weight(Data, resource) : 0;

    internal static int ResourceOfPoint(int configId) => Data.Find<ResourceGatherTypeDefine>(configId)?.type ?? 0;

    internal static int ResourceOfBuilding(int configId) => Data.Find<AllianceBuildingTypeDefine>(configId)?.gatherType ?? 0;
}
