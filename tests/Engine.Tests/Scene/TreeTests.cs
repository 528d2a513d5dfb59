/*
 * Checks the scene tree through its public members: child loops, lookups by path, angles,
 * reparenting and world placement. The small tests build a few objects, change them and compare
 * the outcome, with Near allowing for rounding. The last test plays 20,000 random changes and
 * reads, and compares Position with Placed, which works the same point out anew from the local
 * values up the parent chain.
 */
namespace Engine.Tests;

public sealed class TreeTests : EngineTest
{
    [Fact]
    public void A_loop_over_children_may_destroy_and_add_them()
    {
        var parent = new SceneObject("parent");
        foreach (var name in "abc")
            _ = new SceneObject($"{name}", parent);

        // The loop has to visit a, b and c as they stood at its start; if it also met the new
        // children, it would never end. It leaves a2, b2, c2, and the index -4 then counts as 0,
        // which puts c2 first.
        foreach (var child in parent.Children)
        {
            child.Destroy();
            _ = new SceneObject(child.Name + "2", parent);
        }

        parent.GetChild(2).SiblingIndex = -4;
        Assert.Equal(["c2", "a2", "b2"], parent.Children.ToArray().Select(child => child.Name));
    }

    [Fact]
    public void Global_lookups_prefer_active_objects_and_survive_repeated_names()
    {
        var root = new SceneObject("root");
        var hidden = new SceneObject("x", root) { Active = false };
        var shown = new SceneObject("x", root);
        var leaf = new SceneObject("leaf", shown);

        Assert.Same(shown, Scene.Find("x"));
        // The first x has no leaf, so the search must go on to the second object of that name.
        Assert.Same(leaf, Scene.Find("root/x/leaf"));
        Assert.Null(root.Find("X"));
        root.Active = false;
        Assert.Same(hidden, Scene.Find("x"));
        Assert.Null(Scene.Find("x", activeOnly: true));
    }

    /// <summary>
    /// In the third row the roll of 30 leaves Forward alone: its north part is cos 45 * cos 180 =
    /// -0.7071.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(45, 180, 30, 0, -0.7071f, -0.7071f)]
    public void Angles_turn_clockwise_from_above_and_read_back(float x, float y, float z, float east, float up, float north)
    {
        var node = new SceneObject("a") { Angles = new Vector3(x, y, z) };
        Near(new Vector3(east, up, north), node.Forward);
        Near(new Vector3(x, y, z), node.Angles);
        Near(node.Forward, new SceneObject("b") { Forward = node.Forward * 3 }.Forward);
    }

    [Fact]
    public void Reparenting_keeps_the_world_placement_or_the_local_values()
    {
        var parent = new SceneObject("parent") { Position = new Vector3(10, 0, 0), Angles = new Vector3(0, 90, 0),
            LocalScale = new Vector3(2) };
        var stays = new SceneObject("stays") { Position = Vector3.UnitZ };
        var follows = new SceneObject("follows") { Position = Vector3.UnitZ };

        // follows keeps its local (0, 0, 1): doubled by the scale, turned to (2, 0, 0) and moved
        // by 10, it lands at x = 12. For stays the local values have to change instead.
        stays.SetParent(parent, keepWorld: true);
        follows.SetParent(parent);
        Near(Vector3.UnitZ, stays.Position);
        Near(Vector3.UnitZ, stays.Forward);
        Near(Vector3.One, stays.WorldScale);
        Near(new Vector3(12, 0, 0), follows.Position);

        parent.Position = Vector3.Zero;
        Near(new Vector3(2, 0, 0), follows.Position);
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(follows));
    }

    [Fact]
    public void A_turn_that_follows_an_unread_move_reaches_the_children()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        // This read comes before both changes, and none comes between them, so the child has to
        // learn of the move and the turn together.
        Near(Vector3.UnitZ, child.TransformPoint(Vector3.UnitZ));

        parent.Position = Vector3.UnitY;
        parent.Angles = new Vector3(0, 90, 0);
        Near(new Vector3(1, 1, 0), child.TransformPoint(Vector3.UnitZ));
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual}");

    [Fact]
    public void Every_matrix_that_is_read_is_right_however_the_tree_has_moved()
    {
        var dice = new Random(1);
        var objects = Enumerable.Range(0, 24).Select(number => new SceneObject($"{number}")).ToList();
        for (var step = 0; step < 20_000; step++)
        {
            var (chosen, other) = (objects[dice.Next(objects.Count)], objects[dice.Next(objects.Count)]);
            switch (dice.Next(16))
            {
                // The guard avoids a cycle, which SetParent refuses. A 0 that fails it falls
                // through to the case below 8 and moves the object instead, so the order of the
                // cases matters. Rolls of 8 to 15 read and compare.
                case 0 when !other.IsWithin(chosen):
                    chosen.SetParent(other, keepWorld: dice.Next(2) == 0);
                    break;
                case 1:
                    chosen.LocalRotation = Rotations.FromAngles(new Vector3(0, 90 * dice.Next(4), 0));
                    break;
                case < 8:
                    chosen.LocalPosition = new Vector3(dice.Next(9), dice.Next(9), dice.Next(9));
                    break;
                default:
                    Assert.True(Vector3.Distance(Placed(chosen, Vector3.Zero), chosen.Position) < 0.01f, $"step {step}");
                    break;
            }
        }

        static Vector3 Placed(SceneObject node, Vector3 point)
        {
            var outer = Vector3.Transform(point * node.LocalScale, node.LocalRotation) + node.LocalPosition;
            return node.Parent == null ? outer : Placed(node.Parent, outer);
        }
    }
}
