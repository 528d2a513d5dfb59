/*
 * Flies the camera to a place named in a mail's link. Both public jumps parse the text with
 * PlaceOf, close the mailbox and end in FlyTo; they differ in how they turn the numbers into
 * client units.
 */
namespace Client;

// Links in mails name a place as "x,y" in server units.
public sealed partial class EmailProxy
{
    private const float FlightMilliseconds = 1000;
    private const float HalfMapPosition = PosHelper.Const6 / 2;

    /// <summary>To the middle of the map position that holds the place.</summary>
    public void CoordinateJump(string text)
    {
        if (PlaceOf(text) is not var (x, y))
            return;

        UI.s_Email.Close();
        FlyTo(x / PosHelper.ServerToClientShow * PosHelper.Const6, y / PosHelper.ServerToClientShow * PosHelper.Const6);
    }

    /// <summary>
    /// Converts the exact server position and first cancels the camera's following of a target.
    /// </summary>
    public void CoordinateJumpForServerPos(string text)
    {
        if (PlaceOf(text) is not var (x, y))
            return;

        UI.s_Email.Close();
        Notify(CmdConstant.CancelCameraFollow);
        FlyTo(PosHelper.ServerUnitToClientUnit(x), PosHelper.ServerUnitToClientUnit(y));
    }

    /// <summary>
    /// Parts after the second are ignored: "120,340,7" gives (120, 340). "120" or "a,b" gives null,
    /// and the mailbox then stays open.
    /// </summary>
    private static (int x, int y)? PlaceOf(string text) =>
        text.Split(',') is [var first, var second, ..] && int.TryParse(first, out var x) && int.TryParse(second, out var y) ? (x, y) : null;

    private static void FlyTo(float x, float z)
    {
        if (WorldMainCamera.Instance is not { } camera)
            return;

        // Height and position get the same duration, so both movements end together.
        camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), FlightMilliseconds);
        camera.ViewTerrainPos(x + HalfMapPosition, z + HalfMapPosition, FlightMilliseconds);
    }
}
