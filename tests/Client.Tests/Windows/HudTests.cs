/*
 * Tests the elements that float over objects of the world and are placed anew as the camera moves.
 * Over registers one above a scene object and records its init and close callbacks; Loaded shows
 * it and waits for its asset. The camera starts at a distance of 224, on which the expected scales
 * and ranges below depend.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class HudTests : ClientTest
{
    private readonly WorldMainCamera _camera;
    private readonly List<string> _calls = [];

    public HudTests()
    {
        Boot();
        _camera = WorldCamera.At(3000, 3000, 224);
    }

    [Fact]
    public void An_element_is_over_its_object_in_the_frame_in_which_the_camera_moves_and_goes_with_the_object()
    {
        var hud = Loaded(Over(3000.5f, 3000.3f).SetPosOffset(new Vector2(0, 100)).SetScaleAutoAnchor(true).SetDefaultCameraDxf(112));
        _camera.ViewTerrainPos(3001, 2999, 100);

        for (var frame = 0; frame < 8; frame++)
        {
            Step();
            // The offset was set for a camera distance of 112. At 224 everything is half as large,
            // so 100 becomes 50. The check runs in every frame of the move, since an element
            // placed one frame late would miss the tolerance.
            var expected = _camera.GetCamera().WorldToScreenPoint(hud.targetObj!.Position).XY() + new Vector2(0, 50);
            Assert.True(Vector2.Distance(expected, hud.rectTran!.LocalToScreen(Vector2.Zero)) < 0.6f);
        }

        hud.targetObj!.Destroy();
        Clock.Run(0.3);
        hud.Close();
        // Destroying the object has already closed the element, so the explicit Close adds no
        // second callback.
        Assert.Equal(["init", "close"], _calls);
        Assert.True(hud.uiObj.IsMissing());
    }

    [Fact]
    public void Out_of_its_range_it_is_unseen_and_untouchable_and_says_so_once()
    {
        var hud = Loaded(Over(3000, 3000).SetCameraLodDist(0, 224, (isOut, _) => _calls.Add($"{isOut}")));

        _camera.SetCameraDxf(247.5f, WorldCamera.AtOnce);
        Step(3);
        Assert.Equal((0, false), (hud.canvasGroup!.Alpha, hud.canvasGroup.BlocksRaycasts));
        _camera.SetCameraDxf(85.25f, WorldCamera.AtOnce);
        Step(3);

        // The start at 224 still counts as inside the range. Each change is then reported once,
        // although three frames pass after it.
        Assert.Equal(["init", "False", "True", "False"], _calls);
        Assert.Equal(1, hud.canvasGroup.Alpha);
        Assert.True(hud.uiObj!.LocalScale.X > 1.2f);
    }

    [Fact]
    public void The_nearer_of_two_is_drawn_on_top_also_after_they_have_passed_each_other()
    {
        var (near, far) = (Loaded(Over(3000, 2999)), Loaded(Over(3000, 3001)));
        Assert.True(near.uiObj!.SiblingIndex > far.uiObj!.SiblingIndex);

        // A later sibling is drawn on top. Moving the near object from z 2999 to 3004 puts it
        // behind the other at 3001, so the order must turn.
        near.targetObj!.Position += new Vector3(0, 0, 5);
        Step();

        Assert.True(near.uiObj.SiblingIndex < far.uiObj.SiblingIndex);
    }

    [Fact]
    public void One_that_is_closed_while_it_loads_never_appears()
    {
        Over(3000, 3000).Show().Close();
        Step(10);

        // Close is reported even though the element was never initialized.
        Assert.Equal(["close"], _calls);
        Assert.Empty(CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object.GetAllInChildren<Graphic>());
    }

    [Fact]
    public void A_callback_that_throws_holds_no_other_element_back()
    {
        var healthy = Loaded(Over(3000, 3000));
        var before = healthy.uiObj!.Position;
        Loaded(Over(3001, 3000).SetUpdateCallback(() => throw new InvalidOperationException("broken bubble")));

        // The move gives the healthy element a new place, so a changed position proves that it was
        // updated although the other one threw.
        _camera.ViewTerrainPos(3001, 3000, WorldCamera.AtOnce);
        Step();

        Assert.NotEqual(before, healthy.uiObj.Position);
        Assert.NotEmpty(TakeExceptions());
    }

    private HUDUI Over(float x, float z) => HUDUI
        .Register(UI_Item_UpgradeView.VIEW_NAME, typeof(UI_Item_UpgradeView), HUDLayer.city_top,
        new SceneObject("Farm") { Position = new(x, 0, z) })
        .SetInitCallback(_ => _calls.Add("init")).SetCloseCallback(_ => _calls.Add("close"));

    private HUDUI Loaded(HUDUI hud)
    {
        hud.Show();
        StepUntil(() => hud.assetLoadFinish);
        // One more frame after the load lets the element take its place before a test reads it.
        Step();
        return hud;
    }
}
