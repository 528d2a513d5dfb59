/*
 * Finds the name and the place of what a warning is aimed at, for the link in a warning's row.
 * Both are looked up from the map's live objects at each call, so the answers change as the target
 * moves or changes state. A caravan is taken to be bound for the player's own city, without
 * looking up its target. A garrisoned army is named after the place it holds, so that case has to
 * come before the one for armies in general.
 */
using static Client.ArmyStatus;

namespace Client;

/// <summary>What a warning is about: one of the player's things, by name and place.</summary>
public static class WarnTarget
{
    private const int CityText = 200034, GatherersText = 200035, TroopText = 200036, CityOfText = 300056;

    /// <summary>Empty for something that is not on the map.</summary>
    public static string NameOf(WarWarningData warning) => warning.WarningType == WarWarningType.Transport
        ? Text(CityText)
        : TroopHelp.GetLandObjData(warning.TargetEntityId) switch
        {
            CastleLandObjData => Text(CityText),
            ArmyLandObjData army when TroopHelp.IsHaveState(army.armyStatus, GARRISONING) =>
                TroopHelp.GetLandObjData(army.marchTargetId) is CastleLandObjData city
                    ? Text(CityOfText, city.playerName)
                    : PlaceName(TroopHelp.GetLandObjData(army.marchTargetId)),
            ArmyLandObjData army => Text(TroopHelp.IsHaveState(army.armyStatus, COLLECTING) ? GatherersText : TroopText),
            var place => PlaceName(place),
        };

    /// <summary>In client units; nothing for something that is not on the map.</summary>
    public static Vector3 PlaceOf(WarWarningData warning)
    {
        // An object that moves gives its present position, and others the fixed one. A target that
        // is not found gives zero, which is converted like any other position.
        var place = warning.WarningType == WarWarningType.Transport
            ? Proxy<CityBuildingProxy>().RolePos
            : TroopHelp.GetLandObjData(warning.TargetEntityId) switch
            {
                MovingLandObjData mover => mover.GetMovePos(),
                { } target => target.objectPos,
                null => Vector2.Zero,
            };
        return PosHelper.UnitV2ToClientUnitV3(place);
    }

    /// <summary>
    /// Covers only holy lands and guild buildings. Anything else, a null place, or a building
    /// without a row in the table gives an empty name.
    /// </summary>
    private static string PlaceName(LandObjDataBase? place) => place switch
    {
        HolyLandObjData land => AllianceHolyLands.NameOf(land.configId, land is PassLandObjData),
        GuildBuildingLandObjData building =>
            Data.Find<AllianceBuildingTypeDefine>(AllianceBuildings.GetBuildServerTypeToConfigType(building.objectType)) is { } row
                ? Text(row.l_nameId)
                : "",
        _ => "",
    };
}
