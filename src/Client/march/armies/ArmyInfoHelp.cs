using Protomsg;
using SprotoType;

namespace Client;

/// <summary>The weights of resources, and how far the gathering of a mirrored army has come.</summary>
public sealed class ArmyInfoHelp : TSingleton<ArmyInfoHelp>
{
    private const int Food = 1, Wood = 2, Stone = 3, Gold = 4, Gems = 5;

    /// <summary>The records hold gathering speeds in ten-thousandths of a unit a second.</summary>
    private const long SpeedScale = 10000;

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

    public int GetResType(ResourceCollectInfo info) =>
        info.resourceId < 1 ? ResourceOfBuilding((int)info.guildBuildType) : ResourceOfPoint((int)info.resourceTypeId);

    public int GetResType(TroopResourceData load) =>
        load.entityType == EntityType.KEntityTypeGuildCollect ? ResourceOfBuilding(load.collectId) : ResourceOfPoint(load.collectId);

    public int GetResType(int configId, RssType type) => type switch
    {
        >= RssType.Stone and <= RssType.Gem => ResourceOfPoint(configId),
        >= RssType.GuildFoodResCenter and <= RssType.GuildGemResCenter => ResourceOfBuilding(configId),
        _ => 0,
    };

    public long GetArmyCollectResidueTime(int armyIndex) => Gathering(armyIndex) is { } work ? work.endTime - ServerNow : 0;

    public long GetArmyCollectMaxTime(int armyIndex) => Gathering(armyIndex) is { } work ? work.endTime - work.startTime : 0;

    /// <summary>In whole gatherings, and so 0 until this one ends.</summary>
    public long GetArmyCollectCurValue(int armyIndex) =>
        Gathering(armyIndex) is { } work && work.endTime > work.startTime
            ? (ServerNow - work.startTime) / (work.endTime - work.startTime)
            : 0;

    public long GetArmyCollectNum(int armyIndex) =>
        Gathering(armyIndex) is { } work ? work.collectNum + (work.collectSpeed * (ServerNow - work.lastSpeedChangeTime) / SpeedScale) : 0;

    /// <summary>The load that a gathering army has still free.</summary>
    public float GetArmyWeight(int armyIndex)
    {
        if (Proxy<TroopProxy>().GetArmyByIndex(armyIndex) is not { collectResource: { } work, targetArg: { } target } army
            || Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(target.targetObjectIndex) == null)
            return 0;

        var weight = Math.Max(1, GetAllianceBuildingResWeight((RssType)work.guildBuildType));
        var gathered = work.collectSpeeds?.Sum(stretch => weight * ((float)stretch.collectSpeed / SpeedScale * stretch.collectTime)) ?? 0;
        var carried = army.resourceLoads?.Sum(load => WeightOf(GetResType(load), load.load)) ?? 0;
        var factor = Proxy<TroopProxy>().GetTroopsSpaceMulti(army.mainHeroId, army.deputyHeroId);
        return MarchRules.Load(MarchRules.BareLoad(Data, TroopProxy.ByTemplate(army.soldiers)), factor) - carried - gathered;
    }

    /// <summary>What so much of a resource weighs; nothing if the resource is unknown.</summary>
    public long WeightOf(int resource, long amount) => resource > 0 ? amount * MarchRules.Weight(Data, resource) : 0;

    private static ResourceCollectInfo? Gathering(int armyIndex) => Proxy<TroopProxy>().GetArmyByIndex(armyIndex)?.collectResource;

    private static int ResourceOfPoint(int configId) => Data.Find<ResourceGatherTypeDefine>(configId)?.type ?? 0;

    private static int ResourceOfBuilding(int configId) => Data.Find<AllianceBuildingTypeDefine>(configId)?.gatherType ?? 0;
}
