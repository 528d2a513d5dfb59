/*
 * Checks how GizmosHelper scatters trees over triangles. The calls go in a fixed order, SetData,
 * SetDensity, SetTrees, and the points are read afterwards.
 */
namespace Client.Tests;

public sealed class TreePlacementTests : ClientTest
{
    /// <summary>A strip of ten triangles, 5 deep.</summary>
    private static readonly Vector3[] s_strip =
        [.. Enumerable.Range(0, 10).SelectMany(i => new Vector3[] { At(i), At(i + 1), At(i + 2) })];

    [Fact]
    public void Trees_stand_inside_their_triangles_and_keep_their_distance()
    {
        var woods = new SceneObject("Woods").Add<GizmosHelper>();
        woods.m_treeHheight = 0.5f;
        woods.SetData(s_strip);
        woods.SetDensity(0.8f);
        woods.SetTrees(4, 0.7f);

        var trees = woods.GetTreesPoint();
        Assert.InRange(trees.Count, 50, 200);
        Assert.All(woods.Boxes, box => Assert.InRange(box.ExistentTree.Count, 1, box.TreeCountInTriangle));
        // The trees stand at a height of their own, so Y is set to 0 to bring them into the plane
        // of the strip.
        Assert.All(woods.Boxes, box => Assert.All(box.ExistentTree, tree =>
            Assert.True(GizmosHelper.PointinTriangle(box.PointA, box.PointB, box.PointC, tree with { Y = 0 }))));
        Assert.All(trees, tree => Assert.All(trees, other => Assert.True(tree == other || Vector3.Distance(tree, other) >= 0.7f)));
        // Neighbours differ in density by at most 0.1; the rest is room for rounding. The first
        // box is left out because the boxes form a ring.
        Assert.All(woods.Boxes.Skip(1), box => Assert.InRange(Math.Abs(box.Density - box.Previous!.Density), 0, 0.1001f));
        Assert.Same(woods.Boxes[0], woods.Boxes[^1].Next);
    }

    /// <summary>
    /// The long side is x + z = 4: (2, 2) lies on it and counts as inside, while 2.01 + 2 is just
    /// beyond.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(2, 2, true)]
    [InlineData(2.01f, 2, false)]
    [InlineData(-0.01f, 1, false)]
    [InlineData(1, 1, true)]
    public void The_edge_of_a_triangle_is_inside(float x, float z, bool isInside) => Assert.Equal(
        isInside, GizmosHelper.PointinTriangle(Vector3.Zero, new Vector3(4, 0, 0), new Vector3(0, 0, 4), new Vector3(x, 0, z)));

    [Fact]
    public void A_triangle_without_area_gets_no_trees()
    {
        var woods = new SceneObject("Woods").Add<GizmosHelper>();
        // Three points on one line span no area, so even 100 trees with no distance to keep find
        // no place.
        woods.SetData([Vector3.Zero, new Vector3(5, 0, 0), new Vector3(10, 0, 0)]);
        woods.SetDensity(1);
        woods.SetTrees(100, 0);
        Assert.Empty(woods.GetTreesPoint());
    }

    /// <summary>
    /// Corners zigzag between Z 0 and 5, so each triangle has a base of 6 and an area of 15, and
    /// the strip 150.
    /// </summary>
    private static Vector3 At(int corner) => new(corner * 3, 0, corner % 2 * 5);
}
