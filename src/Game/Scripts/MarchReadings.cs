/*
 * Registers named readings in a ScriptNumbers. Each is a function that looks up the marches, the
 * city or the camera when it is called, so nothing is cached here. Distances run between shown
 * positions on the ground and lose their fraction. The Near methods turn an offset from the city
 * into a place, for the "off" reading and for Road's "near".
 */
using System.Numerics;
using Client;

namespace Launcher;

/// <summary>The player's marches as a script counts and measures them. Lengths are whole client units.</summary>
internal static class MarchReadings
{
    private static List<ArmyLandObjData> Marches => Proxy<TroopProxy>().GetPlayerArmys();

    private static Vector2 City => Proxy<CityBuildingProxy>().RolePos;

    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["marches"] = status =>
            Marches.Count(army => status == "" || TroopHelp.IsHaveState(army.armyStatus, Enum.Parse<ArmyStatus>(status, ignoreCase: true)));
        // A path of five points has 3 bends. The appended 0 answers when there are no marches and
        // keeps a shorter path from giving a negative number.
        numbers.Readings["bends"] = _ => Marches.Select(army => army.movePath.Count - 2).Append(0).Max();
        // Each pair is measured from both sides, which does not change the minimum. Fewer than two
        // marches give no pair, and so 0.
        numbers.Readings["apart"] = _ => (long)Marches
            .SelectMany(one => Marches.Where(other => other != one).Select(other => Vector2.Distance(PlaceOf(one), PlaceOf(other))))
            .DefaultIfEmpty().Min();
        numbers.Readings["off"] = place => (long)Marches.Select(army => Vector2.Distance(PlaceOf(army), Near(place)))
            .DefaultIfEmpty().Max();
        numbers.Readings["east"] = _ => (long)(WorldMainCamera.Instance!.GetViewCenter().X - City.X);
    }

    /// <summary>The ground so many units east and north of the player's city.</summary>
    public static Vector3 Near(Vector2 offset) => PosHelper.UnitV2ToClientUnitV3(City + offset);

    public static Vector2 Near(string offset) =>
        offset.Split(',') is [var x, var y] && int.TryParse(x, out var east) && int.TryParse(y, out var north)
            ? Near(new Vector2(east, north)).XZ()
            : throw new ScriptException($"\"{offset}\" is no place.");

    private static Vector2 PlaceOf(ArmyLandObjData army) => TroopHelp.GetShownPos(army).XZ();
}
