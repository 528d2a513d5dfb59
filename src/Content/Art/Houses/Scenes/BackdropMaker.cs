/*
 * Composes the loading picture from four full-size layers and puts light and birds over them. Make
 * draws the picture for the last age and writes it as the only sprite of its atlas. Draw lets
 * BackdropSky paint the sky and two mountain ranges and BackdropValley the town's surroundings,
 * then stacks the layers from far to near. AddSunlight and AddBirds work on the finished stack, so
 * the sun's glow also falls over the mountains and the town.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the picture behind the loading screen: a walled town in its valley, early in the morning.</summary>
internal sealed class BackdropMaker : IMaker
{
    public const int Width = 1920;
    public const int Height = 900;

    public string Name => "backdrop";

    public IEnumerable<string> Inputs =>
    [
        .. HouseBook.Inputs, $"{HouseBook.Folder}/towns.txt",
        .. new[] { "BackdropMaker", "BackdropSky", "BackdropValley" }.Select(file => $"src/Content/Art/Houses/Scenes/{file}.cs"),
    ];

    public void Make(Workspace workspace, string output)
    {
        var atlas = new AtlasWriter(Name);
        atlas.Add("ui_login", new DrawnSprite("backdrop", Draw(new HouseBook(workspace))));
        atlas.Write(output);
    }

    /// <param name="age">How far the town has come; without it, as far as any.</param>
    /// <param name="isSettled">Whether there is a town at all, or an open meadow in its place.</param>
    public static SKBitmap Draw(HouseBook book, int age = HouseBook.Ages, bool isSettled = true)
    {
        // The order is from far to near, because the layers are later stacked in it and each
        // covers those before it. The second range stands on a lower row, is lower and has less
        // haze, and so looks nearer.
        Func<SKBitmap>[] painters =
        [
            BackdropSky.DrawSky,
            () => BackdropSky.DrawRange(foot: 420, height: 13, haze: 0.62f, seed: 5),
            () => BackdropSky.DrawRange(foot: 450, height: 6.2f, haze: 0.5f, seed: 11),
            new BackdropValley(book.Style("aldermark", age), isSettled).Draw,
        ];
        var layers = new SKBitmap[painters.Length];
        // Each painter fills only the slot of its own index, so the stacking order doesn't depend
        // on which one finishes first.
        Work.Each(painters.Index(), painter => layers[painter.Index] = painter.Item());
        return Pictures.Draw(Width, Height, 1, canvas =>
        {
            foreach (var layer in layers)
                canvas.Put(layer, SKRect.Create(Width, Height));
            AddSunlight(canvas);
            AddBirds(canvas);
        });
    }

    private static void AddSunlight(SKCanvas canvas)
    {
        var (sun, warm) = (new SKPoint(BackdropSky.Sun.X, BackdropSky.Sun.Y), Colours.Rgb(0xFFC878));
        using var whole = Paints.Box(0, 0, Width, Height);
        using var bloom = Paints.Radial(sun, 900, warm.Faded(0.55f), warm.Faded(0.2f), warm.Faded(0.07f), warm.Faded(0));
        canvas.Fill(whole, bloom, SKBlendMode.Screen);
        for (var ray = 0; ray < 6; ray++)
        {
            // Angles are in radians with y down, so the rays leave the sun to the right and
            // downwards. They start 0.19 apart, and the hashes vary their direction and width.
            var angle = 0.2f + ray * 0.19f + 0.08f * Noise.Hash(ray, 1);
            using var beam = Paints.Polygon(sun, Towards(angle), Towards(angle + 0.03f + 0.06f * Noise.Hash(ray, 2)));
            canvas.Fill(beam, warm.Faded(0.07f), blur: 14, SKBlendMode.Screen);
        }

        var dusk = Colours.Rgb(0x14223A);
        // The first two stops are both clear, which keeps the middle of the picture free of the
        // dark rim.
        using var vignette = Paints.Radial(new(Width * 0.42f, Height * 0.25f), 1400,
            dusk.Faded(0), dusk.Faded(0), dusk.Faded(0.12f), dusk.Faded(0.6f));
        canvas.Fill(whole, vignette);

        SKPoint Towards(float angle) => sun + new SKPoint(MathF.Cos(angle) * 1500, MathF.Sin(angle) * 1500);
    }

    private static void AddBirds(SKCanvas canvas)
    {
        using var wings = Paints.Outline("M-10 -3 Q-4 -6 0 0 Q4 -7 11 -5 Q4 -3 0 2.5 Q-4 -3 -10 -3Z");
        for (var bird = 0; bird < 9; bird++)
        {
            // Restores the canvas after each bird. Otherwise the moves, turns and scales would
            // pile up from one bird to the next.
            using var restore = new SKAutoCanvasRestore(canvas);
            // Before the scatter, the last bird is 8 * 24 = 192 pixels to the right of the first
            // and 40 above it. Moving comes before turning and scaling, so these distances stay in
            // picture pixels.
            canvas.Translate(1330 + bird * 24 + 30 * Noise.Hash(bird, 0), 120 - bird * 5 + 50 * Noise.Hash(bird, 1));
            canvas.RotateDegrees(40 * Noise.Hash(bird, 2) - 20);
            canvas.Scale(0.6f + 0.5f * Noise.Hash(bird, 3));
            canvas.Fill(wings, Colours.Rgb(0x3A3A5C).Faded(0.8f));
        }
    }
}
