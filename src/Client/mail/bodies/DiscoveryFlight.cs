/*
 * Closes the mail window and flies the camera to a discovered place. Both public methods go
 * through Fly, which sets the camera's level first and then moves it. Caves and villages are
 * viewed at the Near level from the start, while passes and temples are reached at the Far level
 * and followed by Descend. On a first visit a marker, a mail request and a pause come before that
 * descent.
 */
using Protomsg;

namespace Client;

/// <summary>Takes the camera from a discovery's report to its place.</summary>
public static class DiscoveryFlight
{
    private const string Near = "map_tactical", Far = "TacticsToStrategy1";
    private const string MarkerEffect = "operation_2010";
    private const float DescentMilliseconds = 500;

    public static void JumpToCaveOrValliage(vector2d place) => Fly(place, Near, null);

    /// <summary>The first visit lifts the fog around the place.</summary>
    public static void JumpToPassOrTemple(vector2d place, long mailId, bool isExplored) =>
        Fly(place, Far, isExplored ? Descend : () => CoreUtils.assetService.Instantiate(MarkerEffect, marker =>
        {
            marker.Position = MiddleOf(place);
            // Runs only after arrival, so nothing is requested for an explored place or without a
            // camera.
            Timer.Start(1, () => Proxy<EmailProxy>().MailOperatorRequest([mailId], OperatorType.DoFunction), owner: marker);
            Timer.Start(2, () =>
            {
                Descend();
                CoreUtils.assetService.Destroy(marker);
            }, owner: marker);
        }));

    private static Vector3 MiddleOf(vector2d place)
    {
        // The half moves the point from the position's corner to its middle: local (10, 20)
        // becomes (10.5, 20.5) before scaling.
        var middle = (PosHelper.ServerPosToLocal(place) + new Vector2(0.5f)) * PosHelper.Const6;
        return new Vector3(middle.X, 0, middle.Y);
    }

    private static void Fly(vector2d place, string level, Action? arrived)
    {
        UI.s_Email.Close();
        Notify(CmdConstant.CancelCameraFollow);
        if (WorldMainCamera.Instance is not { } camera)
            return;

        var (middle, time) = (MiddleOf(place), Data.Config.scoutcameramovetime);
        // The move starts from the callback of the level change, and arrived is handed on to the
        // move.
        camera.SetCameraDxf(camera.getCameraDxf(level), time, () => camera.ViewTerrainPos(middle.X, middle.Z, time, arrived));
    }

    private static void Descend() =>
        WorldMainCamera.Instance?.SetCameraDxf(WorldMainCamera.Instance.getCameraDxf(Near), DescentMilliseconds);
}
