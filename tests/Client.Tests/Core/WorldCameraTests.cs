/*
 * Checks the world camera's dragging, gliding, zooming, flights and locks, using simulated input
 * and a stepped clock. The constructor boots the client and places the camera over (3000, 3000) at
 * zoom 980, where each case begins. Gestures come from InputFeed, or from _hand when a whole drag,
 * tap or wheel turn is wanted; Ground then tells which map point lies under a screen point.
 * Callbacks write into _calls, so that one comparison covers both their number and their order.
 */
namespace Client.Tests;

public sealed class WorldCameraTests : ClientTest
{
    private readonly WorldMainCamera _camera;
    private readonly ScriptDriver _hand;
    private readonly List<string> _calls = [];

    public WorldCameraTests()
    {
        Boot();
        Step(2);
        (_camera, _hand) = (WorldCamera.At(3000, 3000, 980), new ScriptDriver(Clock));
    }

    /// <summary>
    /// Requests outside the limits end at the nearest limit: 10 becomes 76.125 and a million
    /// becomes 300000. The tolerance grows with the value, from about 0.0008 at 80 to 3 at 300000.
    /// </summary>
    [Theory]
    [InlineData(10, 76.125f)]
    [InlineData(80, 80)]
    [InlineData(1234.5f, 1234.5f)]
    [InlineData(50_000, 50_000)]
    [InlineData(1e6f, 300000)]
    public void A_zoom_is_met_exactly_within_the_limits(float asked, float reached)
    {
        _camera.SetCameraDxf(asked, WorldCamera.AtOnce);

        Assert.Equal(reached, _camera.getCurrentCameraDxf(), reached * 1e-5f);
        AssertNear(new Vector2(3000), Ground(new Vector2(720, 405)));
    }

    [Fact]
    public void A_drag_keeps_the_ground_under_the_pointer_and_only_a_fling_glides_on()
    {
        var (from, to) = (new Vector2(400, 300), new Vector2(900, 550));
        var held = Ground(from);
        _camera.AddMapClickListner((_, _) => _calls.Add("click"));
        InputFeed.MovePointer(from);
        InputFeed.Press();
        Step();
        InputFeed.MovePointer(to);
        // The pointer rests for 0.2 seconds before the release, so its speed is gone and the
        // ground stays where it was left.
        Clock.Run(0.2);
        InputFeed.Release();
        Clock.Run(0.5);
        AssertNear(held, Ground(to));

        // This drag is let go while moving, so the camera glides on. Dragging right and up moves
        // the view towards smaller X and Y, hence the two "less than" checks.
        _hand.Drag(from, to, 0.2);
        var released = _camera.viewCenter;
        Clock.Run(2.1);

        Assert.True(_camera.viewCenter.X < released.X - 2 && _camera.viewCenter.Y < released.Y - 1);
        Assert.False(_camera.IsSlipping());
        // Neither drag may count as a click; the tap that follows adds the only one.
        Assert.Empty(_calls);
        _hand.Tap(from);
        Assert.Equal(["click"], _calls);
        AssertNear(Ground(from), _camera.GetTouchMovePos());
    }

    [Fact]
    public void After_a_slow_frame_a_fling_glides_no_faster_than_the_finger_was()
    {
        InputFeed.MovePointer(new Vector2(900, 400));
        InputFeed.Press();
        Step();
        var start = _camera.viewCenter.X;
        InputFeed.MovePointer(new Vector2(700, 400));
        // One single frame of 0.2 seconds carries the whole 200 pixels, so the finger's speed has
        // to be worked out from that long frame.
        Clock.Step(0.2);
        var dragged = _camera.viewCenter.X - start;
        InputFeed.Release();
        Clock.Run(1);

        // The glide is measured as a share of the dragged distance: with 10 units dragged, 3 to 15
        // more are accepted.
        Assert.InRange((_camera.viewCenter.X - start - dragged) / dragged, 0.3, 1.5);
    }

