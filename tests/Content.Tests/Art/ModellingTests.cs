/*
 * Builds small models, draws them through one shared lens and checks what colour a spot in space
 * gets in the picture or its mask. At projects the spot with s_lens and shifts it by the picture's
 * origin. Tests may therefore vary the lens's frame or ground shadow, but a variant that projects
 * differently would make At read the wrong pixel.
 */
using System.Numerics;
using SkiaSharp;

namespace Content.Tests;

public sealed class ModellingTests
{
    private static readonly Surface s_red = Surface.Of(0xC02020);
    private static readonly Surface s_blue = Surface.Of(0x2020C0);
    private static readonly Lens s_lens = new(20) { Mask = true };

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void The_nearer_part_hides_the_farther_whatever_their_order(int order)
    {
        var model = new Model();
        // The red box always lies at z = -0.3, nearer to the viewer, and the blue one at 0.3. The
        // order only decides which is added first: blue for 1, red for -1.
        foreach (var z in new[] { order, -order })
            model.Box(z < 0 ? s_red : s_blue, new(0, 0, z * 0.3f), new(2, 3, 0.2f));

        var colour = At(s_lens.Draw(model), new(0, 1.5f, -0.4f));

        Assert.True(colour.Red > 2 * colour.Blue, $"{colour}");
    }

    [Fact]
    public void The_sun_lights_the_left_and_the_shadow_falls_to_the_right()
    {
        var model = new Model();
        model.Cylinder(s_red, Vector3.Zero, 1, 3);
        var drawn = (s_lens with { Frame = new SKRectI(-80, -80, 80, 40) }).Draw(model);

        Assert.True(At(drawn, new(-0.7f, 1.5f, -0.7f)).Red > At(drawn, new(0.7f, 1.5f, -0.7f)).Red + 40);
        // The shadow is half transparent, so its alpha lies between bounds, while the ground on
        // the sunny side stays empty.
        Assert.InRange(At(drawn, new(2.2f, 0, 0.3f)).Alpha, 80, 150);
        Assert.Equal(0, At(drawn, new(-2.2f, 0, 0.3f)).Alpha);
    }

    [Fact]
    public void A_mirrored_ball_is_lit_like_any_other()
    {
        var (plain, mirrored) = (new Model(), new Model());
        plain.Ball(s_red, Vector3.UnitY, 1);
        using (mirrored.Scaled(-1, 1, 1))
            mirrored.Ball(s_red, Vector3.UnitY, 1);

        // Mirroring a ball centred on x = 0 gives the same ball, so the same spot must look alike
        // in both pictures but for a few levels.
        var spot = new Vector3(-0.5f, 1.6f, -0.6f);
        Assert.InRange(At(s_lens.Draw(mirrored), spot).Red - At(s_lens.Draw(plain), spot).Red, -6, 6);
    }

    [Fact]
    public void A_concave_face_keeps_its_notch()
    {
        var model = new Model();
        // The outline is a U whose notch runs from x = -1 to 1 above y = 1. Filling across it
        // would cover the spot at 0, 2.5.
        model.Slab(s_red, [new(-2, 0), new(2, 0), new(2, 4), new(1, 4), new(1, 1), new(-1, 1), new(-1, 4), new(-2, 4)], 0, 0.01f);
        var drawn = (s_lens with { GroundShadow = 0 }).Draw(model);

        Assert.Equal(0, At(drawn, new(0, 2.5f, 0)).Alpha);
        Assert.All(new Vector3[] { new(-1.5f, 3, 0), new(1.5f, 3, 0), new(0, 0.5f, 0) }, spot => Assert.Equal(255, At(drawn, spot).Alpha));
    }

    [Fact]
    public void Scopes_nest_and_end()
    {
        var model = new Model();
        using (model.At(new(10, 0, 0), yaw: 90))
        using (model.At(new(0, 0, 1), scale: 2))
            Assert.True(Vector3.Distance(new(13, 0, 0), model.Place(Vector3.UnitZ)) < 1e-4f);

        Assert.Equal(Vector3.One, model.Place(Vector3.One));
    }

    [Fact]
    public void The_mask_tells_tint_night_light_and_lamplight_apart()
    {
        var model = new Model();
        Surface[] surfaces = [s_red with { Tint = 1 }, s_red with { NightLight = 1 }, s_red];
        foreach (var (index, surface) in surfaces.Index())
            model.Box(surface, new(index * 3, 0, 0), Vector3.One);
        model.Lamp(new(6, 1.1f, 0), 1.5f);
        var drawn = s_lens.Draw(model);
        // Putting the mask in the picture's place lets At read it with the same origin.
        var mask = drawn with { Picture = drawn.Mask! };

        Assert.Equal(new SKColor(255, 0, 0), At(mask, new(0, 1, 0)));
        Assert.Equal(new SKColor(0, 255, 0), At(mask, new(3, 1, 0)));
        Assert.True(At(mask, new(6, 1, 0)) is { Red: 0, Green: 0, Blue: > 180 });
    }

    private static SKColor At(ModelPicture drawn, Vector3 spot)
    {
        var pixel = s_lens.Project(spot);
        // Offsets from the origin can be negative, and a plain cast would round -0.5 to 0 instead
        // of -1.
        return drawn.Picture.GetPixel(drawn.Origin.X + (int)MathF.Floor(pixel.X), drawn.Origin.Y + (int)MathF.Floor(pixel.Y));
    }
}
