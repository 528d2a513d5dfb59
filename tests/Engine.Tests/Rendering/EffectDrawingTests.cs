/*
 * Draws particles, trails, skeletons, masks by material, layered cameras and widgets, and checks
 * the colour of chosen pixels. Quarters gives a texture with a different colour in each corner, so
 * a pixel tells which part of it was drawn and which way up. RedFigure gives a skeleton of one
 * plain red region.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class EffectDrawingTests : DrawingTest
{
    /// <summary>
    /// The width and height come from this data, so a sprite of a single pixel is enough to fill
    /// the region.
    /// </summary>
    private const string Figure = """
        {
          "bones": [{ "name": "root" }],
          "slots": [{ "name": "body", "bone": "root", "attachment": "body" }],
          "skins": { "default": { "body": { "sprite": "red", "width": 2000, "height": 2000 } } }
        }
        """;

    private static readonly Vector3 s_middle = new(Size / 2, Size / 2, 0);

    /// <summary>
    /// Without a frame rate the four pictures share the particle's life: 0.3 times 4 is 1.2, the
    /// second picture, green. At 10 a second, age 0.55 gives picture 5, which wraps round to 1,
    /// green again.
    /// </summary>
    [Theory]
    [InlineData(0f, 0.1f, "#ff0000")]
    [InlineData(0f, 0.3f, "#00ff00")]
    [InlineData(0f, 0.6f, "#0000ff")]
    [InlineData(0f, 0.9f, "#ffffff")]
    [InlineData(10f, 0.55f, "#00ff00")]
    public void Particles_run_through_their_sheet_from_the_top_left(float frameRate, float age, string color)
    {
        var emitter = new SceneObject("fire") { Position = s_middle }.Add(new ParticleEmitter
        {
            Sprite = new Sprite(Quarters()), Sheet = new Vector2(2), FrameRate = frameRate, Bursts = new Bursts((0, 1)), Size = 20,
        });
        // A tiny step lets the burst out, so that the next one ages the particle by the wanted
        // time.
        emitter.Simulate(0.001f);
        emitter.Simulate(age);

        var picture = Draw();
        // The particle covers 22 to 42. Both points lie in opposite quarters of it, so one colour
        // at both means one picture and not the whole sheet.
        AssertPixel(color, picture, 25, 25);
        AssertPixel(color, picture, 39, 39);
    }

    [Fact]
    public void A_trails_sprite_stands_upright_with_its_right_side_at_the_object()
    {
        var trail = new SceneObject("arrow").Add(new Trail { Sprite = new Sprite(Quarters()), Width = 20, Lifetime = 0.5f });
        for (var x = 0; x <= 60; x += 2)
        {
            trail.Object.Position = s_middle with { X = x };
            Step();
        }

        var picture = Draw();
        // The trail is 20 wide round y = 32, so 38 lies in its upper half and 26 in its lower.
        AssertPixel("#ff0000", picture, 10, 38);
        AssertPixel("#00ff00", picture, 50, 38);
        AssertPixel("#ffffff", picture, 50, 26);
    }

    [Fact]
    public void Extra_materials_are_drawn_over_the_figure()
    {
        var figure = new SceneObject("hero") { Position = s_middle }.Add(new SkeletonRenderer { Data = RedFigure() });
        AssertPixel("#ff0000", Draw());

        figure.ExtraMaterials.Add(Painting("vec4(0.0, 0.0, 0.5, 0.5)"));
        // Colours are blended as premultiplied: half of the red remains and the blue 0.5 is added
        // unscaled, which gives #800080.
        AssertPixel("#800080", Draw());
    }

    [Fact]
    public void The_grey_material_takes_the_colour_from_sprites_and_skeletons()
    {
        AddSprite("#ff0000", new Rect(0, 0, 8, 8)).SharedMaterial = Material.Grey;
        var canvas = Canvas.CreateOnScreen("canvas");
        // 6400 units across 64 pixels make the figure about 20 pixels wide, which leaves the
        // corner at (4, 4) to the sprite.
        canvas.ReferenceSize = new Vector2(6400);
        new SceneObject("hero", canvas.Object).Add(new SkeletonGraphic { Data = RedFigure(), Material = Material.Grey });
        Step();

        var picture = Draw();
        // Red weighs 0.299 in the grey value, and 0.299 times 255 is 76, or 4c.
        AssertPixel("#4c4c4c", picture, 4, 4);
        AssertPixel("#4c4c4c", picture);
    }

    [Fact]
    public void A_material_can_ask_for_its_own_clip_rectangle()
    {
        var material = AddSprite("#ff0000").Material;
        material.SetKeyword("CLIP_RECT", true);
        material.SetVector("_ClipRect", new Vector4(0, 0, 20, 64));

        var picture = Draw();
        AssertPixel("#ff0000", picture, 10);
        AssertPixel("#000000", picture, 30);
    }

    [Fact]
    public void A_coarse_camera_fills_a_dense_screen_and_what_comes_over_it_stays_sharp()
    {
        // The screen counts 32 points of two pixels each, while the picture drawn below still has
        // 64 pixels a side.
        Screen.Resize(Size / 2, Size / 2, density: 2, displayScale: 4);
        (Camera.IsCoarse, Camera.LayerMask) = (true, 1);
        AddSprite("#ff0000", new Rect(0, 0, 32, Size));
        AddSprite("#0000ff", new Rect(32, 0, 32, Size));
        var plate = AddSprite("#00ff00", new Rect(0, 0, Size, 5));
        plate.Object.Layer = 3;
        new SceneObject("over") { Position = Camera.Object.Position }.Add(new Camera
        {
            Orthographic = true, OrthographicSize = Size / 2, FarClip = 100, Order = 1, Clear = ClearMode.Depth, LayerMask = 1 << 3,
        });

        var picture = Draw();
        AssertPixel("#ff0000", picture, 28, 40);
        AssertPixel("#0000ff", picture, 36, 40);
        AssertPixel("#00ff00", picture, 20, 4);
        // The plate ends after five rows. A picture at half the resolution could not put an edge
        // on an odd row.
        AssertPixel("#ff0000", picture, 20, 5);
    }

    [Fact]
    public void A_picture_taken_on_call_shows_widgets_as_they_are_now()
    {
        var canvas = Canvas.CreateOnScreen("canvas");
        var image = new SceneObject("plate", canvas.Object).Add(new Image { Color = Color.Parse("#00ff00") });
        image.RectTransform.Stretch();

        // Neither Step nor Draw has run since the image was stretched, so TakePicture must bring
        // the layout up to date itself.
        AssertPixel("#00ff00", canvas.Camera!.TakePicture().Read());
    }

    private static SkeletonData RedFigure()
    {
        var red = new Texture(1, 1);
        red.Fill(new Color32(255, 0, 0, 255));
        return SkeletonData.Parse("figure", Figure, _ => new Sprite(red));
    }

    /// <summary>Red and green above, blue and white below.</summary>
    private static Texture Quarters()
    {
        var texture = new Texture(2, 2) { Filter = TextureFilter.Nearest };
        // Rows run from the bottom up: blue and white first, then red and green.
        texture.SetPixels(0, 0, 2, 2, [0, 0, 255, 255, 255, 255, 255, 255, 255, 0, 0, 255, 0, 255, 0, 255]);
        return texture;
    }
}