    [Fact]
    public void The_edge_gives_way_a_little_and_springs_back()
    {
        // X = 0 is the edge of the map. The drag pulls the centre past it to a slightly negative
        // X, and it returns within 0.2 seconds of the release.
        WorldCamera.At(0, 3000, 980);

        _hand.Drag(new Vector2(100, 400), new Vector2(1400, 400), 1);
        Assert.InRange(_camera.viewCenter.X, -4.4f, -0.5f);

        Clock.Run(0.2);
        Assert.Equal(0, _camera.viewCenter.X, 0.01f);
    }

    [Fact]
    public void The_wheel_zooms_about_the_pointer_and_springs_back_from_too_near()
    {
        var pointer = new Vector2(1100, 200);
        var held = Ground(pointer);

        _hand.TurnWheel(pointer, 3);
        Assert.True(_camera.getCurrentCameraDxf() < 900);
        // The zoom keeps the point under the pointer fixed, not the centre of the view.
        AssertNear(held, Ground(pointer));

        // Forty more wheel steps push the zoom against its near limit; after 0.6 seconds it has to
        // rest exactly on that limit.
        for (var turn = 0; turn < 4; turn++)
            _hand.TurnWheel(pointer, 10);
        Clock.Run(0.6);
        Assert.Equal(_camera.getcamraInfo_min_dxf(), _camera.getCurrentCameraDxf(), 0.01f);
    }

    [Fact]
    public void Every_move_and_zoom_calls_back_and_frees_the_windows()
    {
        _camera.ViewTerrainPos(100, 100, 1000, () => _calls.Add("first move"));
        _camera.SetCameraDxf(2000, 500, () => _calls.Add("first zoom"));
        // Asked while the first zoom is running. It does not redirect the camera, which still ends
        // at 2000, yet its callback must come.
        _camera.SetCameraDxf(300, 100, () => _calls.Add("second zoom"));
        Step(5);
        Assert.False(Engine.UI.EventDispatcher.Enabled);

        // Interrupts the first move: when this call returns, both moves have called back, in the
        // order they were asked for. The target X of 9999 is cut to 7200.
        _camera.ViewTerrainPos(9999, 50, 1000, () => _calls.Add("second move"));
        Assert.Equal(["first move", "second move"], _calls);
        Clock.Run(0.5);

        Assert.Equal(["first zoom", "second zoom"], _calls[2..]);
        Assert.Equal((new Vector2(7200, 50), 2000), (_camera.viewCenter, (int)MathF.Round(_camera.getCurrentCameraDxf())));
        Assert.True(Engine.UI.EventDispatcher.Enabled);
    }

    [Fact]
    public void The_command_locks_the_hand_for_as_long_as_it_flies()
    {
        // Move and zoom times add up: 500 + 500 ms keep the drag locked at 0.9 seconds and free it
        // by 1.1.
        Notify(CmdConstant.MoveCameraCmd,
            new CameraCmd.Param { terrainPos = new(10, 20), moveTime = 500, zoomTime = 500, cameraId = "init" });
        Clock.Run(0.9);
        Assert.False(_camera.canDrag);

        Clock.Run(0.2);
        Assert.Equal((true, new Vector2(10, 20), 150), (_camera.canDrag, _camera.viewCenter, _camera.getCurrentCameraDxf()));
    }

    [Fact]
    public void Whoever_lets_go_of_the_camera_frees_nothing_that_others_hold()
    {
        // Three parties lock the camera here: this holder, SetCanDrag and the flight. The flight's
        // end frees zoom and click only, and SetCanDrag(true) lifts only its own lock, so dragging
        // returns with Release.
        _camera.Hold(this, CameraGesture.Drag);
        _camera.SetCanDrag(false);
        Notify(CmdConstant.MoveCameraCmd, new CameraCmd.Param { zoomTime = 100, dfx = 500 });
        Clock.Run(0.3);
        Assert.Equal((false, true, true), (_camera.canDrag, _camera.canZoom, _camera.canClick));

        _camera.SetCanDrag(true);
        Assert.False(_camera.canDrag);
        _camera.Release(this);
        Assert.True(_camera.canDrag);
    }

