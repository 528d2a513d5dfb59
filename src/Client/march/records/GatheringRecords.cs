// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The gathering of the armies in <see cref="ArmyRecords"/>.</summary>
public static class GatheringRecords
{
    /// <summary>The records hold speeds in ten-thousandths of a unit a second.</summary>
    private const long SpeedScale = 10000;

    extension(ArmyInfoHelp weights)
    {
        public int GetResType(ResourceCollectInfo info) => info.resourceId < 1
            ? ArmyInfoHelp.ResourceOfBuilding((int)info.guildBuildType)
            : ArmyInfoHelp.ResourceOfPoint((int)info.resourceTypeId);

        public long GetArmyCollectResidueTime(int armyIndex) => Gathering(armyIndex) is { } work ? work.endTime - ServerNow : 0;

        public long GetArmyCollectMaxTime(int armyIndex) => Gathering(armyIndex) is { } work ? work.endTime - work.startTime : 0;

        /// <summary>In whole gatherings, and so 0 until this one ends.</summary>
        public long GetArmyCollectCurValue(int armyIndex) => Gathering(armyIndex) is { } work && work.endTime > work.startTime
            ? (ServerNow - work.startTime) / (work.endTime - work.startTime)
            : 0;

        public long GetArmyCollectNum(int armyIndex) => Gathering(armyIndex) is { } work
            ? work.collectNum + (work.collectSpeed * (ServerNow - work.lastSpeedChangeTime) / SpeedScale)
            : 0;

        /// <summary>The load that a gathering army has still free.</summary>
        public float GetArmyWeight(int armyIndex)
        {
            if (Proxy<TroopProxy>().GetArmyByIndex(armyIndex) is not { collectResource: { } work, targetArg: { } target } army
                || Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(target.targetObjectIndex) == null)
                return 0;

            var weight = Math.Max(1, weights.GetAllianceBuildingResWeight((RssType)work.guildBuildType));
            var gathered = work.collectSpeeds?.Sum(stretch => weight * ((float)stretch.collectSpeed / SpeedScale * stretch.collectTime)) ?? 0;
            var carried = army.resourceLoads?.Sum(load => weights.WeightOf(weights.GetResType(load), load.load)) ?? 0;
            var factor = ArmyFigures.LoadFactor(army.mainHeroId, army.deputyHeroId);
            return MarchRules.Load(MarchRules.BareLoad(Data, SoldierInfos.ByTemplate(army.soldiers)), factor) - carried - gathered;
        }
    }

    private static ResourceCollectInfo? Gathering(int armyIndex) => Proxy<TroopProxy>().GetArmyByIndex(armyIndex)?.collectResource;
}
