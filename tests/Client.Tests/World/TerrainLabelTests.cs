/*
 * Puts one label on the HUD layer and compares, in screen pixels, where it lies with where the
 * camera projects its point of the map. The expected offsets, scales and distances come from the
 * current UIZoomCurve, evaluated at the zoom of the tests, so they follow a change of the curves.
 * Label and manager do their work while frames pass, hence the Step or Clock.Run before a look.
 */
using Engine.UI;
using static Client.TerrainUIItem;

namespace Client.Tests;

public class TerrainLabelTests : ClientTest
{
    private const float Zoom = 980;

    private static readonly Vector3 s_place = new(3000, 0, 3000);

    private readonly WorldMainCamera _camera;
    private readonly TerrainUIItem _label;

    public TerrainLabelTests()
    {
        Boot();
        _camera = WorldCamera.At(s_place.X, s_place.Z, Zoom);
        _label = Assets.Instantiate("UI_Sample_Label", CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object).Get<TerrainUIItem>()!;
    }

    private static UIZoomCurve Curves => UIZoomCurve.Current!;

    [Fact]
    public void A_label_keeps_to_its_point_while_the_camera_moves_and_is_larger_low_on_the_screen()
    {
        _label.SetUIType(TerrainUIType.CastleTitle);
        _label.SetPosition(s_place.X, 0, s_place.Z);
        var offset = Curves.CastleTitleOffsetCurve!.Evaluate(Zoom);
        // The view moves 40 beyond the label's place, which brings the label lower on the screen
        // and so enlarges it at the end by 0.2 * 14 / 30, about 0.093.
        _camera.ViewTerrainPos(s_place.X + 5, s_place.Z + 40, 200);

        for (var frame = 0; frame < 15; frame++)
        {
            Step();
            AssertOver(s_place + new Vector3(0, offset, offset));
        }

        Assert.Equal(Curves.AllUIScaleCurve!.Evaluate(Zoom) + (0.2f * 14 / 30), _label.Object.LocalScale.X, 1e-4);
    }

    [Fact]
    public void A_fade_ends_exactly_rests_in_the_pool_and_works_again_after_the_manager_was_cleared()
    {
        _label.SetUIFadeShow(FadeType.AllFadeOut);
        Clock.Run(0.1);
        // The fade is under way after 0.1 seconds and must be over after 0.25, with its flag reset
        // too.
        Assert.InRange(_label.canvasGroup.Alpha, 0.3f, 0.7f);
        Clock.Run(0.15);
        Assert.Equal((0, false), (_label.canvasGroup.Alpha, _label.AllFadeOut));

        // In the pool the label ignores the wish to show: its alpha stays 0 and the manager has
        // nothing to update.
        _label.InPool = true;
        _label.SetUIFadeShow(FadeType.DirectIn);
        Assert.Equal((true, 0, false), (_label.InPool, _label.canvasGroup.Alpha, TerrainUIItemManager.Current!.IsNeedUpdate));

        _label.InPool = false;
        // The manager is emptied here, and the fade must run to its end all the same.
        TerrainUIItemManager.Current.Clear();
        _label.SetUIFadeShow(FadeType.AllFadeIn);
        Clock.Run(0.25);
        Assert.Equal(1, _label.canvasGroup.Alpha);
    }

    [Fact]
    public void In_a_fight_it_glides_behind_its_troop_with_a_line_that_ends_there_and_again_when_the_troop_turns()
    {
        (_label.IsTroop, _label.UIType) = (true, TerrainUIType.Troop);
        _label.SetUIStatus(inBattle: true, smoothRate: 0);
        var reach = Curves.TroopFightLineCurve!.Evaluate(Zoom);
        Fight(Vector3.UnitZ, frames: 20);
        AssertOver(s_place - (reach * Vector3.UnitZ));
        var line = _label.FightLine!;
        // The far end of the line, at its full width, has to meet the troop within a pixel.
        Assert.True(Vector2.Distance(OnScreen(s_place), line.LocalToScreen(new Vector2(line.Width, 0))) < 1);

        // A turn this slight keeps the rate at 1, so the glide does not start over.
        Fight(new Vector3(-0.004f, 0, 0.995f), frames: 1);
        Assert.Equal(1, _label.CurSmoothRate);
        // A real turn does start it over: after one frame the label is still at its old place, and
        // 20 more bring it behind the new direction.
        Fight(Vector3.UnitX, frames: 1);
        AssertOver(s_place - (reach * Vector3.UnitZ));
        Fight(Vector3.UnitX, frames: 20);
        AssertOver(s_place - (reach * Vector3.UnitX));

        void Fight(Vector3 direction, int frames)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                // Set before the step, so that the frame already works with this direction.
                _label.SetBattlePos(direction, s_place);
                Step();
            }
        }
    }

    private Vector2 OnScreen(Vector3 point) => _camera.GetCamera().WorldToScreenPoint(point).XY();

    /// <summary>
    /// The label's local origin may lie up to one pixel from the projected point.
    /// </summary>
    private void AssertOver(Vector3 point) =>
        Assert.InRange(Vector2.Distance(OnScreen(point), _label.Object.Rect()!.LocalToScreen(default)), 0, 1);
}
