namespace Server;

/// <summary>A building either works or is upgraded, never both.</summary>
internal static class Workplaces
{
    /// <summary>What waits to be collected counts. All hospitals work on their one queue.</summary>
    public static bool IsWorking(Turn turn, Player player, Building building) => building.Kind switch
    {
        EnumCityBuildingType.Academy => TimedWork.Of(turn, player, WorkKind.Research).Count > 0,
        EnumCityBuildingType.Hospital => TimedWork.Of(turn, player, WorkKind.Healing).Count > 0,
        _ => TimedWork.In(turn, player, WorkKind.Training, SoldierRules.TypeTrainedIn(building.Type)) != null,
    };

    /// <summary>A building of the type that can be given work; refuses if the city has none, or builders are at each.</summary>
    public static Building Require(Turn turn, Player player, EnumCityBuildingType type)
    {
        var buildings = Building.Of(turn, player).FindAll(building => building.Kind == type);
        Refusal.Unless(buildings.Count > 0, ErrorCode.KEccityBuildingNotExisit);
        return buildings.Find(building => Builders.WorkOn(turn, player, building) == null) ?? throw new Refusal(ErrorCode.KEccityUpgrading);
    }
}
