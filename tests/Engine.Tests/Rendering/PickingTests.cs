/*
 * Checks the arithmetic between screen and world, ray hits on boxes and the test for positions in
 * view. Nothing is drawn, so no window is needed. The ray tests shoot s_down, or a shifted copy of
 * it, at flat boxes made by Box and look at which are hit and in what order.
 */
namespace Engine.Tests;

public sealed class PickingTests : EngineTest
{
    private static readonly Ray s_down = new(new Vector3(0, 10, 0), -Vector3.UnitY);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ScreenPointsRaysAndMatricesAgree(bool orthographic)
    {
        var camera = new SceneObject("camera") { Position = new Vector3(100, 30, 70), Angles = new Vector3(45, 0, 0) }
            .Add(new Camera { Orthographic = orthographic, OrthographicSize = 20, FieldOfView = 30 });
        // The camera looks down at 45 degrees from a height of 30 and so meets the ground at (100,
        // 0, 100). This point lies right of that and beyond it, hence right of and above the
        // middle of the screen.
        var point = new Vector3(104, 0, 103);

        var screen = camera.WorldToScreenPoint(point);
        var ray = camera.ScreenPointToRay(screen.XY());
        var clip = Vector4.Transform(point, camera.ViewMatrix * camera.ProjectionMatrix);

        Assert.True(screen.X > Screen.Width / 2 && screen.Y > Screen.Height / 2);
        Assert.True(ray.Hits(new Plane(Vector3.UnitY, 0), out var distance));
        Assert.True(Vector3.Distance(point, ray.GetPoint(distance)) < 0.01f);
        Assert.True(Vector3.Distance(point, camera.ScreenToWorldPoint(screen)) < 0.01f);
        Assert.True(Vector2.Distance(screen.XY(), (clip.AsVector2() / clip.W + Vector2.One) / 2 * Screen.Size) < 0.1f);
        Assert.InRange(clip.Z / clip.W, -1, 1);
        // The point is 10 above and 10 behind the camera, so its depth along the view is about
        // -14.
        Assert.True(camera.WorldToScreenPoint(new Vector3(100, 40, 60)).Z < 0);
    }

    [Fact]
    public void ANarrowPictureKeepsTheWidthOfTheLeastAspect()
    {
        var camera = new SceneObject("camera").Add(new Camera());
        var whole = camera.HalfView(10);

        camera.LeastAspect = camera.Aspect / 2;
        Assert.Equal(whole, camera.HalfView(10));
        // A picture half as wide as the least aspect asks for has to show twice as much to keep
        // the width.
        camera.LeastAspect = camera.Aspect * 2;
        Assert.Equal(whole * 2, camera.HalfView(10));
    }

    [Fact]
    public void HitsComeNearestFirstAndTiesInSceneOrder()
    {
        var root = new SceneObject("root");
        var second = Box("second", root);
        var first = Box("first", root);
        Box("child of first", first.Object);
        Box("nearest", root).Object.Position = Vector3.UnitY;
        first.Object.SetAsFirstSibling();
        // The scale leaves the flat box at distance 10, so rounding on the way through its matrix
        // must not break the tie.
        second.Object.LocalScale = new Vector3(3.7f);

        var hits = Picking.RaycastAll(s_down);

        // The nearest is hit at 9, the others at 10. Those follow the tree, a child right after
        // its parent.
        Assert.Equal(["nearest", "first", "child of first", "second"], hits.Select(hit => hit.Object.Name));
        Assert.Equal((Vector3.UnitY, root), (hits[0].Point, hits[0].Parent));
    }

    [Fact]
    public void OnlyRunningBoxesOfTheLayerAreHitWhereTheyStandNow()
    {
        Box("disabled").Enabled = false;
        Box("inactive").Object.Active = false;
        Box("destroyed").Object.Destroy();
        Box("other layer").Object.Layer = Layers.UI;
        // The ray starts at a height of 10, so a box at 11 lies behind it.
        Box("behind").Object.Position = new Vector3(0, 11, 0);
        var moved = Box("moved");
        Assert.Single(Picking.RaycastAll(s_down, 1 << Layers.Default));

        // The box now spans 0.5 to 1.5 and the ray passes at 0. No step comes between, so the hit
        // test must read the current position.
        moved.Object.Position = Vector3.UnitX;
        Assert.Empty(Picking.RaycastAll(s_down, 1 << Layers.Default));
    }

    /// <summary>
    /// Turned by 45 degrees, the unit box reaches 0.707 along the axes: 0.6 hits, though it would
    /// miss the unturned box. At (0.45, 0.45) the sum 0.9 exceeds 0.707 and misses. Height 0 gives
    /// a matrix without an inverse, and must still hit.
    /// </summary>
    [Theory]
    [InlineData(0.6f, 0, 1, true)]
    [InlineData(0.6f, 0, 0, true)]
    [InlineData(0.45f, 0.45f, 1, false)]
    public void ATurnedBoxIsHitByItsOwnShapeAlsoWhenScaledFlat(float x, float z, float height, bool expected)
    {
        var box = Box("box");
        box.Size = Vector3.One;
        (box.Object.Angles, box.Object.LocalScale) = (new Vector3(0, 45, 0), new Vector3(1, height, 1));

        Assert.Equal(expected, Picking.RaycastAll(s_down with { Origin = new Vector3(x, 10, z) }).Count > 0);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(10_000)]
    public void OnlyPositionsStrictlyInsideAreInView(int count)
    {
        var positions = Enumerable.Range(0, count).Select(i => new Vector3(i % 4, 99, i % 3)).ToArray();
        var inView = new bool[count];

        ViewTest.Run(positions, new Rect(0, 0, 3, 2), inView);

        // Inside means x of 1 or 2 and z of 1, for edges do not count. Of twelve positions that
        // leaves 1, at (1, 1), and 10, at (2, 1); the height of 99 plays no part.
        Assert.Equal(Enumerable.Range(0, count).Select(i => i % 12 is 1 or 10), inView);
    }

    private static BoxCollider Box(string name, SceneObject? parent = null) =>
        new SceneObject(name, parent).Add(new BoxCollider { Size = new Vector3(1, 0, 1) });
}
