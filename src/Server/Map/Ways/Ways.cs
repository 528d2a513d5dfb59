using System.Numerics;

namespace Server;

/// <summary><c>bool Name(Turn, Player, MapPoint pass)</c>: whether the pass that stands there lets the player's people through.</summary>
internal sealed class OpensPassAttribute : HookAttribute;

/// <summary>The ways that marches, scouts and caravans take.</summary>
internal static class Ways
{
    /// <summary>Null if water, mountains or a pass that is closed to the player are in the way.</summary>
    public static MapPoint[]? Find(Turn turn, Player player, MapPoint from, MapPoint to)
    {
        var openers = Hook<OpensPassAttribute, Func<Turn, Player, MapPoint, bool>>.All;
        return Find(turn, from, to, gate => openers.Any(hook => hook.Run(turn, player, PointOf(gate.Middle))));
    }

    /// <summary>Nobody is kept from going home by a pass that has closed behind them.</summary>
    public static MapPoint[] Home(Turn turn, Player player, MapPoint from)
    {
        var home = Castles.Of(turn, player).Place;
        return Find(turn, player, from, home) ?? Find(turn, from, home, _ => true) ?? [from, home];
    }

    /// <summary>Whether one can be sent to stand there: on land, and not in the gate of a pass.</summary>
    public static bool CanStand(Turn turn, MapPoint place) =>
        Land.Of(turn).IsDry(place, 0) && !Land.Of(turn).Ways.Gates.Any(gate => gate.Holds(Land.UnitsOf(place)));

    /// <summary>The part of a way between the rims of two things. Where they touch, that is a single step.</summary>
    public static MapPoint[] Between(MapPoint[] way, long fromRadius, long toRadius)
    {
        var rest = Paths.Rest(way, Math.Min(fromRadius, Paths.Length(way) - toRadius));
        MapPoint[] trimmed = [.. Enumerable.Reverse(Paths.Rest([.. Enumerable.Reverse(rest)], toRadius))];
        return trimmed.Length > 1 ? trimmed : [rest[0], rest[0]];
    }

    private static MapPoint[]? Find(Turn turn, MapPoint from, MapPoint to, Func<Gate, bool> isOpen) =>
        (turn.World.WaySearch ??= new WaySearch(Land.Of(turn).Ways)).Find(Land.UnitsOf(from), Land.UnitsOf(to), isOpen) is { } way
            ? [from, .. way[1..^1].Select(PointOf), to]
            : null;

    private static MapPoint PointOf(Vector2 units) => new((long)(units.X * 1000d), (long)(units.Y * 1000d));
}
