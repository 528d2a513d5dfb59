/*
 * Checks what a canvas draws and how much work a frame costs, by reading DrawCount, the running
 * totals in UIStats and the triangles of an image. Tests build elements under Root, let Frame or
 * Step process them and read the figures, often again after a change. The totals keep growing, so
 * they are compared with values taken earlier in the same test.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class CanvasTests : UITest
{
    private static readonly Texture s_other = new(1, 1, TextureFormat.Rgba);

    [Fact]
    public void RowsOfTwoTexturesAreTwoDrawsUnlessTheyOverlap()
    {
        // Rows are 30 apart and 25 high, so they do not touch: the plates can share one draw and
        // the images on them a second.
        for (var i = 0; i < 20; i++)
            Box(Plate(Root, 0, i * 30, 200, 25), 5, 5, 50, 15).Object.Add(new RawImage { Texture = s_other });
        Frame();
        Assert.Equal(2, Canvas.DrawCount);

        // Lies on the first row's image, which spans 5 to 55 by 5 to 20, so it must be drawn after
        // it and cannot join the other plates.
        Plate(Root, 10, 10, 5, 5);
        Frame();
        Assert.Equal(3, Canvas.DrawCount);
    }

    [Fact]
    public void StillFrameDoesNoWorkAndAMoveRebuildsOnlyItsOwnCanvas()
    {
        Root.Add<VerticalLayoutGroup>();
        var moving = Plate(Plate(Root, 0, 0, 50, 50).Add<Canvas>().Object, 0, 0, 10, 10);
        Frame();
        Frame();
        var (layouts, meshes, uploads) = (UIStats.Layouts, UIStats.MeshRebuilds, UIStats.Uploads);
        Frame();
        Assert.Equal((layouts, meshes, uploads), (UIStats.Layouts, UIStats.MeshRebuilds, UIStats.Uploads));

        for (var i = 1; i <= 2; i++)
        {
            // A move costs one upload and leaves meshes and layout alone.
            moving.LocalPosition += Vector3.UnitX;
            Frame();
            Assert.Equal((layouts, meshes, uploads + i), (UIStats.Layouts, UIStats.MeshRebuilds, UIStats.Uploads));
        }

        moving.Parent!.Add<CanvasGroup>().Alpha = 0;
        Frame();
        // Read again because the fade itself may upload; after it, a dirty mesh is rebuilt but not
        // uploaded while invisible.
        uploads = UIStats.Uploads;
        moving.Get<Graphic>()!.SetMeshDirty();
        Frame();
        Assert.Equal((meshes + 1, uploads), (UIStats.MeshRebuilds, UIStats.Uploads));
    }

    [Fact]
    public void WhatChangesWhileItsCanvasIsFadedOutIsNewWhenItComesBack()
    {
        var holder = Box(Root, 0, 0, 50, 50).Object;
        var group = holder.Add<CanvasGroup>();
        var inner = Box(holder, 0, 0, 50, 50).Object.Add<Canvas>();
        var image = Box(inner.Object, 0, 0, 50, 50).Object.Add(new Image { Type = ImageType.Filled });
        Frame();
        Assert.Equal(1, inner.DrawCount);

        group.Alpha = 0;
        Frame();
        // Changed while nothing is drawn; an old batch shown again would give one draw instead of
        // none.
        image.FillAmount = 0;
        Frame();
        group.Alpha = 1;
        Frame();
        Assert.Equal(0, inner.DrawCount);
    }

    [Theory]
    [InlineData("hide")]
    [InlineData("destroy")]
    [InlineData("park")]
    [InlineData("disable")]
    [InlineData("fade")]
    [InlineData("clip")]
    public void GraphicThatGoesIsNotDrawnInThatFrame(string how)
    {
        var holder = Box(Root, 0, 0, 10, 10).Object;
        var group = holder.Add<CanvasGroup>();
        // Outside its holder's 10 by 10 rectangle, so clipping to the holder hides it completely.
        var plate = Plate(holder, 50, 50, 10, 10);
        Frame();
        Assert.Equal(1, Canvas.DrawCount);

        Action go = how switch
        {
            "hide" => () => holder.SetActive(false),
            "destroy" => plate.Destroy,
            "park" => () => plate.Park(null),
            "disable" => () => plate.Get<Image>()!.Enabled = false,
            "fade" => () => group.Alpha = 0,
            _ => () => holder.Add<RectMask2D>(),
        };
        go();
        Frame();
        Assert.Equal(0, Canvas.DrawCount);
    }

    [Theory]
    [InlineData(ImageFill.FromLeft, 0.3f)]
    [InlineData(ImageFill.FromTop, 0.6f)]
    [InlineData(ImageFill.Clockwise, 0.125f)]
    [InlineData(ImageFill.Clockwise, 0.75f)]
    [InlineData(ImageFill.CounterClockwise, 0.375f)]
    public void FilledImageCoversItsShare(ImageFill method, float amount)
    {
        var image = Box(Root, 0, 0, 100, 100).Object.Add(new Image { Type = ImageType.Filled, FillMethod = method, FillAmount = amount });
        Step();

        var corners = image.Mesh.Indices.ToArray().Select(index => image.Mesh.Vertices[index].Position).Chunk(3);
        // Half the length of the cross product is a triangle's area; for 0.125 of the 100 by 100
        // square the sum must be 1250.
        Assert.Equal(amount * 10_000, corners.Sum(c => Vector3.Cross(c[1] - c[0], c[2] - c[0]).Length() / 2), 0.5);
    }
}
