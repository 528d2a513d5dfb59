/*
 * Changes one of two images on a canvas and checks that CheckRebuild logs that image alone.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class CheckRebuildTests : ClientTest
{
    [Fact]
    public void Only_a_widget_that_has_changed_is_told_with_its_canvas()
    {
        var canvas = new SceneObject("Board");
        canvas.Add<Canvas>();
        var plate = new SceneObject("Plate", canvas).Add<Image>();
        new SceneObject("Other", canvas).Add<Image>();
        new SceneObject("Watch").Add<CheckRebuild>();
        Step();
        Step();
        // Counted after two steps, so that lines logged while the scene is first built are left
        // out.
        var before = Logged.Length;

        plate.Color = Color.Red;
        Step();
        Step();

        Assert.Equal("Plate引起Board网格重建", Assert.Single(Logged[before..]));
    }
}