    /// <summary>
    /// Zooms from 500 to 3600, both included, are kept; 499 and 3601 are replaced by 980. Server
    /// units are divided by 1000, so 12000 becomes 12; otherwise 12000 is cut to the map's 7200.
    /// </summary>
    [Theory]
    [InlineData(499, false, 7200, 6500, 980)]
    [InlineData(500, true, 12, 6.5f, 500)]
    [InlineData(3600, true, 12, 6.5f, 3600)]
    [InlineData(3601, true, 12, 6.5f, 980)]
    public void A_jump_ends_at_a_zoom_from_which_the_place_is_seen(float zoom, bool inServerUnits, float x, float z, float endZoom)
    {
        _camera.SetCameraDxf(zoom, WorldCamera.AtOnce);

        GameHelper.CoordinateJumpMarkerPos(12000, 6500, inServerUnits);
        Clock.Run(1.1);

        Assert.Equal((new Vector2(x, z), endZoom), (_camera.viewCenter, _camera.getCurrentCameraDxf()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_raised_floor_pulls_out_only_a_camera_that_is_below_it_at_the_next_placement(bool isBelow)
    {
        const float Addition = 200;
        var rest = _camera.getcamraInfo_min_dxf() + Addition;
        _camera.SetCameraDxf(isBelow ? rest - 2 : rest + 100, WorldCamera.AtOnce);

        // Raising the floor is followed by a placement, which lifts a camera from rest - 2 to rest
        // and leaves one at rest + 100 alone.
        _camera.setAdditionHeightForMinDxf(Addition);
        _camera.ViewTerrainPos(5, 5, WorldCamera.AtOnce);
        Assert.Equal(isBelow ? rest : rest + 100, _camera.getCurrentCameraDxf(), 0.01f);

        // The raise is used up by the first placement: the same low zoom now survives the next
        // one.
        _camera.SetCameraDxf(rest - 2, WorldCamera.AtOnce);
        _camera.ViewTerrainPos(6, 6, WorldCamera.AtOnce);
        Assert.Equal(rest - 2, _camera.getCurrentCameraDxf(), 0.01f);
    }

    [Fact]
    public void A_reload_takes_the_old_logins_listeners_off_the_camera()
    {
        _camera.AddViewChange((_, _, _) => _calls.Add("view"));

        Notify(CmdConstant.ReloadGame);
        _camera.ViewTerrainPos(5, 5, WorldCamera.AtOnce);

        Assert.Empty(_calls);
    }

    [Fact]
    public void What_is_out_of_view_misses_zooms_and_catches_up_once_when_it_returns()
    {
        // Stands far from the camera at (3000, 3000), so out of view. The curve makes its scale
        // zoom / 1000: 0.98 at 980 and 0.224 at 224.
        var village = new SceneObject("Village") { Position = new Vector3(100, 0, 100) }
            .Add(new LevelDetailVilliage { IsCalcInCameraView = true, m_scale_curve = Curve.Linear(0, 0, 1000, 1) });
        LevelDetailCamera.instance!.AddLodChange((before, level) => _calls.Add($"{before}>{level}"));
        Step();

        _camera.SetCameraDxf(224, WorldCamera.AtOnce);
        Assert.Equal(0.98f, village.Object.LocalScale.X, 0.001f);
        _camera.ViewTerrainPos(100, 100, WorldCamera.AtOnce);

        Assert.Equal(0.224f, village.Object.LocalScale.X, 0.001f);
        // The level changed once, with the zoom; moving the camera afterwards must not report it
        // again.
        Assert.Equal(["1>0"], _calls);
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.05f, $"{expected} {actual}");

    /// <summary>
    /// Throws if the screen point meets no ground, so callers pass points that look onto the map.
    /// </summary>
    private Vector2 Ground(Vector2 screenPoint) => _camera.GroundAt(screenPoint)!.Value;
}
