// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

public static partial class PosHelper
{
    /// <summary>
    /// Keeps the fraction, unlike the overload for a pair of ints: 1500 becomes 1.5 here and 1
    /// there.
    /// </summary>
    public static Vector3 ServerUnitToClientUnit(PosInfo pos) => ServerPosToClient(pos);

    public static Vector3 ServerPosToClient(PosInfo pos) => UnitV2ToClientUnitV3(ServerPosToClientV2(pos));

    /// <summary>
    /// Does not pass through OnMap as the vector2d overload does, so a place outside the map's
    /// bounds is not pulled back to the edge.
    /// </summary>
    public static Vector2 ServerPosToClientV2(PosInfo pos) => ServerUnitToClientUnit_Vec2(new Vector2(pos.x, pos.y));

    public static (int x, int y) ServerUnitToClientPos(PosInfo pos) => (ServerUnitToClientPos(pos.x), ServerUnitToClientPos(pos.y));

    /// <inheritdoc cref="ServerPosToLocal(Protomsg.vector2d)"/>
    public static Vector2 ServerPosToLocal(PosInfo pos) => new(pos.x / ServerToClientShow, pos.y / ServerToClientShow);

    public static string FormatServerPos(PosInfo pos) => GetLinkPosText(ServerPosToLocal(pos));

    public static string FormatServerNodeAndPos(string gameNode, PosInfo pos) =>
        Text(KingdomAndPlaceText, gameNode, pos.x / ServerToClientShow, pos.y / ServerToClientShow);
}
