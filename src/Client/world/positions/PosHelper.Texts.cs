namespace Client;

// Coordinates as players read them. Unlike the conversions, these round down.
public static partial class PosHelper
{
    private const int PlaceText = 300032, KingdomAndPlaceText = 910010;

    /// <param name="pos">In client units.</param>
    public static string FormatClientPosToUnit(Vector2 pos) => Text(PlaceText, Shown(pos.X), Shown(pos.Y));

    /// <param name="pos">A map position.</param>
    public static string GetLinkPosText(Vector2 pos) => Text(PlaceText, pos.X, pos.Y);

    /// <summary>Keeps the fractions.</summary>
    public static string FormatServerPos(Vector2 pos) => Text(PlaceText, pos.X / ServerToClientShow, pos.Y / ServerToClientShow);

    /// <param name="pos">In client units.</param>
    public static string FormatPos(string gameNode, Vector2 pos) => FormatPos(gameNode, pos.X, pos.Y);

    public static string FormatPos(string gameNode, float x, float y) => Text(KingdomAndPlaceText, gameNode, Shown(x), Shown(y));

    private static int Shown(float clientUnit) => Mathf.FloorToInt(clientUnit / Const6);
}
