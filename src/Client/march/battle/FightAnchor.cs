namespace Client;

/// <summary>Where the fight of an entity is shown: at its own object, or at the building that its march is in.</summary>
internal static class FightAnchor
{
    /// <param name="id">The entity.</param>
    /// <param name="isBuilding">False for a march in the open, which has a front of its own.</param>
    public static SceneObject? GetTargetGameObject(long id, out bool isBuilding)
    {
        var data = TroopHelp.GetLandObjData(id);
        var building = data is ArmyLandObjData ? GetBuildingID(id) : id;
        isBuilding = building != 0;
        return (isBuilding ? TroopHelp.GetLandObjData(building) : data)?.gameobject.OrNull();
    }

    /// <summary>The same for whatever has an army.</summary>
    public static SceneObject? OfFighter(long id) => TroopHelp.GetLandObjData(id) is IArmyData ? GetTargetGameObject(id, out _) : null;

    /// <returns>0 for anything but a march that gathers or garrisons.</returns>
    public static long GetBuildingID(long id) => TroopHelp.GetArmyLandObjData(id) switch
    {
        { } army when TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.COLLECTING) => army.collectEntityId,
        { } army when TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.GARRISONING) => id,
        _ => 0,
    };

    public static long ShownId(long id) =>
        TroopHelp.GetArmyLandObjData(id) is { } army && army.gameobject.IsMissing() ? GetBuildingID(id) : id;

    public static void TurnTowards(SceneObject effect, Vector3 target) =>
        effect.Angles = new Vector3(0, TroopHelp.GetAngle(effect.Position, target), 0);
}
