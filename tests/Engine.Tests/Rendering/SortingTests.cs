/*
 * Checks which sprite covers which, and how many draws a frame takes. Several tests lay sprites of
 * different colours over one another, so that the colour of one pixel tells which of them lies on
 * top. Sprites with equal keys keep the order in which they were added, the later one on top. The
 * tests that read FrameRenderer.DrawCount do so after Prepare or Draw, since the number belongs to
 * the frame prepared last.
 */
namespace Engine.Tests;

public sealed class SortingTests : DrawingTest
{
    /// <summary>
    /// Each row gives the red sprite first and then the green one, which must cover it. A smaller z
    /// is nearer, so -5 against 5 favours red in the first three rows and a stronger key has to
    /// outweigh it. In the last row layer, order and distance all favour red, yet green wins: queue
    /// 2000 goes beneath 3000 whatever the layer, while 3999 against 3000 in the first row does not
    /// override it.
    /// </summary>
    [Theory]
    [InlineData("Back", 9, 3999, -5, "Default", 0, 3000, 5)]
    [InlineData("Default", -1, 3999, -5, "Default", 0, 3000, 5)]
    [InlineData("Default", 0, 3000, -5, "Default", 0, 3001, 5)]
    [InlineData("Default", 0, 3000, 0.001f, "Default", 0, 3000, 0)]
    [InlineData("Default", 9, 2000, 5, "Back", -9, 3000, 6)]
    public void LayerThenOrderThenQueueThenDistanceDecide(
        string backLayer, int backOrder, int backQueue, float backZ, string layer, int order, int queue, float z)
    {
        SortingLayers.Define("Back");
        // Green is added first because a tie would go to the later sprite; it can only show if one
        // of the keys decides.
        var front = AddSprite("#0f0", z: z);
        (front.SortingLayer, front.SortingOrder, front.Material.Queue) = (layer, order, queue);
        var back = AddSprite("#f00", z: backZ);
        (back.SortingLayer, back.SortingOrder, back.Material.Queue) = (backLayer, backOrder, backQueue);

        AssertPixel("#0f0", Draw());
    }

    [Fact]
    public void TiesKeepTheirOrderWhileOthersLeave()
    {
        var leaving = Enumerable.Range(0, 300).Select(_ => AddSprite("#00f")).ToList();
        AddSprite("#f00");
        AddSprite("#0f0");
        AssertPixel("#0f0", Draw());

        // Taking out the 300 sprites that came first must not swap the two that remain, whose keys
        // are equal.
        leaving.ForEach(sprite => sprite.Object.Destroy());
        AssertPixel("#0f0", Draw());
    }

    [Fact]
    public void AGroupSortsAsOneAndNoticesWhoJoinsAndLeaves()
    {
        var outer = new SceneObject("outer").Add(new SortingGroup { SortingOrder = 5 });
        var inner = new SceneObject("inner", outer.Object).Add(new SortingGroup { SortingOrder = 1 });
        var holder = new SceneObject("holder");
        AddSprite("#f00", parent: holder).SortingOrder = 100;
        AddSprite("#0f0", parent: outer.Object).SortingOrder = 2;
        var alone = AddSprite("#00f");
        alone.SortingOrder = 4;
        AssertPixel("#f00", Draw());

        // Red now counts within inner, whose order 1 is below green's 2, so its own 100 no longer
        // matters outside. Outer as a whole has 5 and covers blue with 4, until blue rises to 6.
        holder.SetParent(inner.Object);
        AssertPixel("#0f0", Draw());

        alone.SortingOrder = 6;
        AssertPixel("#00f", Draw());

        // Without groups the sprites' own orders count again: red 100, blue 6, green 2.
        outer.Enabled = inner.Enabled = false;
        AssertPixel("#f00", Draw());
    }

    [Fact]
    public void SpritesShareADrawUnlessTextureMaterialOrValuesDiffer()
    {
        var sprites = Enumerable.Range(0, 100).Select(i => AddSprite("#fff", z: i % 7)).ToList();
        // This sprite has a texture of its own, yet at x = 100 it must not add a draw to the one
        // that the hundred others share.
        AddSprite("#fff", new Rect(100, 0, 5, 5), z: 3, texture: new Texture(1, 1));
        FrameRenderer.Prepare();
        Assert.Equal(1, FrameRenderer.DrawCount);

        foreach (var sprite in sprites[..50])
        {
            // Each sprite has its own property block, but the values are equal, so these fifty
            // still share one draw. Order 1 keeps them together above the other fifty.
            sprite.Properties.SetColor("_Color", Color.Red);
            sprite.SortingOrder = 1;
        }

        AssertPixel("#f00", Draw());
        Assert.Equal(2, FrameRenderer.DrawCount);
    }

    [Fact]
    public void SpritesOfMixedPicturesShareDrawsWhereNothingLiesBetweenThem()
    {
        var (red, blue) = (new Texture(1, 1), new Texture(1, 1));
        red.SetPixel(0, 0, Color.Red);
        blue.SetPixel(0, 0, Color.Blue);
        // By depth the two textures alternate (80 red, 79 blue, 72 red, 71 blue), but the rows do
        // not touch, so drawing all red and then all blue gives the same picture in two draws.
        for (var place = 0; place < Size; place += 8)
        {
            AddSprite("#fff", new Rect(place, 0, 4, 4), z: 80 - place, texture: red);
            AddSprite("#fff", new Rect(place, 8, 4, 4), z: 79 - place, texture: blue);
        }

        AssertPixel("#f00", Draw(), 1, 1);
        Assert.Equal(2, FrameRenderer.DrawCount);

        // Each lies partly over the one before it.
        for (var step = 0; step < 4; step++)
            AddSprite("#fff", new Rect(20 + (step * 4), 40, 8, 8), z: 8 - step, texture: step % 2 == 0 ? red : blue);

        var picture = Draw();
        AssertPixel("#f00", picture, 22, 44);
        AssertPixel("#00f", picture, 26, 44);
        AssertPixel("#f00", picture, 30, 44);
        AssertPixel("#00f", picture, 38, 44);
        // Of the four overlapping sprites the first red and first blue can join the two earlier
        // draws. The next red must cover that blue and the last blue must cover that red, which
        // makes 2 + 2.
        Assert.Equal(4, FrameRenderer.DrawCount);
    }

    [Fact]
    public void ACopyLooksLikeItsOriginalAndSharesItsDraw()
    {
        var original = AddSprite("#0f0", new Rect(0, 0, 8, 8));
        (original.SharedMaterial, original.SortingOrder) = (Material.Additive, 1);
        AddSprite("#f00");
        Draw();

        original.Object.Copy().Position = new Vector3(30, 30, 0);

        // Green added to red gives yellow, so the copy has kept the additive material; the second
        // draw holds both green sprites.
        AssertPixel("#ff0", Draw());
        Assert.Equal(2, FrameRenderer.DrawCount);
    }

    [Fact]
    public void WhatIsHiddenParkedDestroyedOrOnAnotherLayerIsNotDrawn()
    {
        Camera.LayerMask = 1 << Layers.Default;
        AddSprite("#f00").Enabled = false;
        AddSprite("#f00").Object.Active = false;
        AddSprite("#f00").Object.Destroy();
        AddSprite("#f00").Object.Layer = Layers.UI;
        var parked = AddSprite("#0f0").Object;
        parked.Park(null);
        // Parking also moves an object away, so it is put back to show that the parked state
        // itself hides it.
        parked.Position = Vector3.Zero;
        AssertPixel("#000", Draw());

        parked.Unpark();
        AssertPixel("#0f0", Draw());
    }

    [Fact]
    public void ADrawableThatThrowsStopsNoOther()
    {
        new SceneObject("faulty").Add(new Submitter(_ => throw new InvalidOperationException()));
        AddSprite("#0f0");

        AssertPixel("#0f0", Draw());
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void TheSorterAgreesWithAStableSort()
    {
        var random = new Random(1);
        // NextInt64 is never negative, so doubling brings a random bit into the top place. The
        // mask leaves 12 bits, at most 4096 different keys for 5000 entries, so equal keys are
        // certain and stability is really tested. Sort returns indices, not keys.
        var keys = Enumerable.Range(0, 5000).Select(_ => (ulong)random.NextInt64() * 2 & 0xF000_00F0_0001_0C02).ToArray();

        Assert.Equal(Enumerable.Range(0, keys.Length).OrderBy(i => keys[i]), new RadixSorter().Sort(keys).ToArray());
    }

    [Fact]
    public void AFrameInWhichNothingChangesAllocatesNothing()
    {
        AddSprite("#f00", parent: new SceneObject("group").Add<SortingGroup>().Object).Properties.SetFloat("_Any", 1);
        new SceneObject("line").Add<LineRenderer>().SetPoints(Vector3.Zero, new Vector3(9, 9, 0));
        Primitives.CreateCube();
        Camera.Object.Add(new ImageEffect { Material = Material.Grey });
        // The first frame may allocate while things are set up; only the second is measured.
        Draw();

        var before = GC.GetAllocatedBytesForCurrentThread();
        FrameRenderer.Prepare();
        Device.DrawFrame(Size, Size);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
